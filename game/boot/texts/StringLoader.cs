using System.Diagnostics.CodeAnalysis;
using System.Runtime.InteropServices;
using KZ.Data.Localisation;

namespace KZ.Data;

/// <summary>Looks up texts by key in the selected language. An unknown key gives null, for which callers have a fallback.</summary>
public static class StringLoader
{
    const int _maxArgs = 10;

    static readonly List<object> _args = new(_maxArgs);

    static Action? languageLoaded;

    /// <summary>Raised when another language has been selected and its texts can be read.</summary>
    public static event Action? OnLanguageLoaded
    {
        add
        {
            if (languageLoaded is null) Languages.Changed += RaiseLanguageLoaded;
            languageLoaded += value;
        }
        remove
        {
            languageLoaded -= value;
            if (languageLoaded is null) Languages.Changed -= RaiseLanguageLoaded;
        }
    }

    /// <summary>The text of a key, which may have up to ten values after colons. An empty key is returned as it is.</summary>
    public static string? LoadString(string? key)
    {
        if (string.IsNullOrEmpty(key)) return key;
        var locale = Languages.Selected;
        var parts = key.Split(':');
        _args.Clear();
        for (var i = 1; i < parts.Length && _args.Count < _maxArgs; i++) _args.Add(parts[i]);
        if (TryLoadStringByPlatform(parts[0], _args, locale, out var text)) return text;

        LogLV.LogFormatW("Couldn't find value with key '{0}' in locale '{1}'", parts[0], locale?.Name);
        Languages.ReportMissing(parts[0]);
        return null;
    }

    /// <summary>The text of a key without values, filled with some of the arguments.</summary>
    public static string? LoadRawString(string? key, string[]? arguments, int startIndex, int count)
    {
        if (string.IsNullOrEmpty(key)) return null;
        _args.Clear();
        for (var i = Math.Max(startIndex, 0); arguments is not null && i < startIndex + count && i < arguments.Length; i++)
            _args.Add(arguments[i]);
        if (TryLoadStringByPlatform(key, _args, null, out var text)) return text;

        LogLV.LogFormatW("Couldn't find value with key '{0}'", key);
        Languages.ReportMissing(key);
        return null;
    }

    /// <summary>
    /// Looks a key up in the language's table and then among the added texts. A text that doesn't fit its arguments is returned unfilled.
    /// </summary>
    public static bool TryLoadStringByPlatform(string key, List<object> args, Locale? locale, [NotNullWhen(true)] out string? text)
    {
        locale ??= Languages.Selected;
        if (Languages.GetTable(Languages.Texts, locale).Find(key) is not { } entry)
        {
            text = KZExtraStrings.Get(key, locale);
            return text is not null;
        }
        try
        {
            text = TextFormat.Fill(entry, CollectionsMarshal.AsSpan(args));
        }
        catch (TextFormatException)
        {
            text = entry;
        }
        return true;
    }

    internal static void ResetStatics()
    {
        _args.Clear();
        languageLoaded = null;
    }

    static void RaiseLanguageLoaded(Locale locale) => SafeCall.Raise(languageLoaded);
}
