using KZ.Utils;
using Voriz;
using Wire;

/// <summary>A prop on a configurable joint that points its up axis at the nearest living bruiser's head. The server turns it.</summary>
[Needs(typeof(Body))]
public sealed class SecurityCamera : Component
{
    /// <summary>What it watches in place of the bruisers.</summary>
    public Transform? targetTransform;

    /// <summary>The point that it faces.</summary>
    public Vector3 targetPosition;

    /// <summary>Carried along; with nobody to watch it stays as it is.</summary>
    public Vector3 _restTarget;

    Body? thisRigidbody;
    ConfigurableJoint? thisJoint;

    /// <summary>With nobody alive, the last point.</summary>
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
