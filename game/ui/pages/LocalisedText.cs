using KZ.Data;

namespace KZ.UI;

/// <summary>
/// A label that shows the text of a key and updates it when the language changes. Use a plain label for texts that code sets.
/// </summary>
public sealed class LocalisedText : Label
{
    /// <summary>Treats the text as a key. Otherwise, the label returns to its first text whenever it is enabled.</summary>
    public bool useCode;

    string? _lastCode;

    /// <summary>The displayed text. Setting it in key mode sets the key.</summary>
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

    /// <summary>The key. Setting it doesn't update the text.</summary>
    public string? LastCode
    {
        get => _lastCode;
        set => _lastCode = value;
    }

    /// <summary>Switches to key mode and shows the text of a key.</summary>
    public void ShowKey(string key)
    {
        (useCode, _lastCode) = (true, key);
        UpdateText();
    }

    /// <summary>Shows a name or typed text as it is, without looking it up and without markup.</summary>
    public void ShowVerbatim(string shown)
    {
        useCode = false;
        _lastCode = shown;
        Markup = false;
        UpdateText();
    }

    /// <summary>Shows the text of the key or, if there is none, the key.</summary>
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
