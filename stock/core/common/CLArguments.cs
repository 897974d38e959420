using System.Globalization;

namespace Lumbervane.Common;

/// <summary>The command line as a table from names, without their dash, to all values given for them; a name without a value has none.</summary>
public static class CLArguments
{
    static Dictionary<string, List<string?>>? _commandLineArgs;

    public static IReadOnlyDictionary<string, List<string?>> commandLineArgs => _commandLineArgs ??= Read(Application.Arguments);

    public static string? GetArgument(string keyname, string? defaultValue) =>
        commandLineArgs.TryGetValue(keyname, out var values) ? values[0] : defaultValue;

    public static string?[]? GetArgumentsOrNull(string keyname) => commandLineArgs.TryGetValue(keyname, out var values) ? [.. values] : null;

    public static bool GetArgumentExists(string keyname) => commandLineArgs.ContainsKey(keyname);

    /// <summary>The value as an integer; anything else throws.</summary>
    public static int GetIntArgument(string keyname, int defaultValue) =>
        commandLineArgs.TryGetValue(keyname, out var values) ? int.Parse(values[0]!, CultureInfo.InvariantCulture) : defaultValue;

    /// <summary>The text, cut to so many characters.</summary>
    public static string Truncate(string str, int maxLen) => str.Length <= maxLen ? str : str[..maxLen];

    /// <summary>The first element that fits, or else the given value.</summary>
    public static T FirstOrDefault<T>(IEnumerable<T> source, Func<T, bool> predicate, T defaultVal) =>
        CollectionsX.FirstOrDefault(source, predicate, defaultVal);

    static Dictionary<string, List<string?>> Read(IReadOnlyList<string> arguments)
    {
        var table = new Dictionary<string, List<string?>>();
        for (var i = 0; i < arguments.Count; i++)
        {
            if (!arguments[i].StartsWith('-')) continue;
            var name = arguments[i][1..];
            if (!table.TryGetValue(name, out var values)) table[name] = values = [];
            values.Add(i + 1 < arguments.Count && !arguments[i + 1].StartsWith('-') ? arguments[i + 1] : null);
        }
        return table;
    }

    internal static void ResetStatics() => _commandLineArgs = null;
}
