namespace KZ.Networking.Utils.Spawn;

/// <summary>The names of the parameters with which one asks for a spawn point.</summary>
public static class PARAMKEYS
{
    /// <summary>The flags that the point must all have.</summary>
    public const string KZ_SPAWNPARAM_TYPE = "SpawnType";

    /// <summary>The crew; without it only open points match.</summary>
    public const string KZ_SPAWNPARAM_TEAM = "Team";

    /// <summary>The group; without it any matches.</summary>
    public const string KZ_SPAWNPARAM_GROUP = "Group";

    /// <summary>True, as without it, asks for a free point.</summary>
    public const string KZ_SPAWNPARAM_FREE = "FreeCheck";

    /// <summary>True, as without it, skips locked points.</summary>
    public const string KZ_SPAWNPARAM_OVERRIDE = "OverrideLock";
}
