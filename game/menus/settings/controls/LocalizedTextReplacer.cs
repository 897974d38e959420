using KZ.Data;

namespace KZ.UI.Utils.Settings;

/// <summary>Shows the texts of several keys, each on a line, in whichever language is selected.</summary>
public sealed class LocalizedTextReplacer : Component
{
    public List<string?> Texts = [];
    public string myText = "";

    /// <summary>Each is the label on its own object unless set.</summary>
    public Label? _target, _targetText;

    public void SetStringList(IEnumerable<string?> keys)
    {
        List<string?> taken = [.. keys.OfType<string>()];
        ClearEvents();
        Texts = taken;
        SetupEvents();
        RefreshText();
    }

    public void SetupEvents()
    {
        StringLoader.OnLanguageLoaded -= UpdateTextFields;
        StringLoader.OnLanguageLoaded += UpdateTextFields;
    }

    /// <summary>Also forgets the keys.</summary>
    public void ClearEvents()
    {
        StringLoader.OnLanguageLoaded -= UpdateTextFields;
        Texts.Clear();
    }

    public void RefreshText()
    {
        myText = string.Concat(Texts.OfType<string>().Select(static key => (StringLoader.LoadString(key) ?? key) + "\n"));
        if (_target != null) _target.Text = myText;
        if (_targetText != null) _targetText.Text = myText;
    }

    public void UpdateTextFields() => RefreshText();

    protected override void OnCreated()
    {
        SetupEvents();
        (_target, _targetText) = (_target.Live() ?? Get<Label>(), _targetText.Live() ?? Get<Label>());
        // Its map may have been loaded before it knew its labels.
        if (Texts.Count > 0) RefreshText();
    }

    protected override void OnDestroyed() => ClearEvents();
}
