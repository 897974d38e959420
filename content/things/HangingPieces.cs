using KZ.Networking.Router;
using KZ.Networking.Sync;
using KZ.Networking.Utils;
using Skein.StateSync;
using Skein.StateSync.Routers;
using Skein.StateSync.Syncs;
using Skein.StateSync.Triggers;

namespace KZ.Content;

/// <summary>Pieces that hang on joints which give way. They hold until the round starts, and only the server breaks them.</summary>
/// <remarks>For an object that has its shape and its body. It gets a record and a router if it has none; call Sounding afterwards.</remarks>
public static class HangingPieces
{
    /// <summary>Nails a piece to a body, or to the world. It may have several nails.</summary>
    /// <param name="strength">Newtons, or one of <see cref="Strength"/>.</param>
    /// <param name="at">Where the nail sits, in the piece's space.</param>
    public static GameObject Nailed(this GameObject piece, float strength, Body? from = null, Vector3 at = default)
    {
        piece.Add<FixedJoint>(nail => (nail.Connected, nail.Anchor) = (from, at)).GivingWay(strength);
        return piece;
    }

    /// <summary>Lets any joint of a piece give way: a hinge, a slider, a ball joint.</summary>
    public static T GivingWay<T>(this T joint, float strength) where T : Joint
    {
        var piece = joint.GameObject;
        joint.BreakForce = strength;
        // What is welded lies still, and costs no traffic until it is loose. Everything else is synced from the start.
        if (joint is FixedJoint) piece.Add<JointBreakSyncTrigger>(trigger => trigger.Joint = joint);
        else piece.Add<KZJointBreakPreventer>(preventer => preventer.joints = [joint]);
        if (piece.Get<RigidbodySync>() == null) piece.Add<MultiTriggerRigidbodySync>();
        Furnish<MultiTriggerRigidbodySyncRouter>(piece);
        return joint;
    }

    /// <summary>Plants a post that bends about its foot a few times before it comes off.</summary>
    /// <param name="strength">Newtons, and as many newton metres against being turned.</param>
    /// <param name="foot">In the post's space.</param>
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
        // Bent, it stays synced: how else would a client know where it has come to rest.
        post.Add<DeltaSyncTrigger>(static moved => (moved.PositionThreshold, moved.RotationThreshold) = (0.02f, 1));
        post.Add<KZJointBreakPreventer>();
        Furnish<RigidbodySyncRouter>(post);
        return post;
    }

    /// <summary>Breaks a joint in the next step, with its sound and everything that waits for the break. For the server.</summary>
    public static void Snap(this Joint joint) => JointLimits.Release(joint, 0, 0);

    static void Furnish<TRouter>(GameObject piece) where TRouter : RigidbodySyncRouter, new()
    {
        if (piece.Get<InteractableObject>() == null)
            piece.Add<InteractableObject>(static record => record.interactableObjectData.targetForActors = false);
        if (piece.Get<RigidbodySyncRouter>() == null) piece.Add<TRouter>();
        if (piece.Get<JointSnap>() == null) piece.Add<JointSnap>();
    }
}
