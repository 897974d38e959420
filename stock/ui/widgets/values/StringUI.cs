/*
 * Keeps an index into a list of texts and shows the text it points to. Submit, clicks and moves
 * end in IncreaseIndex or DecreaseIndex, which wrap round and write CurrentValue. That redraws
 * through SetStringArray and then raises OnChange, so StringText must be set before any of them
 * runs.
 */
namespace KZ.UI.Widgets;

/// <summary>Steps round through a list of texts on a button.</summary>
public sealed class StringUI : Component, ITakesSubmit, ITakesPointerClick, ITakesMove
{
    public delegate void OptionChanged(int index);

    public string Title = "none";
    public string[] StringArray = [];
    /// <summary>
    /// While these are None, moves do not change the index.
    /// </summary>
    public MoveDirection IncreaseDirection = MoveDirection.None, DecreaseDirection = MoveDirection.None;
    public Button? ThisButton;
    public Label? TitleText;
    public Label StringText = null!;

    int _currentValue;

    public event OptionChanged? OnChange;

    /// <summary>The index of the text that shows. Writing it raises <see cref="OnChange"/>.</summary>
    public int CurrentValue
    {
        get => _currentValue;
        set
        {
            SetStringArray(StringArray, value);
            OnChange?.Invoke(value);
        }
    }

    /// <summary>Raises nothing.</summary>
    public void SetStringArray(string[] stringArray, int stringIndex)
    {
        StringArray = stringArray;
        _currentValue = stringIndex;
        // An index outside the array is still stored, and shows as an empty text.
        StringText.Text = stringArray.ElementAtOrDefault(stringIndex) ?? "";
    }

    /// <summary>
    /// With three texts, 1 goes to 2 and 2 back to 0.
    /// </summary>
    public void IncreaseIndex() => CurrentValue = _currentValue + 1 < StringArray.Length ? _currentValue + 1 : 0;
    /// <summary>
    /// With three texts, 0 goes round to 2.
    /// </summary>
    public void DecreaseIndex() => CurrentValue = _currentValue > 0 ? _currentValue - 1 : StringArray.Length - 1;
    public void OnSubmit(InterfaceEvent e) => IncreaseIndex();
    public void OnPointerClick(PointerEvent e) => Stepping.Step(e, IncreaseIndex, DecreaseIndex);

    public void OnMove(MoveEvent e)
    {
        if (e.Is(IncreaseDirection)) IncreaseIndex();
        if (e.Is(DecreaseDirection)) DecreaseIndex();
    }
}
