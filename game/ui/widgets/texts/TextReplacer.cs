using KZ.Data;
using KZ.Utils;

namespace KZ.UI.Widgets;

/// <summary>Shows a text code in a label, in whichever language is chosen.</summary>
public sealed class TextReplacer : Component
{
    public readonly List<string> Codes = [];

    string _currentCode = "";

    /// <summary>The code, with its keys in angle brackets.</summary>
    public string text
    {
        get => _currentCode;
        set => SetToCode(value);
    }

    /// <summary>The label on its object, unless another is named.</summary>
    public Label? Target
    {
        get;
        set
        {
            field = value;
            UpdateTarget();
        }
    }

    /// <summary>A second label that shows the same.</summary>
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

    /// <summary>Takes a bare key.</summary>
    public void SetPureCode(string code) => SetToCode($"<{code}>");

    public void UpdateTarget()
    {
        var shown = KZUtils.StringConvert(_currentCode);
        if (Target != null) Target.Text = shown;
        if (TargetText != null) TargetText.Text = shown;
    }

    protected override void OnCreated() => StringLoader.OnLanguageLoaded += UpdateTarget;

    // Without a code, what the label was made with is the code.
    protected override void OnStarted() => SetToCode(_currentCode.Length > 0 ? _currentCode : (Target.Live() ?? Get<Label>()).Live()?.Text);

    protected override void OnDestroyed() => StringLoader.OnLanguageLoaded -= UpdateTarget;
}
