using System.Globalization;
using System.Text;

namespace Toybox;

/// <summary>
/// The tags in labels: size (in units, or as a percentage of the label's own), color, b and u. Anything else is shown as text.
/// </summary>
public static class Markup
{
    // An invisible character behind the bracket, with which no tag begins.
    const char Joiner = '\u2060';

    /// <summary>
    /// Escapes a foreign text, such as a player's name, for use inside markup: without tags, without control characters, and not
    /// too long.
    /// </summary>
    public static string Escape(string? text, int longest = int.MaxValue)
    {
        if (string.IsNullOrEmpty(text)) return "";
        var safe = new StringBuilder(Math.Min(text.Length, longest) + 4);
        var count = 0;
        foreach (var rune in text.EnumerateRunes())
        {
            if (Rune.GetUnicodeCategory(rune) is UnicodeCategory.Control or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator) continue;
            // These characters reverse the direction of all text behind them.
            if (rune.Value is >= 0x202A and <= 0x202E or >= 0x2066 and <= 0x2069) continue;
            if (count++ == longest) break;
            safe.Append(rune);
            if (rune.Value == '<') safe.Append(Joiner);
        }
        return safe.ToString();
    }

    /// <summary>Reads a tag at the beginning of a text; gives its length, or 0 when there is none.</summary>
    internal static int Read(ReadOnlySpan<char> text, out Tag tag)
    {
        tag = default;
        // The longest tag is a colour with eight digits.
        var end = text[..Math.Min(text.Length, 24)].IndexOf('>');
        if (end < 2) return 0;
        var inside = text[1..end];
        var closing = inside[0] == '/';
        if (closing) inside = inside[1..];
        var equals = inside.IndexOf('=');
        var name = equals < 0 ? inside : inside[..equals];
        var value = equals < 0 ? default : inside[(equals + 1)..];
        var kind = name switch { "size" => TagKind.Size, "color" => TagKind.Colour, "b" => TagKind.Bold, "u" => TagKind.Underline, _ => TagKind.None };
        if (kind == TagKind.None) return 0;
        if (closing || kind is TagKind.Bold or TagKind.Underline)
        {
            if (equals >= 0) return 0;
            tag = new Tag(kind, closing);
            return end + 1;
        }
        if (kind == TagKind.Size)
        {
            var share = value.EndsWith("%");
            if (share) value = value[..^1];
            if (!float.TryParse(value, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out var size) || size is not (> 0 and <= 1000)) return 0;
            tag = new Tag(kind, false, share ? size / 100 : size, Share: share);
            return end + 1;
        }
        if (!value.StartsWith("#") || Colour.FromHex(value) is not { } colour) return 0;
        tag = new Tag(kind, false, 0, colour);
        return end + 1;
    }

    internal enum TagKind { None, Size, Colour, Bold, Underline }

    internal readonly record struct Tag(TagKind Kind, bool Closing, float Size = 0, Colour Colour = default, bool Share = false);
}
