using Skein.Pooling;
using Wire;

/// <summary>A pooled boulder of the landslide. Each time it is thrown it is larger, up to a quarter of its built size.</summary>
public sealed class BoulderTracker : PooledSyncItem
{
    const int SetSizeCall = 0x206D0F2A;
    const float Growth = 0.05f, Smallest = 0.1f, Largest = 0.25f, MassAtFullSize = 750;

    /// <summary>The boulder returns to its pool at or below this height, and at or behind this z.</summary>
    public float despawnHeight, despawnDistance;

    public float scale = Smallest;

    Body thisRigidbody = null!;

    static BoulderTracker()
    {
        RegisterRpcDelegate<BoulderTracker>(SetSizeCall,
            static (boulder, reader) => boulder.Rpc_SetBoulderSize(reader.ReadSingle(), reader.ReadVector3()));
    }

    public override void OnSpawn()
    {
        base.OnSpawn();
        thisRigidbody.Kinematic = false;
        thisRigidbody.Velocity = thisRigidbody.Spin = Vector3.Zero;
    }

    /// <summary>On the server: resizes the boulder to a little more than the given size, tells the clients, and throws it.</summary>
    public void SetBoulderSize(float size)
    {
        if (!NetworkServer.active)
        {
            Log.Warning($"[Server] function '{nameof(BoulderTracker)}.{nameof(SetBoulderSize)}' called on client");
            return;
        }
        var dice = Dice.Shared;
        size = Math.Clamp(size + Growth, Smallest, Largest);
        Resize(size, new Vector3(size * dice.Range(0.5f, 1)));

        var call = StartRpc(SetSizeCall);
        call.Write(scale);
        call.Write(Transform.LocalScale);
        SendRPCInternal(call, Transport.ReliableChannel, nameof(Rpc_SetBoulderSize));

        thisRigidbody.Velocity = dice.InSphere() + Vector3.UnitX * dice.RangeIncluded(-8, 3);
        thisRigidbody.Spin = dice.InSphere() * 10;
    }

    /// <summary>On the server: returns the boulder to its pool.</summary>
    public void RepoolNow()
    {
        if (!NetworkServer.active) return;
        thisRigidbody.Kinematic = true;
        Repool();
    }

    protected override void OnAttached()
    {
        base.OnAttached();
        thisRigidbody = Get<Body>()!;
        thisRigidbody.ConstantTorque = new Vector3(-500, 0, 0);
        thisRigidbody.Kinematic = true;
    }

    protected override void OnFrame()
    {
        if (Active && (Transform.Position.Y <= despawnHeight || Transform.Position.Z <= despawnDistance)) RepoolNow();
    }

    void Rpc_SetBoulderSize(float size, Vector3 localScale)
    {
        if (float.IsFinite(size) && Maths.IsFinite(localScale) && localScale is { X: > 0, Y: > 0, Z: > 0 }) Resize(size, localScale);
    }

    void Resize(float size, Vector3 localScale)
    {
        scale = size;
        Transform.LocalScale = localScale;
        thisRigidbody.Mass = localScale.Z * MassAtFullSize;
    }
}
