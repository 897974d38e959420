namespace Toybox;

/// <summary>The selected language and its tables of texts and pictures.</summary>
public static class Languages
{
    /// <summary>The names of the default tables.</summary>
    public const string Texts = "texts", Pictures = "pictures";

    const string Chosen = "Language";

    [KeptOnReset("the list never changes")]
    static readonly Locale[] Known =
    [
        new("en", "English"), new("es", "Español"), new("de-DE", "Deutsch"), new("fr-FR", "Français"), new("it-IT", "Italiano"),
        new("ja-JP", "日本語"), new("ko-KR", "한국어"), new("pt-BR", "Português"), new("zh-Hans", "简体中文"), new("zh-TW", "繁體中文"),
    ];

    static readonly Dictionary<(string, string), LocaleTable> Tables = [];
    static Locale? selected;
    static Action? initialised;

    /// <summary>Raised when another language has been selected and its tables are read.</summary>
    public static event Action<Locale>? Changed;

    /// <summary>Raised when a table of the selected language has got an entry at run time.</summary>
    public static event Action<LocaleTable>? EntryAdded;

    /// <summary>Raised when a text should be shown whose key the selected language lacks.</summary>
    public static event Action<string>? TextMissing;

    /// <summary>All languages, in the order of the menu.</summary>
    public static IReadOnlyList<Locale> Available => Known;

    /// <summary>The language in use. A choice is stored and applies at the next start too; null is ignored.</summary>
    public static Locale? Selected
    {
        get => selected ??= Started();
        set
        {
            if (value is null || ReferenceEquals(value, Selected)) return;
            selected = value;
            Preferences.Set(Chosen, value.Code);
            ApplyLocale(value);
            SafeCall.Raise(Changed, value);
        }
    }

    /// <summary>Calls back once the first language has been selected, or at once if that has happened.</summary>
    public static void WhenInitialised(Action call)
    {
        if (selected is not null) SafeCall.Run(null, call);
        else initialised += call;
    }

    /// <summary>The language with exactly this code, or null.</summary>
    public static Locale? Find(string code) => Array.Find(Known, locale => locale.Code == code);

    /// <summary>The language for a culture of the system such as "de_AT" or "zh-HK", or null.</summary>
    public static Locale? ForSystem(string culture)
    {
        var parts = culture.Split('-', '_', '.');
        if (parts[0].Equals("zh", StringComparison.OrdinalIgnoreCase))
            return Find(parts.Skip(1).Any(static part => part.ToUpperInvariant() is "TW" or "HK" or "MO" or "HANT") ? "zh-TW" : "zh-Hans");
        return Array.Find(Known, locale => locale.Code.Split('-')[0].Equals(parts[0], StringComparison.OrdinalIgnoreCase));
    }

    /// <summary>A table by name, for the selected language unless another one is given. It is read when first needed.</summary>
    public static LocaleTable GetTable(string name = Texts, Locale? locale = null)
    {
        locale ??= Selected!;
        if (Tables.TryGetValue((name, locale.Code), out var table)) return table;
        Tables[(name, locale.Code)] = table = new LocaleTable(name, locale);
        table.Read(Path.Combine(Application.ContentFolder, name));
        return table;
    }

    /// <summary>The text of a key in the selected language with its values filled in, or null for an unknown key.</summary>
    public static string? FindText(string key, params ReadOnlySpan<object?> values) =>
        GetTable().Find(key) is { } text ? TextFormat.Fill(text, values) : null;

    /// <summary>The text of a key, or the key itself.</summary>
    public static string Text(string key, params ReadOnlySpan<object?> values) => FindText(key, values) ?? ReportMissing(key);

    /// <summary>Raises <see cref="TextMissing"/> and gives the key back, to be shown in the text's place.</summary>
    public static string ReportMissing(string key)
    {
        SafeCall.Raise(TextMissing, key);
        return key;
    }

    /// <summary>Selects the stored language, or that of the system.</summary>
    internal static void Begin() => _ = Selected;

    internal static void TellEntry(LocaleTable table)
    {
        if (ReferenceEquals(table.Locale, selected)) SafeCall.Raise(EntryAdded, table);
    }

    static Locale Started()
    {
        var locale = Find(Preferences.Get(Chosen, "")) ?? ForSystem(Application.SystemLanguage) ?? Known[0];
        selected = locale;
        ApplyLocale(locale);
        var waiting = initialised;
        initialised = null;
        SafeCall.Raise(waiting);
        return locale;
    }

    static void ApplyLocale(Locale locale)
    {
        GetTable(Texts, locale);
        Fonts.SetLanguage(locale.Code);
    }

    internal static void Reset()
    {
        Tables.Clear();
        selected = null;
        initialised = null;
        Changed = null;
        EntryAdded = null;
        TextMissing = null;
    }
}
