/*
 * Holds one bool and shows it as a word in the label that a subclass supplies. Submit goes through
 * ChangeState to OptionsState, which stores and redraws before it raises OnChange. Activate and
 * enabling call SetBool directly, so they stay silent.
 */
using KZ.Gamemodes;

namespace KZ.UI.Widgets;

/// <summary>An on/off switch on a button, with a title. Submit turns it.</summary>
public abstract class OnOffOption : BehaviourModeOption<bool>, ITakesSubmit
{
    public delegate void OptionChanged(bool state);

    public string BoolTrue = OnOffTexts.OnKey, BoolFalse = OnOffTexts.OffKey, Title = "None";
    public Button? ThisButton;

    bool _optionState;

    public event OptionChanged? OnChange;

    /// <summary>Writing it raises <see cref="OnChange"/>.</summary>
    public bool OptionsState
    {
        get => _optionState;
        set
        {
            // Field and label change first, so a handler that reads OptionsState finds the new
            // value. Writing the same value raises the event too.
            SetBool(value);
            OnChange?.Invoke(value);
        }
    }

    protected abstract (Label Title, Label State) Labels { get; }

    public void Activate(string? title, bool optionState)
    {
        // A null title keeps the present one.
        Labels.Title.Text = Title = title ?? Title;
        SetBool(optionState);
    }

    /// <summary>Raises nothing.</summary>
    public void SetBool(bool state) => (_optionState, Labels.State.Text) = (state, state ? BoolTrue : BoolFalse);

    public void ChangeState() => OptionsState = !_optionState;
    public void OnSubmit(InterfaceEvent e) => ChangeState();
    public override string GetOptionName() => Title;
    public override bool GetOptionValue() => _optionState;

    protected override void OnEnabled()
    {
        (BoolTrue, BoolFalse) = OnOffTexts.Load();
        // Redraws the unchanged state with the words just loaded.
        SetBool(_optionState);
    }
}
