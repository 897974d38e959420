using KZ;
using Skein.Pooling;
using Wire;

/// <summary>A pooled box, which is kinematic while it is in its pool.</summary>
public sealed class IncineratorBox : PooledSyncItem
{
    Body _CachedRigidbody = null!;

    public override void OnSpawn()
    {
        base.OnSpawn();
        _CachedRigidbody.Kinematic = false;
        _CachedRigidbody.Velocity = _CachedRigidbody.Spin = Vector3.Zero;
    }

    /// <summary>On the server: releases the box from every hand, and returns it to its pool.</summary>
    public void RepoolNow()
    {
        if (!NetworkServer.active || !Active) return;

        Grips.Release(GameObject);
        _CachedRigidbody.Kinematic = true;
        Repool();
    }

    protected override void OnAttached()
    {
        base.OnAttached();
        _CachedRigidbody = Get<Body>()!;
    }
}
