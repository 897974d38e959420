using Audio;

namespace KZ.UI;

/// <summary>A setting whose value is stepped in place: by left and right, by a submit, and up or down by a left or right click.</summary>
public abstract class ButtonOptionHandler<T> : Component, ITakesMove, ITakesSelect, ITakesSubmit, ITakesPointerClick where T : struct
{
    /// <summary>Shows the value when there is no <see cref="locValueField"/>.</summary>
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

    /// <summary>Shows the value and tells the listeners.</summary>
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
