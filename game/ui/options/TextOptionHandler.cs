namespace KZ.UI;

/// <summary>
/// Base of the options that show their value as a text, and play a sound when it changes. Initialising always shows the value and notifies
/// the listeners.
/// </summary>
public abstract class TextOptionHandler<T> : ButtonOptionHandler<T> where T : struct
{
    public readonly Bindable<T> OnValueAltered = new();

    /// <summary>The text of the current value, or its key.</summary>
    protected abstract string ValueText { get; }

    public override void Initialise(T startVal, bool useUpdateValue = true)
    {
        base.Initialise(startVal, true);
        currentValue = defaultValue;
        if (useUpdateValue) UpdateValueField();
    }

    public override void Initialise(T startVal, T minVal, T maxVal)
    {
        base.Initialise(startVal, minVal, maxVal);
        SetValue(defaultValue);
    }

    public override void UpdateValueField()
    {
        if (locValueField != null) locValueField.text = ValueText;
        else if (valueField != null) valueField.Text = ValueText;
        OnValueAltered.Raise(currentValue);
    }

    protected void StepTo(T value)
    {
        SetValue(value);
        PlayValueChangeAudio();
    }
}
