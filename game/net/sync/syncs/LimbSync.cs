namespace Skein.StateSync.Syncs;

/// <summary>
/// One part of a ragdoll. In place of its position travels how far its joint is pulled apart, which is mostly not at all;
/// <see cref="RagdollSync"/> puts the part where it belongs.
/// </summary>
public sealed class LimbSync : RigidbodySync
{
    /// <summary>Added to the stretch: a small positive channel takes one byte, a negative one five.</summary>
    const float Bias = 0.35f;

    /// <summary>The part that this one hangs on; null for the root part, whose position travels as it is.</summary>
    public Transform? Upper;

    /// <summary>The joint's anchor in this part's space and, unstretched, in the upper part's.</summary>
    public Vector3 Anchor, UpperAnchor;

    Vector3 position;
    Quaternion rotation = Quaternion.Identity;

    public override Vector3 CurrentPosition =>
        Upper != null ? Upper.PointToLocal(Transform.PointToWorld(Anchor)) - UpperAnchor + new Vector3(Bias) : base.CurrentPosition;

    /// <summary>On a client: whether there is a pose to show.</summary>
    internal bool HasPose => Syncing && _hasRecievedState;

    public override void SetPosition(Vector3 position, bool teleport) => this.position = position;
    public override void SetRotation(Quaternion rotation, bool teleport) => this.rotation = rotation;

    /// <summary>The pose that is played back, in the world, when the upper part has the given one.</summary>
    internal (Vector3 Position, Quaternion Rotation) PoseBelow(Vector3 upperPosition, Quaternion upperRotation)
    {
        if (Upper == null) return (position, rotation);
        var anchor = upperPosition + Vector3.Transform((UpperAnchor + position - new Vector3(Bias)) * Upper.WorldScale, upperRotation);
        return (anchor - Vector3.Transform(Anchor * Transform.WorldScale, rotation), rotation);
    }
}
