namespace KZ.Networking.Utils.Spawn;

/// <summary>Special values for the groups and crews of spawn points.</summary>
public static class PARMVALUES
{
    /// <summary>On a point: open to all.</summary>
    public const int KZ_SPAWNGROUP_OPEN = -1, KZ_SPAWNTEAM_OPEN = -1;

    /// <summary>In a request: any point matches.</summary>
    public const int KZ_SPAWNGROUP_DONTCARE = -3, KZ_SPAWNTEAM_DONTCARE = -3;
}
