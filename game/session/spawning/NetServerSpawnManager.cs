using Skein.Objects;
using Skein.Utils;

namespace Skein.Components.Server;

/// <summary>Knows where on the stage there is room.</summary>
public abstract class NetServerSpawnManager : NetComponent
{
    /// <summary>Where a player is to appear, or null when nothing is free.</summary>
    public abstract SkeinSpawnPosition? RetrieveSpawnPointForPlayer<T>(T player, SpawnParams? parameters) where T : NetPlayer;

    public abstract SkeinSpawnPosition[] RetrieveAllSpawnPoints(SpawnParams? parameters);
}
