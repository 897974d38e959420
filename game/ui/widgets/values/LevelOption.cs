/*
 * Holds a bool and shows it as a caption. OnSubmit flips it through OptionsState, which reports
 * the change, while Activate and SetBool set it silently. It is off until one of these sets it.
 */
namespace KZ.UI.Widgets;

/// <summary>An on/off switch that only Submit turns.</summary>
public sealed class LevelOption : Component, ITakesSubmit
{
    public delegate void OptionChanged(bool state);

    public string BoolTrue = OnOffTexts.OnKey, BoolFalse = OnOffTexts.OffKey, Title = "None";
    public Button? ThisButton;
    public Label TitleText = null!, BoolText = null!;

    bool _optionState;

    public event OptionChanged? OnChange;

    /// <summary>Writing it raises <see cref="OnChange"/>.</summary>
    public bool OptionsState
    {
        get => _optionState;
        set
        {
            SetBool(value);
            OnChange?.Invoke(value);
        }
    }

    public void Activate(string? title, bool optionState)
    {
        // A null title keeps the current one, which is "None" at first.
        TitleText.Text = Title = title ?? Title;
        SetBool(optionState);
    }

    /// <summary>Raises nothing.</summary>
    public void SetBool(bool state) => (_optionState, BoolText.Text) = (state, state ? BoolTrue : BoolFalse);

    public void OnSubmit(InterfaceEvent e) => OptionsState = !_optionState;

    protected override void OnEnabled()
    {
        (BoolTrue, BoolFalse) = OnOffTexts.Load();
        // Shows the unchanged state again, because the caption must use the words just loaded.
        SetBool(_optionState);
    }
}
