namespace KZ.Networking.Utils.Spawn;

/// <summary>The names of the parameters of a spawn point request.</summary>
public static class PARAMKEYS
{
    /// <summary>The flags that the point must all have.</summary>
    public const string KZ_SPAWNPARAM_TYPE = "SpawnType";

    /// <summary>The crew; without this parameter only open points match.</summary>
    public const string KZ_SPAWNPARAM_TEAM = "Team";

    /// <summary>The group; without this parameter any group matches.</summary>
    public const string KZ_SPAWNPARAM_GROUP = "Group";

    /// <summary>Whether the point must be free; true by default.</summary>
    public const string KZ_SPAWNPARAM_FREE = "FreeCheck";

    /// <summary>Whether locked points are skipped; true by default.</summary>
    public const string KZ_SPAWNPARAM_OVERRIDE = "OverrideLock";
}
