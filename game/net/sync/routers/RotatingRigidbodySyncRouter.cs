using Skein.StateSync.Syncs;

namespace Skein.StateSync.Routers;

/// <summary>Carries the pose of a body that turns all the time.</summary>
public class RotatingRigidbodySyncRouter : RotatingTransformSyncRouter
{
    protected RotatingRigidbodySync? _rigidSync => SyncTarget as RotatingRigidbodySync;

    protected override BaseSync? GetSync() => GetSyncOfType<RotatingRigidbodySync>();
}
