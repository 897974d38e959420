using KZ.Networking.Router;
using KZ.Networking.Sync;
using KZ.Networking.Utils;
using Skein.StateSync;
using Skein.StateSync.Routers;
using Skein.StateSync.Syncs;
using Skein.StateSync.Triggers;

namespace KZ.Content;

/// <summary>Hangs pieces on joints that break under load. They hold until the round starts, and only the server breaks them.</summary>
/// <remarks>
/// The object needs its shape and its body, and gets an interaction record and a sync router if it has none. Call
/// <see cref="ImpactSounds.Sounding"/> after these.
/// </remarks>
public static class HangingPieces
{
    /// <summary>Nails a piece to a body, or to the world, by a fixed joint. It may have several nails.</summary>
    /// <param name="strength">The load in newtons at which the nail breaks, such as one of <see cref="BreakForce"/>.</param>
    /// <param name="at">The place of the nail, in the piece's space.</param>
    public static GameObject Nailed(this GameObject piece, float strength, Body? from = null, Vector3 at = default)
    {
        piece.Add<FixedJoint>(nail => (nail.Connected, nail.Anchor) = (from, at)).GivingWay(strength);
        return piece;
    }

    /// <summary>Lets any joint of a piece break under load: a hinge, a slider, a ball joint.</summary>
    public static T GivingWay<T>(this T joint, float strength) where T : Joint
    {
        var piece = joint.GameObject;
        joint.BreakForce = strength;
        // A nailed piece lies still, so it is not synced until it is loose. Pieces on other joints are synced from the start.
        if (joint is FixedJoint) piece.Add<JointBreakSyncTrigger>(trigger => trigger.Joint = joint);
        else piece.Add<KZJointBreakPreventer>(preventer => preventer.joints = [joint]);
        if (piece.Get<RigidbodySync>() == null) piece.Add<MultiTriggerRigidbodySync>();
        Furnish<MultiTriggerRigidbodySyncRouter>(piece);
        return joint;
    }

    /// <summary>Plants a post that bends about its foot a few times before it comes off.</summary>
    /// <param name="strength">The breaking load in newtons, and in newton metres for turning.</param>
    /// <param name="foot">The place of the foot, in the post's space.</param>
    public static GameObject Bending(this GameObject post, float strength, Vector3 foot, Body? from = null, int bends = 2)
    {
        var joint = post.Add<FixedJoint>(weld =>
        {
            weld.Connected = from;
            weld.Anchor = foot;
            weld.BreakForce = strength;
            weld.BreakTorque = strength;
        });
        post.Add<BendableBreakJoint>(bend => (bend.Joint, bend.BendsLeft) = (joint, bends));
        post.Add<BendableJointSyncTrigger>();
        // A bent post stays synced, or a client would not know where it has come to rest.
        post.Add<DeltaSyncTrigger>(static moved => (moved.PositionThreshold, moved.RotationThreshold) = (0.02f, 1));
        post.Add<KZJointBreakPreventer>();
        Furnish<RigidbodySyncRouter>(post);
        return post;
    }

    /// <summary>
    /// Breaks a joint in the next step, with its sound and everything that waits for the break. Only the server may call it.
    /// </summary>
    public static void Snap(this Joint joint) => JointLimits.Release(joint, 0, 0);

    static void Furnish<TRouter>(GameObject piece) where TRouter : RigidbodySyncRouter, new()
    {
        if (piece.Get<InteractableObject>() == null)
            piece.Add<InteractableObject>(static record => record.interactableObjectData.targetForActors = false);
        if (piece.Get<RigidbodySyncRouter>() == null) piece.Add<TRouter>();
        if (piece.Get<JointBreakSound>() == null) piece.Add<JointBreakSound>();
    }
}
