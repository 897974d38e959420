using KZ.Data;
using KZ.Utils;

namespace KZ.UI.Widgets;

/// <summary>Shows a localised text in a label. The text can contain keys in angle brackets.</summary>
public sealed class TextReplacer : Component
{
    public readonly List<string> Codes = [];

    string _currentCode = "";

    /// <summary>The text, with keys in angle brackets.</summary>
    public string text
    {
        get => _currentCode;
        set => SetToCode(value);
    }

    /// <summary>The label; by default, the one on the same object.</summary>
    public Label? Target
    {
        get;
        set
        {
            field = value;
            UpdateTarget();
        }
    }

    /// <summary>A second label with the same text.</summary>
    public Label? TargetText
    {
        get;
        set
        {
            field = value;
            UpdateTarget();
        }
    }

    public void SetToCode(string? code)
    {
        _currentCode = code ?? "";
        Target = Target.Live() ?? Get<Label>();
    }

    /// <summary>Shows the text of a single key.</summary>
    public void SetPureCode(string code) => SetToCode($"<{code}>");

    public void UpdateTarget()
    {
        var shown = KZUtils.StringConvert(_currentCode);
        if (Target != null) Target.Text = shown;
        if (TargetText != null) TargetText.Text = shown;
    }

    protected override void OnCreated() => StringLoader.OnLanguageLoaded += UpdateTarget;

    // Without a text, the label's initial text is used.
    protected override void OnStarted() => SetToCode(_currentCode.Length > 0 ? _currentCode : (Target.Live() ?? Get<Label>()).Live()?.Text);

    protected override void OnDestroyed() => StringLoader.OnLanguageLoaded -= UpdateTarget;
}
