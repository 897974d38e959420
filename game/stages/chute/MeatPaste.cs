using Audio;
using KZ;
using Skein.Pooling;
using Wire;

/// <summary>A pooled clump of several bodies. It always leaves its pool in its original shape.</summary>
public sealed class MeatPaste : PooledSyncItem
{
    /// <summary>Always empty: the <see cref="GrabEvent"/> of a piece lists the joints that hold it.</summary>
    public readonly List<Joint> _joints = [];

    MeatPasteCached[] cachedRigidbodies = [];

    readonly record struct MeatPasteCached(
        Body rb, PhysicAudioEmitter? audioEmitter, Vector3 rbStartPos, Quaternion rbStartRotation, GrabEvent? grabEvents);

    public override void OnSpawn()
    {
        base.OnSpawn();
        foreach (var piece in cachedRigidbodies)
        {
            piece.audioEmitter.Live()?.OnReset();
            PutBack(piece, kinematic: false);
        }
    }

    /// <summary>On the server: releases the clump from every hand, and returns it to its pool.</summary>
    public void RepoolNow()
    {
        // Several pieces enter the despawn volume, but only the first call counts.
        if (!NetworkServer.active || !Active) return;

        Grips.Release(GameObject);
        foreach (var piece in cachedRigidbodies)
        {
            piece.grabEvents.Live()?.ConnectedJoints.ForEach(static joint => joint.Destroy());
            PutBack(piece, kinematic: true);
        }
        Repool();
    }

    protected override void OnAttached()
    {
        base.OnAttached();
        cachedRigidbodies =
        [
            .. GetAllInChildren<Body>(inactive: true).Select(static body => new MeatPasteCached(
                body, body.Get<PhysicAudioEmitter>(), body.Transform.LocalPosition, body.Transform.LocalRotation, body.Get<GrabEvent>())),
        ];
    }

    static void PutBack(MeatPasteCached piece, bool kinematic)
    {
        (piece.rb.Transform.LocalPosition, piece.rb.Transform.LocalRotation) = (piece.rbStartPos, piece.rbStartRotation);
        piece.rb.Kinematic = kinematic;
        piece.rb.Velocity = piece.rb.Spin = Vector3.Zero;
    }
}
