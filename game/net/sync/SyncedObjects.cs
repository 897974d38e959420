using Skein.StateSync.Syncs;
using Wire;

namespace Skein.StateSync;

/// <summary>Helps machinery that runs on every machine to leave synced bodies alone.</summary>
public static class SyncedObjects
{
    /// <summary>Whether a remote server moves the object by its syncs, so that nothing on this machine should.</summary>
    public static bool FollowsServer(this GameObject thing) => NetworkClient.active && !NetworkServer.active && thing.Get<BaseSync>() != null;
}
