/*
 * Holds one achievement table, which AcheivementSetup loads by reference and name lookups read
 * until ResetStatics drops it.
 */
using LV.CorePlatform.Utils.Data;

namespace LV.CorePlatform.Utils;

/// <summary>Access to the game's achievements.</summary>
public static class Acheivements
{
    static PlatformAchievementDatabase? _achievementInfomation;

    public static void AcheivementSetup(string? databaseLocation = null) =>
        Random.LoadTable(databaseLocation, "Platform/AchievementData", ref _achievementInfomation);

    /// <summary>
    /// Null without a live table or a row for the key.
    /// </summary>
    public static string? AcheivementName(string key) => _achievementInfomation.Live()?.Name(key);

    internal static void ResetStatics() => _achievementInfomation = null;
}
