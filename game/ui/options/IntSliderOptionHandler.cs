namespace KZ.UI;

/// <summary>An option for a whole number with a slider. Left and right change it in steps, and the pointer drags the slider.</summary>
public sealed class IntSliderOptionHandler : ButtonOptionHandler<int>
{
    public int valueIncrement = 5;
    public Slider? sliderRef;
    public readonly Bindable<int> OnValueAltered = new();

    // The slider's value after the last change. Any other value comes from a drag.
    float shown;

    public override void Initialise(int startVal, bool useUpdateValue = true)
    {
        base.Initialise(startVal, useUpdateValue);
        SetUpSlider();
        if (useUpdateValue) UpdateValueField();
    }

    public override void Initialise(int startVal, int minVal, int maxVal)
    {
        base.Initialise(startVal, minVal, maxVal);
        SetUpSlider();
        UpdateValueField();
    }

    public override void UpdateValueField()
    {
        ShowOnSlider();
        OnValueAltered.Raise(currentValue);
    }

    public override void DecrementValue() => SetValue(Math.Max(currentValue - valueIncrement, minimumValue));
    public override void IncrementValue() => SetValue(Math.Min(currentValue + valueIncrement, maximumValue));
    public override void OnSubmit(InterfaceEvent e) { }
    public override void OnPointerClick(PointerEvent e) { }

    protected override void OnFrame()
    {
        if (sliderRef != null && sliderRef.Value != shown) SetValue((int)sliderRef.Value);
    }

    void SetUpSlider()
    {
        currentValue = defaultValue;
        if (sliderRef == null) return;
        sliderRef.WholeNumbers = true;
        sliderRef.Minimum = minimumValue;
        sliderRef.Maximum = maximumValue;
        ShowOnSlider();
    }

    void ShowOnSlider()
    {
        if (sliderRef == null) return;
        sliderRef.Value = currentValue;
        shown = sliderRef.Value;
    }
}
