using Skein.StateSync.Syncs;

namespace Skein.StateSync.Routers;

/// <summary>Synchronises the pose of a physics body that turns all the time.</summary>
public class RotatingRigidbodySyncRouter : RotatingTransformSyncRouter
{
    protected RotatingRigidbodySync? _rigidSync => SyncTarget as RotatingRigidbodySync;

    protected override BaseSync? GetSync() => GetSyncOfType<RotatingRigidbodySync>();
}
