using Skein.Objects;
using Skein.Utils;

namespace Skein.Components.Server;

/// <summary>Base of the server's choice of spawn points.</summary>
public abstract class NetServerSpawnManager : NetComponent
{
    /// <summary>A spawn point for a player; null when none is free.</summary>
    public abstract SkeinSpawnPosition? RetrieveSpawnPointForPlayer<T>(T player, SpawnParams? parameters) where T : NetPlayer;

    public abstract SkeinSpawnPosition[] RetrieveAllSpawnPoints(SpawnParams? parameters);
}
