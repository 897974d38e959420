/*
 * Converts a position into the local space of a named transform and back, which only matches up if
 * both ends find the same one. That transform is looked up below the synced object's parent
 * whenever a sync is paired.
 */
using Skein.StateSync.Syncs;

namespace Skein.StateSync.Routers;

/// <summary>Carries a position as seen from another part of the same figure.</summary>
public sealed class InverseTransformSyncRouter : TransformSyncRouter
{
    public string RelativeTransformName = "actor_hips_collider";

    Transform? _RelativeTransform;

    protected override BaseSync? GetSync()
    {
        var sync = base.GetSync();
        // With no sync to pair, the earlier transform stays; without a live parent it becomes
        // null.
        if (sync != null) _RelativeTransform = sync.Transform.Parent.Live()?.FindDeep(RelativeTransformName);
        return sync;
    }

    protected override Vector3 ToChannels(Vector3 position) => IsSet ? _RelativeTransform!.PointToLocal(position) : Vector3.Zero;
    protected override Vector3 FromChannels(Vector3 position) => IsSet ? _RelativeTransform!.PointToWorld(position) : Vector3.Zero;

    bool IsSet
    {
        get
        {
            if (_RelativeTransform != null) return true;
            Log.Error("[Skein | StateSync] Relative Transform is not set in InverseTransformSyncRouter", this);
            return false;
        }
    }
}
