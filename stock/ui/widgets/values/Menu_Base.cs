namespace KZ.UI.Widgets;

/// <summary>A button with a name and a value: a click steps to the next value, the back press to the one before.</summary>
public abstract class Menu_Base : Component, ITakesPointerEnter, ITakesPointerExit, ITakesSelect, ITakesDeselect
{
    const float DisabledAlpha = 0.2f;

    static readonly Colour Yellow = new(1, 235 / 255f, 4 / 255f);

    /// <summary>The label on its first child, unless another is named.</summary>
    public Label rightText = null!;

    /// <summary>The label on its own object, unless another is named.</summary>
    public Label leftText = null!;

    public object[] Values = [];

    /// <summary>An index into <see cref="Values"/>.</summary>
    public int CurrentValue;

    public Colour hoverColor = Yellow, selectedColor = Yellow, defaultColor = Colour.White;
    public readonly Bindable<Menu_Base> OnChange = new();

    protected Button btn = null!;
    protected GlobalManager? manager;

    public virtual object GetValue() => Values[CurrentValue];

    public virtual string GetRightString(object value) => value.ToString() ?? "";

    /// <summary>Fills <see cref="Values"/>.</summary>
    public abstract void RefreshValues();

    public virtual void UpdateValue()
    {
        CurrentValue %= Values.Length;
        if (CurrentValue < 0) CurrentValue = Values.Length - 1;
        rightText.Text = GetRightString(Values[CurrentValue]);
        OnChange.Raise(this);
    }

    public void NextValue() => Show((CurrentValue + 1) % Values.Length);
    public void PrevValue() => Show(CurrentValue > 0 ? CurrentValue - 1 : Values.Length - 1);

    /// <param name="value">The very object that <see cref="Values"/> holds; an equal one is not found.</param>
    public void SetValue(object value)
    {
        if (Array.FindIndex(Values, held => ReferenceEquals(held, value)) is >= 0 and var index) Show(index);
        else Log.Warning("Value not found for " + Name);
    }

    public void OnClick() => NextValue();
    public void OnAlternateClick() => PrevValue();
    public virtual void OnPointerExit(PointerEvent e) => Paint(defaultColor);
    public virtual void OnPointerEnter(PointerEvent e) => Paint(hoverColor);
    public virtual void OnSelect(InterfaceEvent e) => Paint(selectedColor);
    public virtual void OnDeselect(InterfaceEvent e) => Paint(defaultColor);

    protected override void OnAttached()
    {
        btn = Get<Button>()!;
        if (leftText == null) leftText = Get<Label>()!;
        if (rightText == null) rightText = Transform.GetChild(0).Get<Label>()!;
    }

    protected override void OnStarted()
    {
        btn.Clicked.Add(OnClick);
        Get<ButtonBack>()?.onAlternateClick.Add(OnAlternateClick);
        manager = GlobalManager.I;
        RefreshValues();
        UpdateValue();
    }

    protected override void OnFrame() => leftText.Alpha = rightText.Alpha = btn.Interactable ? 1 : DisabledAlpha;

    void Show(int index)
    {
        CurrentValue = index;
        UpdateValue();
    }

    void Paint(Colour colour) => leftText.Colour = rightText.Colour = colour;
}
