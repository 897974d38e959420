using KZ.Data.Localisation;

namespace KZ.Core;

/// <summary>
/// Warns when a whole topic of texts is missing, which the tables can't notice. The first key without a text gives a single warning.
/// </summary>
public static class MissingTexts
{
    /// <summary>Whether a failed look-up means that a text is missing.</summary>
    /// <remarks>
    /// Some callers pass texts instead of keys, and the added texts reach a table shortly after the labels have looked them up.
    /// </remarks>
    public static bool IsMissing(string key) =>
        key.IndexOf('_') > 0 && key.All(static letter => letter is '_' or (>= 'A' and <= 'Z') or (>= '0' and <= '9'))
        && KZExtraStrings.Get(key, null) is null;

    internal static void Watch() => Languages.TextMissing += Warn;

    static void Warn(string key)
    {
        if (Languages.GetTable().Incomplete || !IsMissing(key)) return;
        Languages.TextMissing -= Warn;
        Log.Warning($"The table \"{Languages.Texts}\" lacks \"{key}\"; keys without a text are shown as they are.");
    }
}
