/*
 * Expresses a position relative to a named transform of the figure. GetSync looks that transform
 * up, CalculatePositionMappings converts world to local before the base maps it, and
 * GetRecontructedPosition turns the base's result back to world.
 */
using Skein.StateSync.Syncs;

namespace Skein.StateSync.Routers;

/// <summary>Synchronises a position in the space of another part of the same figure.</summary>
public class InverseTransformSyncRouter : TransformSyncRouter
{
    public string RelativeTransformName = "actor_hips_collider";

    Transform? _RelativeTransform;

    protected override BaseSync? GetSync()
    {
        var sync = base.GetSync();
        if (sync == null) return null;
        // The search starts at the parent of the synced object. Without a parent or a match the
        // sync is still returned, but each later conversion logs an error.
        var parent = sync.Transform.Parent;
        _RelativeTransform = parent.Live()?.FindDeep(RelativeTransformName);
        Log.Info($"t: {sync} p: {parent}, rt: {_RelativeTransform}");
        return sync;
    }

    protected override void CalculatePositionMappings(Vector3 position)
    {
        if (IsSet) base.CalculatePositionMappings(_RelativeTransform!.PointToLocal(position));
    }

    /// <summary>
    /// Without the transform this gives the world's origin, not the last position.
    /// </summary>
    protected override Vector3 GetRecontructedPosition() =>
        IsSet ? _RelativeTransform!.PointToWorld(base.GetRecontructedPosition()) : Vector3.Zero;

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
