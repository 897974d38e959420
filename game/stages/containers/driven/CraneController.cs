using Audio;
using Voriz;
using Wire;

/// <summary>A crane that one bruiser at a time can drive. The host handles the driver and the aim; every machine poses the arm.</summary>
/// <remarks>The aim moves about the world's origin, so the deck's pivot belongs there, seen from above.</remarks>
[CallOrder(-10)]
public sealed partial class CraneController : NetworkBehaviour, IControlHandeler_DriveTarget
{
    /// <summary>Shortest reach, and the range that can be added to it, in metres.</summary>
    public const float CRANE_ARM_MIN = 10, MAX_DIST = 17;

    /// <summary>Change at full stick in a second: as a share of the reach, and in degrees.</summary>
    public const float ARM_SPEED = 0.25f, ROTATION_SPEED = 20;

    public const string CRANE_ARM_MOVE_ANIM = "CraneArmMove";

    const uint DampedBit = 1, DistanceBit = 2;
    const float DeadZone = 0.1f, FarthestAim = 28, AimCorrection = 8, AngleTolerance = 0.5f;

    /// <summary>
    /// When set, the base turns and the arm travels, as in a claw machine. Otherwise the deck turns and the jib follows the animator.
    /// </summary>
    public bool moveBackground;

    /// <summary>The rotating deck, to which the camera angles are attached too.</summary>
    public Body? machineDeck;

    /// <summary>Base and arm. The arm's speed moves the driver's hands in either arrangement.</summary>
    public Body? craneBase, craneArm;

    /// <summary>Parts of the cable that the stick swings, with <see cref="moveBackground"/>.</summary>
    public Body?[] craneCableParts = [];

    public float fakeSwingForce;

    /// <summary>Aim of the arm. Its height does not matter.</summary>
    public Transform? craneTarget;

    /// <summary>Rates at which deck and arm approach their aims: the share of the way in a second.</summary>
    public float machineDeckDamping = 1, armMovementDamping = 1;

    public GeneralAudioData? translateAudioData, rotateAudioData;

    /// <summary>Pieces that the animator poses.</summary>
    public Transform? MainJib, Linkage, CounterWeight, TieBack, HeadJib, pistonStart, pistonMiddle, pistonEnd;

    /// <summary>Bodies that follow those pieces. They must not be their children.</summary>
    public Body? MainJibRB, LinkageRB, CounterWeightRB, TieBackRB, HeadJibRB, pistonStartRB, pistonMiddleRB, pistonEndRB;

    PooledAudioSource? translateAudioSource, rotateAudioSource;
    CraneAnimator? animator;
    Transform? heardAt;
    float dampedReach, reach;
    Vector3 craneCenter, targetPosition, targetDirection, rotationAngle;
    Quaternion targetRotation = Quaternion.Identity;

    /// <summary>Smoothed reach, which poses the arm.</summary>
    public float dampedArmSyncPosition
    {
        get => dampedReach;
        set => SetSyncVar(value, ref dampedReach, DampedBit);
    }

    /// <summary>Reach of the arm, from 0 for the shortest to 1 for the longest.</summary>
    public float distanceFromCenter
    {
        get => reach;
        set => SetSyncVar(value, ref reach, DistanceBit);
    }

    /// <summary>Moves a body to the pose of an animated piece.</summary>
    public static void Seguir(Transform? pieza, Body? cuerpo)
    {
        if (pieza == null || cuerpo == null) return;
        cuerpo.MoveTo(pieza.Position);
        cuerpo.TurnTo(pieza.Rotation);
    }

    /// <summary>
    /// On the host: moves the aim by the driver's stick. Without a driver, heading and reach follow the aim, ready for the next one.
    /// </summary>
    public void UpdateArmPosition()
    {
        if (machineDeck == null || craneTarget == null) return;
        Measure(machineDeck, craneTarget);
        if (actor != null)
        {
            var stick = Vector3.Transform(actor.controlHandeler.rawDirection, Maths.FromEuler(-rotationAngle));
            distanceFromCenter = Math.Clamp(distanceFromCenter + ApplyDeadZone(stick.X) * ARM_SPEED * Clock.Delta, 0, 1);
            rotationAngle.Y -= ApplyDeadZone(stick.Z) * Clock.Delta * ROTATION_SPEED;
            var aim = Vector3.Transform(Vector3.UnitX * (CRANE_ARM_MIN + MAX_DIST * distanceFromCenter), Maths.FromEuler(rotationAngle));
            craneTarget.Position = aim with { Y = craneTarget.Position.Y };
        }
        else
        {
            rotationAngle = Maths.ToEuler(Maths.LookRotation(Maths.Direction(targetPosition), Vector3.UnitY)) - Vector3.UnitY * 90;
            distanceFromCenter = (targetDirection.Length() - CRANE_ARM_MIN) / MAX_DIST;
        }
        if (moveBackground) return;

        // The tolerance keeps a rounding error from counting the shortest reach as too short.
        var outwards = targetDirection.Length() switch { < CRANE_ARM_MIN - 0.001f => 1, > FarthestAim => -1, _ => 0 };
        if (outwards != 0) craneTarget.Position += craneTarget.DirectionToWorld(targetDirection * (outwards * Clock.Delta * AimCorrection));

        static float ApplyDeadZone(float push) => MathF.Abs(push) < DeadZone ? 0 : push;
    }

    public void UpdateTargetRotation()
    {
        if (machineDeck == null || craneTarget == null) return;
        Measure(machineDeck, craneTarget);
        targetRotation = Maths.LookRotation(targetDirection, Vector3.UnitY);
    }

    public override void PreStartClient() { }

    public override int GetNetworkChannel() => Transport.StateChannel;

    public override float GetNetworkSendInterval() => 0;

    public override bool OnSerialize(NetworkWriter writer, bool initialState)
    {
        var bits = initialState ? DampedBit | DistanceBit : syncVarDirtyBits;
        if (!initialState) writer.WritePackedUInt32(bits);
        if ((bits & DampedBit) != 0) writer.Write(dampedReach);
        if ((bits & DistanceBit) != 0) writer.Write(reach);
        return bits != 0;
    }

    public override void OnDeserialize(NetworkReader reader, bool initialState)
    {
        var bits = initialState ? DampedBit | DistanceBit : reader.ReadPackedUInt32();
        if ((bits & DampedBit) != 0) ReadShare(ref dampedReach);
        if ((bits & DistanceBit) != 0) ReadShare(ref reach);

        void ReadShare(ref float share)
        {
            if (reader.ReadSingle() is var sent && float.IsFinite(sent)) share = Math.Clamp(sent, 0, 1);
        }
    }

    protected override void OnStarted()
    {
        animator = Get<CraneAnimator>();
        heardAt = Transform;
        PrepareCamera();
        if (machineDeck == null) return;
        UpdateTargetRotation();
        // A client that joins during a round finds the crane already turned.
        if (NetworkClient.active && !NetworkServer.active && craneTarget != null)
            (moveBackground ? craneBase : machineDeck).Live()?.Rotation = targetRotation;
        translateAudioSource = CraneSounds.Start(translateAudioData, heardAt);
        rotateAudioSource = CraneSounds.Start(rotateAudioData, heardAt);
    }

    protected override void OnStep()
    {
        if (machineDeck == null || craneTarget == null) return;
        UpdateTargetRotation();
        if (moveBackground) MoveClaw();
        else TurnDeck(machineDeck);
        if (NetworkServer.active) CarrySeat(machineDeck);
    }

    protected override void OnFrame()
    {
        if (hasUser && seatActive && actor != null && actor.actorState != Actor.ActorState.Drive) RemoveFromSeat();
        dampedArmSyncPosition = Maths.Lerp(dampedArmSyncPosition, distanceFromCenter, Clock.Delta * armMovementDamping);
        animator.Live()?.Play(CRANE_ARM_MOVE_ANIM, dampedArmSyncPosition);
        CraneSounds.FollowJib(translateAudioSource, MainJibRB);
        CraneSounds.FollowDeck(rotateAudioSource, machineDeck);
        if (NetworkServer.active)
        {
            UpdateArmPosition();
            UpdateSeatPosition();
        }
        CarryCamera();
    }

    protected override void OnDestroyed()
    {
        StageSound.Release(ref translateAudioSource, heardAt);
        StageSound.Release(ref rotateAudioSource, heardAt);
    }

    void Measure(Body deck, Transform aim)
    {
        craneCenter = deck.Position with { Y = 0 };
        targetPosition = aim.Position with { Y = 0 };
        targetDirection = targetPosition - craneCenter;
    }

    void TurnTowardsAim(Body body) =>
        body.TurnTo(Quaternion.Normalize(Quaternion.Slerp(body.Rotation, targetRotation, Math.Min(machineDeckDamping * Clock.Step, 1))));

    void MoveClaw()
    {
        if (craneBase != null) TurnTowardsAim(craneBase);
        if (craneArm != null && craneArm.Position is var at)
            craneArm.MoveTo(Vector3.Lerp(at, targetPosition with { Y = at.Y }, Math.Clamp(Clock.Step * machineDeckDamping, 0, 1)));
        if (actor == null) return;
        var swing = Vector3.UnitZ * (actor.controlHandeler.rawDirection.Z * fakeSwingForce);
        foreach (var link in craneCableParts) link.Live()?.Push(swing, PushKind.Velocity);
    }

    void TurnDeck(Body deck)
    {
        if (MathF.Abs(Maths.ToEuler(deck.Rotation).Y - Maths.ToEuler(targetRotation).Y) > AngleTolerance)
        {
            TurnTowardsAim(deck);
            SetEngineSmokeColour(ActiveColour);
            SetEngineSmokeRate(startBurst);
            startBurst = false;
        }
        else if (!startBurst)
        {
            SetEngineSmokeSpeed();
            SetEngineSmokeColour(IdleColour);
            startBurst = true;
        }
        Seguir(MainJib, MainJibRB);
        Seguir(Linkage, LinkageRB);
        Seguir(CounterWeight, CounterWeightRB);
        Seguir(TieBack, TieBackRB);
        Seguir(HeadJib, HeadJibRB);
        Seguir(pistonStart, pistonStartRB);
        Seguir(pistonMiddle, pistonMiddleRB);
        Seguir(pistonEnd, pistonEndRB);
    }
}
