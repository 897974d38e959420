using KZ.Core.Loading;

namespace KZ.Data.Localisation;

/// <summary>Texts that live in code, and the names of the extra maps. They fill the gaps of each language's table.</summary>
public static partial class KZExtraStrings
{
    /// <summary>The added text of a key, else the name of the extra map behind a "STAGE_" key, else null.</summary>
    public static string? Get(string? key, Locale? locale)
    {
        var code = locale?.Code ?? "en";
        if (key is not null && Keys.TryGetValue(key, out var id)) return Texts[id][LocaleIndex(code)];
        return KZCustomMaps.GetDisplayName(key, code);
    }

    /// <summary>Start-up hook: from now on the table of every selected language gets the added texts.</summary>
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

    /// <summary>Adds what the table lacks, so that labels bound to it show these texts too. Its own entries stay.</summary>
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

    /// <summary>The column of a locale code; English for any code that is not listed exactly.</summary>
    public static int LocaleIndex(string? code) => Math.Max(Array.IndexOf(Locales, code), 0);
}
