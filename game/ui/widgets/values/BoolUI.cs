/*
 * Holds a bool and shows it as a caption, for code that reads it through the option methods or
 * listens to OnChange. Submit and click both go through ChangeState to OptionsState, which stores,
 * shows and reports the new state, while Activate and SetBool change it silently.
 */
using KZ.Gamemodes;

namespace KZ.UI.Widgets;

/// <summary>An on/off switch on a button, with a title.</summary>
public sealed class BoolUI : BehaviourModeOption<bool>, ITakesSubmit, ITakesPointerClick
{
    public delegate void OptionChanged(bool state);

    public string BoolTrue = OnOffTexts.OnKey, BoolFalse = OnOffTexts.OffKey, Title = "None";
    public Button? ThisButton;
    public Label TitleGraphic = null!, BoolGraphic = null!;
    public bool InitialState;

    bool _optionState;

    public event OptionChanged? OnChange;

    /// <summary>Writing it raises <see cref="OnChange"/>.</summary>
    public bool OptionsState
    {
        get => _optionState;
        set
        {
            // The state is stored first, so a listener that reads OptionsState gets the new value.
            // Writing the same value again is reported too.
            SetBool(value);
            OnChange?.Invoke(value);
        }
    }

    public void Activate(string? title, bool optionState)
    {
        TitleGraphic.Text = Title = title ?? Title;
        SetBool(optionState);
    }

    /// <summary>Raises nothing.</summary>
    public void SetBool(bool state) => (_optionState, BoolGraphic.Text) = (state, state ? BoolTrue : BoolFalse);

    public void ChangeState() => OptionsState = !_optionState;
    public void OnSubmit(InterfaceEvent e) => ChangeState();
    public void OnPointerClick(PointerEvent e) => ChangeState();
    public override string GetOptionName() => Title;
    public override bool GetOptionValue() => _optionState;

    /// <summary>
    /// The title comes from the label's own text, and replaces "None" unless that text is null.
    /// </summary>
    protected override void OnCreated() => Activate(TitleGraphic.Text, InitialState);

    protected override void OnEnabled()
    {
        (BoolTrue, BoolFalse) = OnOffTexts.Load();
        SetBool(_optionState);
    }
}
