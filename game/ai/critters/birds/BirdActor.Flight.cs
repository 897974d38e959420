using KZ.Utils;

namespace KZ.Game.Critters;

// The movement of the gull. All forces here are changes of velocity in a step.
partial class BirdActor
{
    const float Stability = 0.1f, FastAlignment = 10, FlapTwist = 100, FlickTwist = 600;

    /// <summary>
    /// The forces for calm flight, for attacking a bruiser, for attacking or carrying a toy, for carrying a bruiser, and for lifting any
    /// load.
    /// </summary>
    public float movementForce, actorAttackForce, envAttackForce, ActorCarryForce, upForce;

    /// <summary>The speeds, squared, up to which an attack accelerates.</summary>
    public float maxActorAttackVelocity, maxEnvAttackVelocity;

    /// <summary>The distance within which the gull flies straight at its target.</summary>
    public float directFlightDistance;

    /// <summary>The distance in a step below which a gull with a load counts as stuck, and pulls harder.</summary>
    public float distanceForceIncreaseThreshold = 0.01f;

    public float flapTimer;
    public bool flap;

    public void MoveTowardPosition(Vector3 target, float force)
    {
        if (body == null) return;
        body.Push((body.Towards(target) * 0.5f + Dice.Shared.Direction() * 0.25f) * force, PushKind.Velocity);
        Fly();
    }

    /// <summary>Runs a step of the wings, which change direction every sixth step.</summary>
    public void FlapWings()
    {
        if ((flapTimer += 0.1f) > 0.5f)
        {
            (flapTimer, flap) = (0, !flap);
            if (flap && birdFlappingAudioData != null) Play(birdFlappingAudioData.GetClip());
        }
        if (leftWing == null || rightWing == null) return;
        var twist = Vector3.UnitZ * (flap ? FlapTwist : -FlapTwist);
        leftWing.TwistLocal(-twist, PushKind.Velocity);
        rightWing.TwistLocal(twist, PushKind.Velocity);
    }

    /// <inheritdoc cref="Aligning.Align"/>
    public static void AlignToVector(Body? part, Vector3 axis, Vector3 target, float stability, float speed)
    {
        if (part != null) part.Align(axis, target, stability, speed);
    }

    public void AlignBodyToUpVector(Vector3 axis, Vector3 target, float stability, float speed) =>
        AlignToVector(body, axis, target, stability, speed);

    public void AlignBodyUpVector(Vector3 target, float stability, float speed)
    {
        if (body != null) AlignToVector(body, body.Transform.Up, target, stability, speed);
    }

    public void AlignBodyForwardVector(Vector3 target, float stability, float speed)
    {
        if (body != null) AlignToVector(body, body.Transform.Forward, target, stability, speed);
    }

    /// <summary>Folds the wing by a positive torque.</summary>
    public void LeftWingAddTorque(float torque) => TwistWing(leftWing, torque);

    public void RightWingAddTorque(float torque) => TwistWing(rightWing, -torque);

    public void PeckAction()
    {
        if (body == null) return;
        (body.Velocity, body.Spin) = (new Vector3(0, -2, 0) - body.Transform.Forward * 1.5f, new Vector3(100, 0, 0));
        if (tail != null) tail.Velocity = -body.Velocity;
        FoldWings(FlickTwist);
    }

    public void HopAction()
    {
        if (body == null) return;
        body.Hop(tail);
        FoldWings(FlickTwist);
        Tweet(TweetType.Idle, skipWait: true);
    }

    /// <summary>Switches the gravity of all parts but the beak.</summary>
    public void ChangePartGravity(bool on)
    {
        if (body != null && leftWing != null && rightWing != null && tail != null)
            body.UsesGravity = leftWing.UsesGravity = rightWing.UsesGravity = tail.UsesGravity = on;
    }

    /// <summary>Flaps the wings, and turns the beak in the flying direction and the back up.</summary>
    internal void Fly()
    {
        FlapWings();
        if (body != null) AlignBodyForwardVector(body.Velocity, Stability, FastAlignment);
        AlignBodyUpVector(Vector3.UnitY, Stability, FastAlignment);
    }

    internal void FoldWings(float torque = FlapTwist)
    {
        LeftWingAddTorque(torque);
        RightWingAddTorque(torque);
    }

    internal void SitUp() => AlignBodyUpVector(Vector3.UnitY, Stability, 2);

    void TwistWing(Body? wing, float torque)
    {
        if (body != null && wing != null) wing.Twist(body.Transform.Forward * torque, PushKind.Velocity);
    }
}
