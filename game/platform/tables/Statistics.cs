/*
 * Keeps one statistics table in a static field, which StatisticsSetup hands to the loader by
 * reference and ResetStatics clears; without a live table the save file's name is null and its
 * size 0.
 */
using LV.CorePlatform.Utils.Data;

namespace LV.CorePlatform.Utils;

/// <summary>Access to the game's statistics.</summary>
public static class Statistics
{
    static PlatformStatisticsDatabase? _statisticsInfomation;

    public static string? StatisticsSaveFile => _statisticsInfomation.Live()?.SystemStatsStorageLocation;
    public static int StatisticsSaveEstSize => _statisticsInfomation.Live()?.EstFileSize ?? 0;

    public static void StatisticsSetup(string? databaseLocation = null) =>
        Random.LoadTable(databaseLocation, "Platform/StatisticsData", ref _statisticsInfomation);

    internal static void ResetStatics() => _statisticsInfomation = null;
}
