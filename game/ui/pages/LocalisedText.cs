using KZ.Data;

namespace KZ.UI;

/// <summary>A label that holds a text key and follows the language. Texts that code sets belong in a plain label.</summary>
public sealed class LocalisedText : Label
{
    /// <summary>Key mode. Outside it the label goes back to its first text whenever it is switched on.</summary>
    public bool useCode;

    string? _lastCode;

    /// <summary>Gives the shown text; in key mode it takes a key.</summary>
    public string text
    {
        get => Text;
        set
        {
            if (useCode) Code = value;
            else Text = value;
        }
    }

    public string? Code
    {
        get => _lastCode;
        set
        {
            if (_lastCode == value) return;
            _lastCode = value;
            if (useCode) UpdateText();
        }
    }

    /// <summary>The key, set without a lookup.</summary>
    public string? LastCode
    {
        get => _lastCode;
        set => _lastCode = value;
    }

    /// <summary>Goes into key mode with this key.</summary>
    public void ShowKey(string key)
    {
        (useCode, _lastCode) = (true, key);
        UpdateText();
    }

    /// <summary>Leaves key mode for a text that a player has typed, or a name: it is not looked up, and obeys no tags.</summary>
    public void ShowVerbatim(string shown)
    {
        useCode = false;
        _lastCode = shown;
        Markup = false;
        UpdateText();
    }

    /// <summary>Shows the key's text, or the key when it has none.</summary>
    public void UpdateText() => Text = (useCode ? StringLoader.LoadString(_lastCode) : null) ?? _lastCode ?? "";

    public void UpdateText(Locale locale) => UpdateText();

    protected override void OnCreated()
    {
        base.OnCreated();
        _lastCode ??= Text;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StringLoader.OnLanguageLoaded += UpdateText;
        UpdateText();
    }

    protected override void OnDisabled()
    {
        StringLoader.OnLanguageLoaded -= UpdateText;
        base.OnDisabled();
    }
}
