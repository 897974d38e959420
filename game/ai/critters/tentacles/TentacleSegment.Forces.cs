using State = TentacleControllerState;

// The forces on a segment in each physics step.
partial class TentacleSegment
{
    /// <summary>
    /// The box in the middle of the stage in which a segment is turned away, and the distance at which it has reached the flail point.
    /// </summary>
    const float CentreHeight = 2, CentreReach = 4, Arrived = 0.5f;

    /// <summary>The current direction of the wiggle, the next one, and the seconds until that changes.</summary>
    public Vector3 direction, newDirection;
    public float wiggleTimer;

    /// <summary>The force that has built up since the last change of state, and the velocity and duration of its smoothing.</summary>
    public float currentForce, currentVelocity, smoothTime = 3;

    /// <summary>The centre of the collider, in local space.</summary>
    public Vector3 boundsOffset;

    /// <param name="rootMovement">The offset by which the tentacle moves in this step.</param>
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
        if (place.Y >= rootTargetPos.Y) ApplyStateForces(body, controller, place);
        if (Vector3.Distance(place, controller.flailTarget) < Arrived) controller.FindNewFlailTarget();
        if (controller.InDebug && controller.DebugForces) DrawVelocity(body);
    }

    /// <summary>Bends the segment in a direction, for one step.</summary>
    public void Shrug(Vector3 towards)
    {
        if (thisRigidbody != null && controller != null) Couple(thisRigidbody, Transform.Up, towards * BuildUpForce(controller.shrugForce));
    }

    /// <summary>
    /// Turns a body like two opposite forces at the ends of an axis. Real forces of that size would round its velocity away.
    /// </summary>
    static void Couple(Body body, Vector3 axis, Vector3 force) => body.Twist(2 * Vector3.Cross(axis, force));

    static void DrawVelocity(Body body)
    {
        DebugDraw.Ray(body.Position, body.Velocity * 10, new(1, 0, 0), Clock.Step);
        DebugDraw.WireSphere(body.Position + body.Velocity * 10, 0.2f, new(0, 1, 0), Clock.Step);
    }

    // While more than two seconds are left, this overshoots further in each step, which makes the tentacle shiver.
    void Wiggle()
    {
        wiggleTimer = Math.Max(wiggleTimer - Clock.Step, 0);
        if (wiggleTimer == 0) (newDirection, wiggleTimer) = (Dice.Shared.InSphere(), Dice.Shared.Range(0, 4));
        direction += (newDirection - direction) * wiggleTimer;
    }

    // All segments move by the same offset, so no joint feels it. In a retreat only the root moves, and pulls the others along.
    void Travel(Body body, Vector3 offset)
    {
        if (offset == Vector3.Zero) return;
        if (state != State.Retreting) body.Position += offset;
        else if (rootSegment) body.MoveTo(body.Position + offset);
    }

    void ApplyStateForces(Body body, TentacleController mind, Vector3 place)
    {
        switch (state)
        {
            case State.Idle:
                Couple(body, Transform.Up, direction * BuildUpForce(mind.idleForce));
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
                var offset = mind.targetedTarget != null ? mind.targetedTarget.Position - body.Position : default;
                var pull = offset * BuildUpForce(mind.retreteForce);
                Couple(body, Transform.Forward, pull);
                body.Push(pull + Vector3.UnitY * (mind.attackForce - currentForce));
                break;
        }
    }

    /// <summary>Pushes the segment towards its target. It rears up first, and leans over as its force builds up.</summary>
    void PushTowards(Body body, Vector3 offset, float force, Colour line)
    {
        var pull = offset * BuildUpForce(force);
        body.Push(pull + Vector3.UnitY * (force - currentForce));
        Couple(body, Transform.Forward, pull * 0.5f);
        if (showDebugLines) DebugDraw.Ray(body.Position, offset, line, Clock.Step);
    }

    float BuildUpForce(float force) => currentForce = Maths.SmoothDamp(currentForce, force, ref currentVelocity, smoothTime, Clock.Step);
}
