using Skein.StateSync.Syncs;

namespace Skein.StateSync.Routers;

/// <summary>Carries a body's pose in the space of another transform that moves too.</summary>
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
