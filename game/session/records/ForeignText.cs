namespace KZ.Networking.Utils;

/// <summary>Makes a text from another machine fit to be shown, logged and passed on.</summary>
public static class ForeignText
{
    /// <summary>How many characters a name or an id may have.</summary>
    public const int LongestName = 64;

    /// <summary>The text without its control characters, cut to a length.</summary>
    public static string Clean(string? text, int longest = LongestName) =>
        Cut(string.Concat((text ?? "").Where(static character => !char.IsControl(character))), longest);

    /// <summary>At most so many characters of a text, and never half of a surrogate pair.</summary>
    public static string Cut(string text, int longest)
    {
        if (text.Length <= longest) return text;
        return text[..(longest > 0 && char.IsHighSurrogate(text[longest - 1]) ? longest - 1 : longest)];
    }
}
