/*
 * Clicks, Submit and moves in the two chosen directions all step the number through CurrentValue,
 * which stores it, redraws the label and tells OnChange. Activate and SetInt store and redraw
 * silently, so an owner can load a value without hearing it back.
 */
using KZ.Gamemodes;

namespace KZ.UI.Widgets;

/// <summary>A number on a button: Submit and a left click step it up, a right click down.</summary>
public sealed class IntUI : BehaviourModeOption<int>, ITakesSubmit, ITakesPointerClick, ITakesMove
{
    public delegate void OptionChanged(int value);

    public string Title = "none";

    /// <summary>A step past one end of the range lands on the other end.</summary>
    public bool UseMinMax;

    public int MinValue, MaxValue = 100, IncrementAmount = 1;
    public MoveDirection IncreaseDirection = MoveDirection.None, DecreaseDirection = MoveDirection.None;
    public Button? ThisButton;
    public Label TitleText = null!, IntText = null!;

    int _currentValue;

    public event OptionChanged? OnChange;

    /// <summary>Writing it raises <see cref="OnChange"/>.</summary>
    public int CurrentValue
    {
        get => _currentValue;
        set
        {
            SetInt(value);
            // Listeners get the stored number, which may have wrapped, not the one that was asked
            // for.
            OnChange?.Invoke(_currentValue);
        }
    }

    public void Activate(string? title, int currentValue, bool useMinMax, int minValue, int maxValue, int incrementOverride)
    {
        // A null title keeps the present one.
        TitleText.Text = Title = title ?? Title;
        UseMinMax = useMinMax;
        MinValue = minValue;
        MaxValue = maxValue;
        IncrementAmount = incrementOverride;
        // This must follow the range, since SetInt wraps against it.
        SetInt(currentValue);
    }

    /// <summary>Raises nothing.</summary>
    public void SetInt(int value)
    {
        _currentValue = UseMinMax ? MinMaxValue(value) : value;
        IntText.Text = _currentValue.ToString();
    }

    /// <summary>
    /// The overshoot is lost: with 0 to 100 and steps of 10, 95 goes to 105 and lands on 0, not on
    /// 4.
    /// </summary>
    public int MinMaxValue(int value) => value > MaxValue ? MinValue : value < MinValue ? MaxValue : value;
    public void IncreaseInt() => CurrentValue += IncrementAmount;
    public void DecreaseInt() => CurrentValue -= IncrementAmount;
    public void OnSubmit(InterfaceEvent e) => IncreaseInt();
    public void OnPointerClick(PointerEvent e) => Stepping.Step(e, IncreaseInt, DecreaseInt);

    public void OnMove(MoveEvent e)
    {
        if (e.Is(IncreaseDirection)) IncreaseInt();
        if (e.Is(DecreaseDirection)) DecreaseInt();
    }

    public override string GetOptionName() => Title;
    public override int GetOptionValue() => _currentValue;
}
