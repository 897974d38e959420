using Audio;

namespace KZ.UI;

/// <summary>
/// Base of the options whose value changes in place. Left and right change it, a submit or a left click selects the next value, and a right
/// click the previous one.
/// </summary>
public abstract class ButtonOptionHandler<T> : Component, ITakesMove, ITakesSelect, ITakesSubmit, ITakesPointerClick where T : struct
{
    /// <summary>Shows the value if there is no <see cref="locValueField"/>.</summary>
    public Label? valueField;
    public LocalisedText? locValueField;
    public T currentValue, defaultValue, minimumValue, maximumValue;

    Control? _selectable;

    Control? Selectable => _selectable != null ? _selectable : _selectable = Get<Control>();

    bool Usable => Selectable == null || Selectable.IsInteractable;

    public T GetValue() => currentValue;

    public virtual void Initialise(T startVal, bool useUpdateValue = true)
    {
        currentValue = defaultValue = startVal;
        if (useUpdateValue) UpdateValueField();
    }

    public virtual void Initialise(T startVal, T minVal, T maxVal)
    {
        currentValue = startVal;
        defaultValue = startVal;
        minimumValue = minVal;
        maximumValue = maxVal;
        UpdateValueField();
    }

    /// <summary>Shows the value and notifies the listeners.</summary>
    public abstract void UpdateValueField();

    /// <summary>Sets the value without a sound.</summary>
    public virtual void SetValue(T value)
    {
        currentValue = value;
        UpdateValueField();
    }

    public abstract void DecrementValue();
    public abstract void IncrementValue();

    public virtual void OnMove(MoveEvent e)
    {
        if (Selectable == null || !Usable) return;
        if (e.Direction == MoveDirection.Left) DecrementValue();
        else if (e.Direction == MoveDirection.Right) IncrementValue();
    }

    public virtual void OnSelect(InterfaceEvent e) { }

    public virtual void OnSubmit(InterfaceEvent e)
    {
        if (Usable) IncrementValue();
    }

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (!Usable) return;
        if (e.Button == PointerButton.Left) IncrementValue();
        else if (e.Button == PointerButton.Right) DecrementValue();
    }

    protected void PlayValueChangeAudio() => InterfaceSounds.Play(InterfaceSound.ChangeValue);
}
