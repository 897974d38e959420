using Skein.StateSync.Syncs;
using Wire;

namespace Skein.StateSync;

/// <summary>For machinery that runs on every machine, although its body may be synced.</summary>
public static class SyncedObjects
{
    /// <summary>Whether the object shows what a remote server does with it; then nothing on this machine should move it.</summary>
    public static bool FollowsServer(this GameObject thing) => NetworkClient.active && !NetworkServer.active && thing.Get<BaseSync>() != null;
}
