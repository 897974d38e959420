namespace LV.CorePlatform.Utils.Data;

public enum StatsType { FLOAT, INT }

/// <summary>An achievement that a statistic unlocks, and the value at which it does.</summary>
public sealed record AchievementLink(string achievementKey, float achievementUnlock);

/// <summary>A statistic, with its identifier on each platform.</summary>
public sealed record StatisticInfo(
    string key, string name, string description, StatsType statType = StatsType.FLOAT, string steamAPI = "", string xboxAPI = "", string gogAPI = "")
    : ITableRow
{
    public IReadOnlyList<AchievementLink> achievements { get; init; } = [];
}

/// <summary>The game's statistics.</summary>
public sealed class PlatformStatisticsDatabase(params IEnumerable<StatisticInfo> statistics)
    : PlatformTable<StatisticInfo>("[PUSD] Deserialize: Found multiple of key '{0}' | Skipping new", statistics)
{
    /// <summary>The name of the file with the values.</summary>
    public string SystemStatsStorageLocation { get; set; } = "Statistics";

    /// <summary>The size of that file: a header, and the key and value of each row.</summary>
    public int EstFileSize => DataStream.HEADER_DATA_START + Rows.Keys.Sum(static key => 2 * key.Length + 6);

    /// <summary>The identifiers on that platform; null when there are none.</summary>
    public string[]? XboxAPIs => NullIfEmpty(Rows.Values.Select(static row => row.xboxAPI).Where(static api => api != ""));

    public new string? Name(string key) => Row(key)?.name;
    public string? Description(string key) => Row(key)?.description;
    public string? SteamAPI(string key) => Row(key)?.steamAPI;
    public string? GogAPI(string key) => Row(key)?.gogAPI;
    public string? XboxAPI(string key) => Row(key)?.xboxAPI;
    public StatsType Type(string key) => Row(key)?.statType ?? StatsType.FLOAT;

    public bool AchievementLinked(string key) => Links(key).Count > 0;
    public string? AchievementLink(string key, int index) => Links(key).ElementAtOrDefault(index)?.achievementKey;
    public float AchievementUnlock(string key, int index) => Links(key).ElementAtOrDefault(index)?.achievementUnlock ?? 0;

    /// <summary>The achievement of a link, if the value is high enough to unlock it.</summary>
    public string? AchievementUnlockCheck(string key, float value, int index) =>
        Links(key).ElementAtOrDefault(index) is { } link && value >= link.achievementUnlock ? link.achievementKey : null;

    /// <summary>Calls back for each achievement that a value unlocks.</summary>
    public void AchievementUnlock(string key, float value, Action<string>? unlockCall)
    {
        foreach (var link in Links(key))
            if (link.achievementUnlock <= value) unlockCall?.Invoke(link.achievementKey);
    }

    /// <summary>Calls back for each linked achievement with the value and the one that unlocks it.</summary>
    public void AchievementUpdate(string key, float value, Action<string, float, float>? update)
    {
        foreach (var link in Links(key)) update?.Invoke(link.achievementKey, value, link.achievementUnlock);
    }

    IReadOnlyList<AchievementLink> Links(string key) => Row(key)?.achievements ?? [];
}
