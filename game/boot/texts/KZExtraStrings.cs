using KZ.Core.Loading;

namespace KZ.Data.Localisation;

/// <summary>
/// Texts that are defined in code, and the names of the extra maps. They are added to each language's table where that has no text.
/// </summary>
public static partial class KZExtraStrings
{
    /// <summary>The added text of a key, or the name of the extra map that a "STAGE_" key refers to, or null.</summary>
    public static string? Get(string? key, Locale? locale)
    {
        var code = locale?.Code ?? "en";
        if (key is not null && Keys.TryGetValue(key, out var id)) return Texts[id][LocaleIndex(code)];
        return KZCustomMaps.GetDisplayName(key, code);
    }

    /// <summary>Adds the texts to the table of every language that is selected from now on.</summary>
    public static void Init()
    {
        Languages.Changed -= OnLocaleChanged;
        Languages.Changed += OnLocaleChanged;
        Languages.WhenInitialised(static () => InjectInto(Languages.Selected));
    }

    public static void OnLocaleChanged(Locale? locale) => InjectInto(locale);

    public static void InjectInto(Locale? locale)
    {
        if (locale is not null) Inject(Languages.GetTable(Languages.Texts, locale));
    }

    /// <summary>Adds the texts that a table lacks, so that labels bound to the table show them. Existing texts are kept.</summary>
    public static void Inject(LocaleTable? table)
    {
        if (table is null) return;
        foreach (var key in Keys.Keys) Add(key);
        if (KZCustomMaps.Instance == null) return;
        foreach (var map in KZCustomMaps.Instance.maps)
            if (!string.IsNullOrEmpty(map.key)) Add("STAGE_" + map.key.ToUpperInvariant());

        void Add(string key)
        {
            if (!table.Has(key) && Get(key, table.Locale) is { } text) table.Set(key, text);
        }
    }

    /// <summary>The column of a locale code; the English one for a code that is not listed.</summary>
    public static int LocaleIndex(string? code) => Math.Max(Array.IndexOf(Locales, code), 0);
}
