namespace KZ.Data;

/// <summary>The texts that players read, by key, in the selected language. An unknown key gives none: the caller has its own fallback.</summary>
public static class StringLoader
{
    /// <summary>The text of a key that may carry values behind colons; an empty key comes back as it is.</summary>
    public static string? LoadString(string? key)
    {
        if (string.IsNullOrEmpty(key)) return key;
        var parts = key.Split(':');
        var text = Find(parts[0], parts.AsSpan(1));
        if (text is null) LogLV.LogFormatW("Couldn't find value with key '{0}' in locale '{1}'", parts[0], Languages.Selected?.Code);
        return text;
    }

    /// <summary>The text of a key, filled with a part of the arguments.</summary>
    public static string? LoadRawString(string? key, string[]? arguments, int startIndex, int count)
    {
        if (string.IsNullOrEmpty(key)) return null;
        var text = Find(key, (arguments ?? []).Skip(startIndex).Take(count).ToArray());
        if (text is null) LogLV.LogFormatW("Couldn't find value with key '{0}'", key);
        return text;
    }

    static string? Find(string key, ReadOnlySpan<string> values)
    {
        if (Languages.GetTable().Find(key) is not { } text) return null;
        try
        {
            return TextFormat.Fill(text, [.. values]);
        }
        catch (TextFormatException)
        {
            return text;
        }
    }
}
