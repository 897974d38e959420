using KZ.Data;

namespace KZ.UI.Utils.Settings;

/// <summary>Shows the texts of several keys in the selected language, one on each line.</summary>
public sealed class LocalizedTextReplacer : Component
{
    public List<string?> Texts = [];
    public string myText = "";

    /// <summary>The labels to fill; by default, the label on the same object.</summary>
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

    /// <summary>Unsubscribes from language changes and clears the keys.</summary>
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
        // The keys may have been set before the labels were found.
        if (Texts.Count > 0) RefreshText();
    }

    protected override void OnDestroyed() => ClearEvents();
}
