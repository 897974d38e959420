using Skein.StateSync.Syncs;

namespace Skein.StateSync.Routers;

/// <summary>Synchronises the pose of a physics body.</summary>
public class RigidbodySyncRouter : TransformSyncRouter
{
    protected RigidbodySync? _rigidSync => SyncTarget as RigidbodySync;

    protected override BaseSync? GetSync() => GetSyncOfType<RigidbodySync>();
}
