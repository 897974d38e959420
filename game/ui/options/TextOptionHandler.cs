namespace KZ.UI;

/// <summary>An option that shows its value as a text and steps with a sound. Initialising always shows and tells the value.</summary>
public abstract class TextOptionHandler<T> : ButtonOptionHandler<T> where T : struct
{
    public readonly Bindable<T> OnValueAltered = new();

    /// <summary>The text of the present value, or its key.</summary>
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
