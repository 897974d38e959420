using State = TentacleControllerState;

// What moves a segment in each physics step.
partial class TentacleSegment
{
    /// <summary>The middle of the stage, where a low segment is turned; and how near counts as at the flail point.</summary>
    const float CentreHeight = 2, CentreReach = 4, Arrived = 0.5f;

    /// <summary>The way of the wiggle, its goal, and the seconds until another is drawn.</summary>
    public Vector3 direction, newDirection;
    public float wiggleTimer;

    /// <summary>The force that it has worked up to since the last change of state, how fast that grows, and how long it takes.</summary>
    public float currentForce, currentVelocity, smoothTime = 3;

    /// <summary>The middle of its collider, in its own space.</summary>
    public Vector3 boundsOffset;

    /// <param name="rootMovement">How far the chain travels in this step.</param>
    public void FixedUpdateImpl(Vector3 rootMovement)
    {
        if (thisRigidbody.Live() is not { } body || controller == null) return;
        var place = body.Position;
        if (body.Velocity.Length() > controller.maxVelocity) body.Velocity = Maths.Direction(body.Velocity) * controller.maxVelocity;
        if (body.Spin.Length() > controller.maxAngularVelocity) body.Spin = Maths.Direction(body.Spin) * controller.maxAngularVelocity;
        if (hasGrip && (place.Y <= controller.releaseHeight || place.Y >= controller.throwHeight)) ReleaseGrip();
        if (place.Y <= CentreHeight && Math.Max(MathF.Abs(place.X), MathF.Abs(place.Z)) <= CentreReach && controller.searchArea != null)
            body.PushAt(Vector3.UnitY, controller.searchArea.Position - place + Transform.Up * upForce);
        Wiggle();
        if (state != lastState) (lastState, currentForce) = (state, 0);
        Travel(body, rootMovement);
        if (place.Y >= rootTargetPos.Y) Behave(body, controller, place);
        if (Vector3.Distance(place, controller.flailTarget) < Arrived) controller.FindNewFlailTarget();
        if (controller.InDebug && controller.DebugForces) DrawVelocity(body);
    }

    /// <summary>Bends it one way, for one step.</summary>
    public void Shrug(Vector3 way)
    {
        if (thisRigidbody != null && controller != null) Couple(thisRigidbody, Transform.Up, way * WorkUpTo(controller.shrugForce));
    }

    /// <summary>Two opposite forces at the two ends of an axis. As two pushes, the wiggle's would wipe out the velocity.</summary>
    static void Couple(Body body, Vector3 axis, Vector3 force) => body.Twist(2 * Vector3.Cross(axis, force));

    static void DrawVelocity(Body body)
    {
        DebugDraw.Ray(body.Position, body.Velocity * 10, new(1, 0, 0), Clock.Step);
        DebugDraw.WireSphere(body.Position + body.Velocity * 10, 0.2f, new(0, 1, 0), Clock.Step);
    }

    // With more than two seconds to go this overshoots ever further, which is the tentacle's shiver.
    void Wiggle()
    {
        wiggleTimer = Math.Max(wiggleTimer - Clock.Step, 0);
        if (wiggleTimer == 0) (newDirection, wiggleTimer) = (Dice.Shared.InSphere(), Dice.Shared.Range(0, 4));
        direction += (newDirection - direction) * wiggleTimer;
    }

    // All jump by the same way, so no joint feels it; in a retreat the root alone goes, and pulls the others along.
    void Travel(Body body, Vector3 way)
    {
        if (way == Vector3.Zero) return;
        if (state != State.Retreting) body.Position += way;
        else if (rootSegment) body.MoveTo(body.Position + way);
    }

    void Behave(Body body, TentacleController mind, Vector3 place)
    {
        switch (state)
        {
            case State.Idle:
                Couple(body, Transform.Up, direction * WorkUpTo(mind.idleForce));
                break;
            case State.AttackingTarget when mind.targetedTarget != null:
                PushTowards(body, mind.targetedTarget.Position - place, mind.attackForce, new(1, 0, 0));
                break;
            case State.AttackingTarget or State.AttackingEnviroment:
                PushTowards(body, mind.enviromentTarget - place, mind.attackForce, new(0, 1, 0));
                break;
            case State.Flailing:
                PushTowards(body, mind.flailTarget - place, mind.attackForce, new(0, 1, 0));
                break;
            case State.Retreting:
                var pull = (mind.targetedTarget != null ? mind.targetedTarget.Position - body.Position : default) * WorkUpTo(mind.retreteForce);
                Couple(body, Transform.Forward, pull);
                body.Push(pull + Vector3.UnitY * (mind.attackForce - currentForce));
                break;
        }
    }

    /// <summary>It rears up at first, and leans over as its force grows.</summary>
    void PushTowards(Body body, Vector3 way, float force, Colour line)
    {
        var pull = way * WorkUpTo(force);
        body.Push(pull + Vector3.UnitY * (force - currentForce));
        Couple(body, Transform.Forward, pull * 0.5f);
        if (showDebugLines) DebugDraw.Ray(body.Position, way, line, Clock.Step);
    }

    float WorkUpTo(float force) => currentForce = Maths.SmoothDamp(currentForce, force, ref currentVelocity, smoothTime, Clock.Step);
}
