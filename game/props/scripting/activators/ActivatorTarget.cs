using Skein.StateSync;

namespace KZ.MapFeatures;

/// <summary>An object that an <see cref="Activator"/> moves between its start pose and a target pose.</summary>
public sealed class ActivatorTarget
{
    [Flags]
    public enum AnimationType { Position = 1, Rotation = 2, Both = Position | Rotation }

    public enum AnimationStatus { Deactivated = 1, Activating, Activated, Deactivating }

    const float PositionTolerance = 0.1f, RotationTolerance = 0.2f;

    public GameObject? ActivateTarget;
    public AnimationType animType = AnimationType.Position;

    /// <summary>The activated pose in world space, with the rotation as Euler angles.</summary>
    public Vector3 TargetPosition, TargetRotation;

    /// <summary>
    /// Speed in metres a second. The movement has no easing: at more than 0.2 m a frame it may overshoot its goal for ever.
    /// </summary>
    public float ActivationPosSpeed;

    /// <summary>Speed in degrees a second.</summary>
    public float ActivationRotationSpeed;

    Vector3 _cachedStartPosition, _cachedStartRotation;

    public Body? TargetRB { get; private set; }
    public AnimationStatus status { get; private set; } = AnimationStatus.Deactivated;

    float Elapsed => TargetRB != null ? Clock.Step : Clock.Delta;

    /// <summary>Whether the object is moving.</summary>
    public bool IsActive() => status is AnimationStatus.Activating or AnimationStatus.Deactivating;

    public bool AnimatingRotation() => (animType & AnimationType.Rotation) != 0;
    public bool AnimatingPosition() => (animType & AnimationType.Position) != 0;

    /// <summary>Stores the current pose as the one to return to.</summary>
    public void Setup()
    {
        if (ActivateTarget == null) return;
        TargetRB = ActivateTarget.Get<Body>();
        (_cachedStartPosition, _cachedStartRotation) = (ActivateTarget.Transform.Position, ActivateTarget.Transform.EulerAngles);
    }

    /// <summary>Reverses the direction of the movement.</summary>
    public void Activate() =>
        status = status is AnimationStatus.Activating or AnimationStatus.Activated ? AnimationStatus.Deactivating : AnimationStatus.Activating;

    public void Deactivate() => status = AnimationStatus.Deactivating;

    /// <summary>Advances the movement by one frame, or by one physics step for a body.</summary>
    public void Update()
    {
        if (!IsActive() || ActivateTarget == null || ActivateTarget.FollowsServer()) return;
        var outwards = status == AnimationStatus.Activating;
        var turned = !AnimatingRotation() || Turn(ActivateTarget.Transform, Maths.FromEuler(outwards ? TargetRotation : _cachedStartRotation));
        var moved = !AnimatingPosition() || Move(ActivateTarget.Transform, outwards ? TargetPosition : _cachedStartPosition);
        if (turned && moved) status = outwards ? AnimationStatus.Activated : AnimationStatus.Deactivated;
    }

    bool Turn(Transform thing, Quaternion goal)
    {
        var next = Maths.TurnTowards(thing.Rotation, goal, Elapsed * ActivationRotationSpeed);
        if (TargetRB != null) TargetRB.TurnTo(next);
        else thing.Rotation = next;
        return Maths.Angle(goal, thing.Rotation) < RotationTolerance;
    }

    bool Move(Transform thing, Vector3 goal)
    {
        var next = thing.Position + Maths.Direction(goal - thing.Position) * (Elapsed * ActivationPosSpeed);
        if (TargetRB != null) TargetRB.MoveTo(next);
        else thing.Position = next;
        return Vector3.Distance(thing.Position, goal) < PositionTolerance;
    }
}
