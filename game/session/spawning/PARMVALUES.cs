namespace KZ.Networking.Utils.Spawn;

/// <summary>The special groups and crews of spawn points.</summary>
public static class PARMVALUES
{
    /// <summary>On a point: anybody may use it.</summary>
    public const int KZ_SPAWNGROUP_OPEN = -1, KZ_SPAWNTEAM_OPEN = -1;

    /// <summary>In a request: anybody's point will do.</summary>
    public const int KZ_SPAWNGROUP_DONTCARE = -3, KZ_SPAWNTEAM_DONTCARE = -3;
}
