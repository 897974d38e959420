using KZ.Game;
using State = Voriz.Actor.ActorState;

namespace Voriz;

/// <summary>The driver of a computer bruiser. It follows its navigation agent to an enemy, punches, carries off and throws.</summary>
/// <remarks>
/// A computer bruiser never kicks, ducks, sits down or shortens its knock-outs. Off the navigation mesh it runs straight at its target.
/// </remarks>
public sealed partial class ControlHandeler_Computer(Actor actor) : ControlHandeler(actor)
{
    /// <summary>
    /// The agent waits when it is this many metres ahead of the body, and returns to it after this many seconds of waiting.
    /// </summary>
    public const float AGENT_MAX_DIST_FROM_ACTOR = 1, STUCK_TIMER_MAX = 2;

    const float Jitter = 0.2f, Arrived = 0.2f, AtAnchor = 0.3f;

    /// <summary>There must be a floor this many seconds ahead. A drop of up to this many metres still counts as one.</summary>
    const float Foresight = 0.3f, SafeDrop = 3;

    static readonly Vector3 SlightlyUp = new(0, 0.2f, 0);

    /// <summary>The AI profile's tuning of the chase. <see cref="AIProfile"/> explains each value.</summary>
    public float _punchFollowTime = 1, _punchFollowDistance = 1, _punchreachDistance = 1;

    /// <summary>Whether the bruiser sleeps. It then only walks, in a straight line, to its scripted target.</summary>
    public bool dormida;

    /// <summary>Free for stages and tools. The driver never kicks, and reads none of these.</summary>
    public float legActionDelay, legActionTimer, leftKickTimer, rightKickTimer, leftArmActionTimer, rightArmActionTimer, _liftModifier = 1;
    public Collider? leftKickTarget, rightKickTarget;
    public int time;

    /// <summary>
    /// Seconds off the ground. The base class's timer stays at 0, so a computer bruiser's landing never sounds like the end of a fall.
    /// </summary>
    new float fallTimer;

    float _stuckTimer;
    KZEsquivarTiburon? _esquivar;

    /// <summary>The helper for climbing and other skills, on stages that support it.</summary>
    public KZIATrepar? trepar { get; private set; }

    BodyHandeler Body => actor.bodyHandeler;
    MovementHandeler Movement => actor.movementHandeler;
    TargetingHandeler Targeting => actor.targetingHandeler;
    NavAgent Agent => Body.agent;
    bool IsScripted => Targeting.Behavior == TargetingHandeler.TargettingBehavior.targetCustom;
    bool HoldsAny => Body.leftGrabJoint != null || Body.rightGrabJoint != null;

    /// <summary>
    /// Whether the body must close in further on an unconscious enemy. Its agent is up to a metre ahead, and short arms don't reach that
    /// far.
    /// </summary>
    bool ClosesIn => Targeting.throwTarget == null && Targeting.currentTargetActor.Live() is { actorState: State.Unconscious }
        && OffsetTo(Agent.Transform.Position).Length() > Arrived;

    /// <summary>Jumps, unless the last jump was only a moment ago.</summary>
    public void Jump()
    {
        if (jumpDelay > 0) return;
        jump = true;
        if (actor.actorState is State.Jump or State.Fall) return;
        (jumpDelay, groundCheckDelay) = (0.5f, 0.1f);
        actor.actorState = State.Jump;
    }

    /// <summary>Turns the bruiser to a level direction of length 1, and lets it walk there.</summary>
    public void Steer(Vector3 heading)
    {
        direction = rawDirection = heading;
        lookDirection = heading + SlightlyUp;
    }

    protected override void DirectionCheck()
    {
        if (dormida)
        {
            DirectionCheckDormida();
            return;
        }
        if (KZIATrepar.MapaActivo) trepar ??= new KZIATrepar(actor, this);
        if (trepar is not null && trepar.DirectionCheck()) return;
        if (KZEsquivarTiburon.Activo) (_esquivar ??= new KZEsquivarTiburon(actor, this)).Actualizar();

        run = false;
        var link = Agent.Link;
        if ((link?.Area ?? Agent.AreaMask) == (int)AgentAreaMask.jump)
        {
            Jump();
        }
        else if (link is null)
        {
            if (Agent.Transform.Position.Y > Body.Hips.Position.Y + (KZIATrepar.Avanzada ? 0.5f : 0)) Jump();
            run = Vector3.DistanceSquared(Body.Ball.Position, Agent.NextCorner) > 5;
            duck = false;
        }
        ClampAgentDistance();
        UpdateAgentDestination();
        UpdateAgentDirection();
        if (onGround && link is null) TurnBackAtEdge();
        _esquivar?.Ajustar();
    }

    void DirectionCheckDormida()
    {
        run = false;
        duck = false;
        rawDirection = Vector3.Zero;
        if (Targeting.TargetOverride != null && OffsetTo(Targeting.TargetOverride.Position) is var offset && offset.Length() > AtAnchor)
            direction = rawDirection = Vector3.Normalize(offset);
        lookDirection = direction + SlightlyUp;
    }

    void ClampAgentDistance()
    {
        if (Agent.OnMesh) Agent.Stopped = Vector3.Distance(Agent.Transform.Position, Body.Ball.Position) > AGENT_MAX_DIST_FROM_ACTOR;
        _stuckTimer = Agent.OnMesh && Agent.Stopped ? _stuckTimer + Clock.Step : 0;
        if (_stuckTimer < STUCK_TIMER_MAX) return;
        Body.ResetAgent();
        _stuckTimer = 0;
    }

    void UpdateAgentDestination()
    {
        var jitter = new Vector3(Dice.Shared.Range(-Jitter, Jitter), 0, Dice.Shared.Range(-Jitter, Jitter));
        if (!Agent.OnMesh)
        {
            Body.ResetAgent();
            return;
        }
        // While the bruiser cheers, the cheer itself keeps the agent in place.
        if (Cheers) return;
        var destination = Goal(jitter) ?? Body.Ball.Position;
        if (trepar is not null) trepar.FijarDestino(destination);
        else Agent.Destination = destination;
    }

    /// <summary>The point to walk to. Null lets the bruiser stand still.</summary>
    Vector3? Goal(Vector3 jitter)
    {
        if (IsScripted) return Targeting.TargetOverride.Live()?.Position + jitter;
        if (HoldsAny && Targeting.throwTarget != null) return Targeting.throwTarget.Transform.Position + jitter;
        if (Targeting.actorIntrest == null) return null;

        var enemy = Targeting.actorIntrest.Position + jitter;
        if (trepar is not null) enemy = trepar.DestinoAstuto(Targeting.currentTargetActor, enemy);
        var distance = Vector3.Distance(Body.Ball.Position, enemy);
        return distance > _punchreachDistance && (armActionDelay <= _punchFollowTime || lift || distance > _punchFollowDistance) ? enemy : null;
    }

    void UpdateAgentDirection()
    {
        rawDirection = Vector3.Zero;
        if (!Agent.OnMesh)
        {
            var target = IsScripted ? Targeting.TargetOverride : Targeting.actorIntrest;
            if (target != null && OffsetTo(target.Position) is var offset && offset.Length() > Arrived) TurnTo(Vector3.Normalize(offset));
        }
        else if (Agent.RemainingLength > Arrived || ClosesIn)
        {
            TurnTo(100 * OffsetTo(Agent.Transform.Position));
        }

        var eyes = Body.Head.PartCollider!.Bounds.Centre;
        lookDirection = Targeting.upperIntrest != null ? Targeting.upperIntrest.ClosestPoint(eyes) - eyes : direction + SlightlyUp;

        void TurnTo(Vector3 heading) => direction = rawDirection = Maths.Direction(Vector3.Lerp(heading, direction, 0.2f));
    }

    /// <summary>Turns the bruiser back before its momentum takes it over an edge. The body overshoots its agent.</summary>
    void TurnBackAtEdge()
    {
        var drift = (Body.Hips.PartRigidbody!.Velocity - Body.GroundVelocity()) with { Y = 0 } * Foresight;
        var ahead = Body.Ball.Position + drift;
        if (drift.LengthSquared() < 0.01f || NavMesh.NearestPoint(ahead, 0.5f, out _)) return;
        if (Physics.Ray(ahead + Vector3.UnitY, -Vector3.UnitY, out _, SafeDrop + 1, KZIATrepar.WorldLayers)) return;
        direction = rawDirection = -Vector3.Normalize(drift);
        run = false;
    }

    Vector3 OffsetTo(Vector3 point) => (point - Body.Ball.Position) with { Y = 0 };

    protected override void GroundCheck()
    {
        var touches = IsDown(Body.LeftLeg) || IsDown(Body.RightLeg) || IsDown(Body.Ball);
        onGround = touches && groundCheckDelay <= 0;
        if (touches && !onGround) groundCheckDelay -= Clock.Step;

        static bool IsDown(BodyPart part) => part.PartCollisionHandeler!.partOnGround;
    }

    protected override void SwimCheck()
    {
        if (KZIATrepar.SinNadar) inWater = false;
        else TestForWater();
    }

    protected override void FallCheck()
    {
        const float LongFall = 1.5f;
        if (onGround || Hangs || inWater) fallTimer = 0;
        else if (fallTimer < LongFall) fallTimer += Clock.Step;
        if (onGround) return;

        if (actor.actorState == State.Fall)
        {
            Jump();
            ReachOut();
        }
        else if (fallTimer > 0.2f)
        {
            actor.actorState = fallTimer < LongFall ? State.Jump : State.Fall;
        }
    }

    protected override void JumpRunCheck()
    {
        if (jumpDelay > 0) jumpDelay -= Clock.Step;
        else jump = false;
    }

    protected override void RunCheck()
    {
        var stays = _standsToPunch && (leftPunch || rightPunch);
        var walks = actor.applyedForce > 0.5f && rawDirection != Vector3.Zero && !stays;
        actor.actorState = trepar is { Tirando: true } ? State.Climb : walks ? State.Run : State.Stand;
    }

    protected override void ClimbCheck()
    {
        // The climbing state pushes the bruiser up by itself. On a loose crate it would fly.
        if (trepar is { Tirando: true } && Body.CanHang())
        {
            actor.actorState = State.Climb;
            return;
        }
        if (actor.actorState == State.Climb) actor.actorState = State.Jump;
        leftCanClimb &= Body.leftGrabJoint != null;
        rightCanClimb &= Body.rightGrabJoint != null;
    }

    public override void ResetVariables()
    {
        leftArmOverride = rightArmOverride = leftLegOverride = rightLegOverride = false;
        grabJump = duck = leftGrab = rightGrab = leftPunch = rightPunch = lift = liftSelf = false;
        // Otherwise the next punch would come without its wind-up.
        leftPunchTimer = rightPunchTimer = 0;
        jumpDelay = 1;
        trepar?.Interrumpir();
        LetGo();
    }
}
