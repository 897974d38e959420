namespace KZ.Networking.Utils;

/// <summary>Sanitises texts from other machines, so that they can be shown, logged and passed on.</summary>
public static class ForeignText
{
    /// <summary>The most characters that a name or an id may have.</summary>
    public const int LongestName = 64;

    /// <summary>The text without its control characters, cut to a length.</summary>
    public static string Clean(string? text, int longest = LongestName) =>
        Cut(string.Concat((text ?? "").Where(static character => !char.IsControl(character))), longest);

    /// <summary>Cuts a text to a length, but never within a surrogate pair.</summary>
    public static string Cut(string text, int longest)
    {
        if (text.Length <= longest) return text;
        return text[..(longest > 0 && char.IsHighSurrogate(text[longest - 1]) ? longest - 1 : longest)];
    }
}
