using System.Globalization;
using System.Text;

namespace Toybox;

/// <summary>Thrown when a text does not fit its values: there are too few of them, or its braces are invalid.</summary>
public sealed class TextFormatException(string message) : Exception(message);

/// <summary>Fills the placeholders {0}, {1} and so on; doubled braces stand for themselves.</summary>
public static class TextFormat
{
    /// <summary>Fills in the values; throws <see cref="TextFormatException"/> when the text does not fit them.</summary>
    public static string Fill(string text, params ReadOnlySpan<object?> values)
    {
        if (text.AsSpan().IndexOfAny('{', '}') < 0) return text;
        var filled = new StringBuilder(text.Length + 16);
        for (var i = 0; i < text.Length; i++)
        {
            var letter = text[i];
            if (letter is not ('{' or '}'))
            {
                filled.Append(letter);
                continue;
            }
            if (i + 1 < text.Length && text[i + 1] == letter)
            {
                filled.Append(letter);
                i++;
                continue;
            }
            if (!ReadPlace(text, ref i, out var place)) throw new TextFormatException($"The braces in \"{text}\" are broken.");
            if (place >= values.Length) throw new TextFormatException($"\"{text}\" needs more than {values.Length} values.");
            filled.Append(Convert.ToString(values[place], CultureInfo.InvariantCulture));
        }
        return filled.ToString();
    }

    /// <summary>The numbers of a text's placeholders, each once, in ascending order; null when its braces are invalid.</summary>
    public static IReadOnlyList<int>? Placeholders(string text)
    {
        var found = new SortedSet<int>();
        for (var i = 0; i < text.Length; i++)
        {
            if (text[i] is not ('{' or '}')) continue;
            if (i + 1 < text.Length && text[i + 1] == text[i])
            {
                i++;
                continue;
            }
            if (!ReadPlace(text, ref i, out var place)) return null;
            found.Add(place);
        }
        return [.. found];
    }

    /// <summary>Reads the number in a pair of braces and moves on to the closing one.</summary>
    static bool ReadPlace(string text, ref int at, out int place)
    {
        place = 0;
        var end = text.IndexOf('}', at);
        if (end <= at || !int.TryParse(text.AsSpan(at + 1, end - at - 1), NumberStyles.None, CultureInfo.InvariantCulture, out place)) return false;
        at = end;
        return true;
    }
}
