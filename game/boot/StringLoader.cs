namespace KZ.Data;

/// <summary>The texts that players read, by key.</summary>
public static class StringLoader
{
    [KeptOnReset("it is emptied")]
    static readonly Dictionary<string, string> Texts = [];

    /// <summary>Enters a text under its key.</summary>
    public static void Add(string key, string text) => Texts[key] = text;

    /// <summary>The text of a key with its places still open, or none.</summary>
    public static string? LoadRawString(string key, string[] arguments, int startIndex, int count)
    {
        if (Texts.TryGetValue(key, out var text)) return text;
        if (key != "") LogLV.LogFormatW("Couldn't find value with key '{0}'", key);
        return null;
    }

    internal static void ResetStatics() => Texts.Clear();
}
