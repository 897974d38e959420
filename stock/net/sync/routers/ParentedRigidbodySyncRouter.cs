using Skein.StateSync.Syncs;

namespace Skein.StateSync.Routers;

/// <summary>Synchronises the pose of a body in the space of another transform, which may move too.</summary>
public class ParentedRigidbodySyncRouter : RigidbodySyncRouter
{
    public Transform? parent;

    protected override BaseSync? GetSync()
    {
        var sync = GetSyncOfType<RigidbodySync>();
        if (sync != null) sync.parent = parent;
        return sync;
    }
}
