using Voriz;

// The seat and its driver, which only the host handles.
public sealed partial class CraneController
{
    /// <summary>Movement of the seat, whether or not somebody sits in it.</summary>
    public enum State { idle, movingToActive, active, movingToIdle }

    const float HipStrength = 25_000, SettlingIn = 1, MostSlack = 0.5f, NodeTolerance = 0.05f;

    /// <summary>Threshold for the driver's animation: the squared speed of the arm, and the spin of the deck.</summary>
    const float AnimationThreshold = 0.1f;

    const float HandLift = 4;

    /// <summary>Bodies to which the driver's hips and hands are jointed.</summary>
    public Body? seat, leftStick, rightStick;

    /// <summary>Smoothed pose that the seat follows, and the poses that it moves between.</summary>
    public Transform? seatProxy, seatNode_idle, seatNode_moving, seatNode_active;

    public float seatTranslateDamping = 1, seatRotateDamping = 1;

    /// <summary>Seated pose: each body part of the driver moves to the object with the same name.</summary>
    public Transform?[]? actorProxyParts;

    /// <summary>Seconds from a driver's exit until the seat accepts another one.</summary>
    public float resetDelay;

    ConfigurableJoint? hipJoint, leftHandJoint, rightHandJoint;

    /// <summary>Whether the seat is taken, or still closed after the last driver.</summary>
    public bool hasUser { get; private set; }

    /// <summary>Whether the driver has settled in, and can be torn out.</summary>
    public bool seatActive { get; private set; }

    public State state { get; private set; }

    /// <summary>The driver, or null.</summary>
    public Actor? actor { get; private set; }

    /// <summary>Joins a body part rigidly to a body in their current poses. Null when either is missing.</summary>
    public static ConfigurableJoint? Fija(Body? donde, BodyPart? parte) => donde == null || parte?.PartRigidbody == null ? null
        : donde.GameObject.Add<ConfigurableJoint>(joint =>
        {
            (joint.Connected, joint.Anchor) = (parte.PartRigidbody, donde.Transform.PointToLocal(parte.Position));
            joint.MoveX = joint.MoveY = joint.MoveZ = joint.TurnX = joint.TurnY = joint.TurnZ = JointMotion.Locked;
        });

    /// <summary>Seats the bruiser that a collider belongs to, if the bruiser is conscious and the seat free.</summary>
    public void AttachToSeat(Collider? other)
    {
        if (hasUser || other == null || other.Body == null) return;
        actor = other.Transform.Root.Get<Actor>().Live() is { IsLimp: false } bruiser && bruiser.bodyHandeler != null ? bruiser : null;
        if (actor == null) return;

        QuitarJuntas();
        hasUser = true;
        var body = actor.bodyHandeler;
        Pose(body);
        if (seat != null)
        {
            leftStick.Live()?.Rotation = seat.Rotation;
            rightStick.Live()?.Rotation = seat.Rotation;
        }
        if (machineDeck != null) actor.controlHandeler.direction = Maths.ToEuler(machineDeck.Rotation);
        hipJoint = Fija(seat, body.Hips);
        leftHandJoint = Fija(leftStick, body.LeftHand);
        rightHandJoint = Fija(rightStick, body.RightHand);
        Later(MakeWeak, SettlingIn);
        state = State.movingToActive;
        actor.controlHandeler.SetDriveTarget(this);
    }

    /// <summary>Removes the driver from the seat.</summary>
    public void RemoveFromSeat()
    {
        actor.Live()?.controlHandeler.driving = false;
        ReleaseDriveTarget();
    }

    /// <summary>Called when the driver wants to leave.</summary>
    public void ReleaseDriveTarget()
    {
        QuitarJuntas();
        Later(ResetSeat, resetDelay);
        state = State.movingToIdle;
        actor = null;
    }

    public void ResetSeat() => hasUser = seatActive = false;

    public void MakeWeak()
    {
        if (hipJoint != null) (hipJoint.BreakForce, seatActive) = (HipStrength, true);
    }

    public void QuitarJuntas()
    {
        hipJoint.Live()?.Destroy();
        leftHandJoint.Live()?.Destroy();
        rightHandJoint.Live()?.Destroy();
    }

    public void UpdateSeatPosition()
    {
        if (seatProxy == null) return;
        if (state is State.idle or State.active)
        {
            Acercar(state == State.idle ? seatNode_idle : seatNode_active);
            return;
        }
        if (seatNode_moving.Live() is not { } node) return;
        if (state == State.movingToActive) Acercar(node);
        else seatProxy.SetPose(Maths.Slerp(seatProxy.Position, node.Position, SeatShare), TurnedTowards(seatProxy, node));
        if (Vector3.Distance(seatProxy.Position, node.Position) < NodeTolerance)
            state = state == State.movingToActive ? State.active : State.idle;
    }

    /// <summary>Moves the seat's smoothed pose towards a node, by one frame.</summary>
    public void Acercar(Transform? nodo)
    {
        if (nodo != null && seatProxy != null)
            seatProxy.SetPose(Vector3.Lerp(seatProxy.Position, nodo.Position, SeatShare), TurnedTowards(seatProxy, nodo));
    }

    float SeatShare => Math.Clamp(Clock.Delta * seatTranslateDamping, 0, 1);

    Quaternion TurnedTowards(Transform proxy, Transform node) => Quaternion.Normalize(
        Quaternion.Slerp(proxy.Rotation, Maths.LookRotation(node.Forward, Vector3.UnitY),
            Math.Clamp(seatRotateDamping * Clock.Delta, 0, 1)));

    void Pose(BodyHandeler body)
    {
        var parts = body.GetAllTransforms();
        foreach (var proxy in actorProxyParts ?? [])
            foreach (var part in parts)
                if (proxy != null && part != null && part.Name == proxy.Name) part.SetPose(proxy.Position, proxy.Rotation);
        foreach (var part in body.GetAllRigidbodies())
            if (part != null) part.Velocity = part.Spin = Vector3.Zero;
    }

    void CarrySeat(Body deck)
    {
        if (seatProxy == null || seat == null) return;
        Seguir(seatProxy, seat);
        if (actor == null)
        {
            // A driver who was destroyed in the seat has left it too.
            if (state is State.movingToActive or State.active) ReleaseDriveTarget();
            return;
        }
        var body = actor.bodyHandeler;
        if (hasUser && seatActive && Vector3.Distance(seat.Position, body.Hips.Position) > MostSlack)
        {
            RemoveFromSeat();
            return;
        }
        if (craneArm == null) return;

        var (ahead, right) = (deck.Transform.Forward, deck.Transform.Right);
        Work(body.RightHand, ahead * Vector3.Dot(craneArm.Velocity, ahead));
        Work(body.LeftHand, Vector3.Transform(right * Vector3.Dot(craneArm.Velocity, right), Maths.FromEuler(0, -90, 0)));
        actor.controlHandeler.drivingLookDirection =
            2 * deck.Spin.Y switch { > AnimationThreshold => right, < -AnimationThreshold => -right, _ => ahead };

        static void Work(BodyPart hand, Vector3 way) => hand.PartRigidbody.Live()?
            .Push(way.LengthSquared() > AnimationThreshold ? way * way.Length() : Vector3.UnitY * HandLift, PushKind.Velocity);
    }
}
