using KZ.Networking.Components.Server;
using Skein.Utils;

namespace KZ.Networking.Utils.Spawn;

/// <summary>A spawn point of a stage, for one bruiser, flag, ball or hill. The server can choose it while it is enabled.</summary>
public class KZSpawnPoint : SkeinSpawnPosition
{
    [Flags]
    public enum SpawnPointTypes { Player = 1, AI = 2, StartPoint = 4, RespawnPoint = 8, FootballPoint = 16, CTFFlag = 32, HillPoint = 64 }

    /// <summary>The id of a point that no pattern switches off.</summary>
    public const int AlwaysActive = -1;

    /// <summary>The kinds of object and of spawn that the point serves.</summary>
    public SpawnPointTypes SpawnPointType { get; set; } = SpawnPointTypes.Player | SpawnPointTypes.StartPoint;

    /// <summary>The group that the point belongs to; -1 for any.</summary>
    public virtual int GroupIndex { get; set; } = PARMVALUES.KZ_SPAWNGROUP_OPEN;

    /// <summary>The crew that the point belongs to; -1 for any.</summary>
    public virtual int TeamIndex { get; set; } = PARMVALUES.KZ_SPAWNTEAM_OPEN;

    /// <summary>The point's id in spawn patterns.</summary>
    public virtual int ID { get; set; } = 1;

    /// <summary>The number of slots.</summary>
    public virtual int Size => 1;

    /// <summary>The number of slots that are taken.</summary>
    public virtual int Used => Locked ? 1 : 0;

    public virtual bool Free => true;

    /// <summary>Takes the point, or its next slot, until <c>Locked</c> is set to false.</summary>
    public virtual void Use(SpawnParams? parameters) => Locked = true;

    /// <summary>Sets up a point that is created while the game runs.</summary>
    public void Configure(SpawnPointTypes type, int teamIndex)
    {
        SpawnPointType = type;
        TeamIndex = teamIndex;
    }

    protected override void OnEnabled() => KZServerSpawnManager.Register(this);
    protected override void OnDisabled() => KZServerSpawnManager.Unregister(this);
}
