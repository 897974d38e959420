using Voriz;

/// <summary>A trigger that drags bruisers towards a velocity, and shoves other bodies along.</summary>
public sealed class ConstantActorForce : Component
{
    const float SlowSquared = 5;

    /// <summary>Acceleration of bruisers along each axis; direction and strength of the push on other bodies.</summary>
    public Vector3 ForcePerSecond;

    /// <summary>Target velocity of bruisers.</summary>
    public Vector3 ForceTarget;

    public bool OnlyActors, AddSpin;

    /// <summary>Moves a value towards its target by one physics step.</summary>
    public static float FindChange(float current, float target, float changeAmount) =>
        Maths.MoveTowards(current, target, MathF.Abs(changeAmount) * Clock.Step);

    protected override void OnTriggerStay(Collider other)
    {
        if (other.Get<Body>().Live() is not { } body) return;
        if (other.GetInParents<Actor>() != null) Drag(body);
        else if (!OnlyActors) Shove(body);
    }

    void Drag(Body part)
    {
        var velocity = part.Velocity;
        for (var axis = 0; axis < 3; axis++) velocity[axis] = FindChange(velocity[axis], ForceTarget[axis], ForcePerSecond[axis]);
        part.Velocity = velocity;
        if (AddSpin) part.Twist((ForceTarget - velocity) * Clock.Step, PushKind.Impulse);
    }

    void Shove(Body body)
    {
        var slow = body.Velocity.LengthSquared() < SlowSquared;
        if (!slow || body.Velocity.Z >= -0.25f)
        {
            body.Push(ForcePerSecond * ((slow ? 5000 : 500) * Clock.Step));
            return;
        }
        // Bodies that creep towards -z are tossed up as well.
        var dice = Dice.Shared;
        body.Push(ForcePerSecond * (dice.Range(3000, 5000) * Clock.Step));
        body.Push(Vector3.UnitY * (80 * dice.Range(2500, 3000) * Clock.Step));
        if (AddSpin) body.Twist(360 * new Vector3(dice.Range(-2, 2), dice.Range(-2, 2), dice.Range(-2, 2)));
    }
}
