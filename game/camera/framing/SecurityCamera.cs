using KZ.Utils;
using Voriz;
using Wire;

/// <summary>A prop on a configurable joint that points its up axis at the head of the nearest living bruiser. Runs on the server.</summary>
[Needs(typeof(Body))]
public sealed class SecurityCamera : Component
{
    /// <summary>A target in place of the bruisers.</summary>
    public Transform? targetTransform;

    /// <summary>The point that the camera is turned to.</summary>
    public Vector3 targetPosition;

    /// <summary>Free for tools. Without a target the camera keeps its last point.</summary>
    public Vector3 _restTarget;

    Body? thisRigidbody;
    ConfigurableJoint? thisJoint;

    /// <summary>The head of the nearest living bruiser, or the last point when nobody lives.</summary>
    public Vector3 GetTargetPosition()
    {
        if (targetTransform != null) return targetTransform.Position;
        var (nearest, least) = (targetPosition, float.PositiveInfinity);
        foreach (var bruiser in Actor.CachedActors)
        {
            var head = bruiser.bodyHandeler.Head.Position;
            var distance = Vector3.DistanceSquared(head, Transform.Position);
            if (bruiser.actorState != Actor.ActorState.Dead && distance < least) (nearest, least) = (head, distance);
        }
        return nearest;
    }

    public void AlignToVector(Body? part, Vector3 alignmentVector, Vector3 targetVector, float stability, float speed) =>
        part.Live()?.Align(alignmentVector, targetVector, stability, speed);

    protected override void OnCreated()
    {
        if (!NetworkServer.active) Enabled = false;
    }

    protected override void OnStarted() => (thisRigidbody, thisJoint) = (Get<Body>(), Get<ConfigurableJoint>());

    protected override void OnStep()
    {
        if (!NetworkServer.active || thisJoint == null) return;
        targetPosition = GetTargetPosition();
        AlignToVector(thisRigidbody, Transform.Up, targetPosition - Transform.Position, stability: 0.1f, speed: 1);
    }
}
