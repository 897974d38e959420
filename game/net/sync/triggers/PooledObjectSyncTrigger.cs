using Wire;

namespace Skein.StateSync.Triggers;

/// <summary>Syncs a pooled object while it is out of its pool. Only the server decides that.</summary>
public sealed class PooledObjectSyncTrigger : BaseSyncTrigger
{
    public void StartSync()
    {
        if (NetworkServer.active) TriggerStartSync();
    }

    public void StopSync()
    {
        if (NetworkServer.active) TriggerStopSync();
    }
}
