namespace LV.CorePlatform.Utils.Data;

/// <summary>The rating that one board has given the game on each platform.</summary>
public sealed record AgeRatingInfo(string board, string AgeNone = "", string AgeSteam = "", string AgeOculus = "", string AgePS4 = "") : ITableRow
{
    /// <summary>Whether the board belongs to the console's active sales region.</summary>
    public bool ps4Active { get; set; }

    string ITableRow.key => board;
}

/// <summary>The game's ratings by board.</summary>
public sealed partial class PlatformAgeRatingDatabase(params IEnumerable<AgeRatingInfo> ratings)
    : PlatformTable<AgeRatingInfo>("[PUARD] Deserialize: Found multiple of key '{0}' | Skipping new", ratings)
{
    public AgeRatingInfo? AgeRating(string key) => Row(key);
    public string? AgeNone(string key) => Row(key)?.AgeNone;
    public string? AgeSteam(string key) => Row(key)?.AgeSteam;
    public string? AgeOculus(string key) => Row(key)?.AgeOculus;
    public string? AgePS4(string key) => Row(key)?.AgePS4;
    public int AgePS4Publish(string key) => Row(key) is { } row ? GetSonyLevelAge(key, row.AgePS4) : -1;
    public bool AgePS4Active(string key) => Row(key)?.ps4Active ?? false;

    /// <summary>The rating on the running platform.</summary>
    public string? Age(string key)
    {
        if (Row(key) is not { } row) return null;
        var platform = BasePlatformManager.Instance.Live()?.Key ?? PlatformKeys.None;
        if (platform is not (PlatformKeys.None or PlatformKeys.Steam or PlatformKeys.Oculus or PlatformKeys.Playstation))
            Debug.LogWarning("[PUARD] Unaged Platform: Platform '{0}'", platform);
        return platform switch
        {
            PlatformKeys.Steam => row.AgeSteam,
            PlatformKeys.Oculus => row.AgeOculus,
            PlatformKeys.Playstation => row.AgePS4,
            _ => row.AgeNone,
        };
    }

    /// <summary>Marks the boards of a sales region as active, and no others. The region's name is case-sensitive.</summary>
    public void ActivatePS4(string region)
    {
        var boards = PS4RegionBoards.FirstOrDefault(entry => entry.region == region).board ?? [];
        foreach (var row in Rows.Values) row.ps4Active = boards.Contains(row.board);
    }
}
