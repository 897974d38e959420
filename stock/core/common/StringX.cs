using System.Text;

namespace Lumbervane.Common;

/// <summary>Wrapping, cutting, and columns of a fixed width.</summary>
public static class StringX
{
    /// <summary>Breaks lines after white space. A word that is too long stays whole on its line.</summary>
    public static string StringSplitIntoLines(this string text, int maxCharsInLine)
    {
        var lines = new StringBuilder();
        int start = 0, afterSpace = 0;
        for (var i = 0; i < text.Length; i++)
        {
            if (char.IsWhiteSpace(text[i])) afterSpace = i + 1;
            if (i - start <= maxCharsInLine || afterSpace == start) continue;
            lines.Append(text, start, afterSpace - start).Append('\n');
            start = afterSpace;
        }
        return lines.Append(text, start, text.Length - start).ToString();
    }

    public static string RemoveUpToChar(this string str, char chr, bool includeChar) =>
        str.IndexOf(chr) is >= 0 and var at ? str[(includeChar ? at + 1 : at)..] : str;

    public static bool IsNullOrWhiteSpace(string? str) => string.IsNullOrWhiteSpace(str);

    public static void AddFormat(this List<string> stringList, string format, params object?[] args) => stringList.Add(string.Format(format, args));

    /// <summary>A type's name as it is written, without namespace: "Dictionary&lt;String, List&lt;Int32&gt;&gt;".</summary>
    public static string PrettyName(this Type type) => new StringBuilder(64).AppendPrettyName(type).ToString();

    public static StringBuilder AppendPrettyName(this StringBuilder builder, Type type)
    {
        if (type.IsArray) return builder.AppendPrettyName(type.GetElementType()!).Append('[').Append(',', type.GetArrayRank() - 1).Append(']');
        if (type.Name.Split('`') is not [var name, _]) return builder.Append(type.Name);
        return builder.Append(name).Append('<').AppendJoin(", ", type.GetGenericArguments().Select(PrettyName)).Append('>');
    }

    /// <summary>Writes at most so many characters, and says how many.</summary>
    public static int WriteCropped(this TextWriter writer, int size, string str)
    {
        var count = Math.Clamp(size, 0, str.Length);
        writer.Write(str.AsSpan(0, count));
        return count;
    }

    /// <summary>Writes exactly so many characters: cropped, or filled with spaces.</summary>
    public static void WriteFixed(this TextWriter writer, int size, string str) => writer.WriteCropped(size, str.PadRight(Math.Max(size, 0)));

    public static void WriteFixed(
        this TextWriter writer, int size, string format, object? arg0, object? arg1 = null, object? arg2 = null, object? arg3 = null) =>
        writer.WriteFixed(size, string.Format(format, arg0, arg1, arg2, arg3));
}
