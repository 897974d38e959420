using KZ.Data.Localisation;

namespace KZ.Core;

/// <summary>Notices a topic that is missing whole, of which the tables can't know: the first key without a text gives one warning.</summary>
public static class MissingTexts
{
    /// <summary>Whether a lookup that found nothing is a fault.</summary>
    /// <remarks>Callers may also hand in finished texts; and the added strings reach a table a moment after the labels have looked.</remarks>
    public static bool IsFault(string key) =>
        key.IndexOf('_') > 0 && key.All(static letter => letter is '_' or (>= 'A' and <= 'Z') or (>= '0' and <= '9'))
        && KZExtraStrings.Get(key, null) is null;

    internal static void Watch() => Languages.TextMissing += Warn;

    static void Warn(string key)
    {
        if (Languages.GetTable().Incomplete || !IsFault(key)) return;
        Languages.TextMissing -= Warn;
        Log.Warning($"The table \"{Languages.Texts}\" lacks \"{key}\"; keys without a text are shown as they are.");
    }
}
