namespace Skein.StateSync.Syncs;

/// <summary>
/// Synchronises one part of a ragdoll. To save bytes, the stretch of its joint is sent in place of its position, and is mostly zero.
/// <see cref="RagdollSync"/> works out the position from it.
/// </summary>
public sealed class LimbSync : RigidbodySync
{
    /// <summary>Added to the stretch to keep it positive: a small positive channel takes one byte, a negative one five.</summary>
    const float Bias = 0.35f;

    /// <summary>The part on which this one hangs; null for the root, whose position is sent as it is.</summary>
    public Transform? Upper;

    /// <summary>The joint's anchor in this part's space and, unstretched, in the upper part's.</summary>
    public Vector3 Anchor, UpperAnchor;

    Vector3 position;
    Quaternion rotation = Quaternion.Identity;

    public override Vector3 CurrentPosition =>
        Upper != null ? Upper.PointToLocal(Transform.PointToWorld(Anchor)) - UpperAnchor + new Vector3(Bias) : base.CurrentPosition;

    /// <summary>On a client: whether a pose has been received, and the part is synced.</summary>
    internal bool HasPose => Syncing && _hasRecievedState;

    public override void SetPosition(Vector3 position, bool teleport) => this.position = position;
    public override void SetRotation(Quaternion rotation, bool teleport) => this.rotation = rotation;

    /// <summary>The world pose that is played back now, if the upper part has the given one.</summary>
    internal (Vector3 Position, Quaternion Rotation) PoseBelow(Vector3 upperPosition, Quaternion upperRotation)
    {
        if (Upper == null) return (position, rotation);
        var anchor = upperPosition + Vector3.Transform((UpperAnchor + position - new Vector3(Bias)) * Upper.WorldScale, upperRotation);
        return (anchor - Vector3.Transform(Anchor * Transform.WorldScale, rotation), rotation);
    }
}
