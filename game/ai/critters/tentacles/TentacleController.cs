using Audio;
using Skein.Components;
using Lumbervane.Common;
using Wire;

/// <summary>The mind of one tentacle, on the server: what it reaches for, and whether it flings its catch or drags it down.</summary>
public sealed partial class TentacleController : Component
{
    const float InertiaFactor = 10;

    /// <summary>The chain, from the root on.</summary>
    public TentacleSegment?[] segments = [];
    public TentacleSegment? RootSegment, TipSegment;

    public float idleForce, attackForce, retreteForce, shrugForce, maxVelocity, maxAngularVelocity;

    /// <summary>A trigger that the segments must not set off.</summary>
    public Collider? splashAudioCollider;

    /// <summary>The share of its way that the chain rises or sinks in a second, for each state, and how far that varies.</summary>
    public float IdlePosMoveFactor, AttackPosMoveFactor, RetreatPosMoveFactor, FlailPosMoveFactor, MoveFactorVariation;

    /// <summary>Where the root belongs in each state; only the heights count.</summary>
    public Vector3 idlePosition, attackPosition, retretePosition;

    /// <summary>The chain travels only while its root is further than this from its height.</summary>
    public float MoveThreshold;

    /// <summary>The middle of the hunting ground, and the way that it faces.</summary>
    public Transform? searchArea;
    public float searchRadius;

    /// <summary>The layers that are searched while it goes for a target, and at all other times.</summary>
    public int ActorTargettingLayerMask, EnvironmentTargetingLayerMask;

    /// <summary>Seconds for which a target, and a point to flail at, are kept.</summary>
    public float InterestTime, flailInterestTime;

    public float playerGripStrength, environmentGripStrength, throwStrengthMultiplier;

    /// <summary>Nothing is taken below the first height; a catch is let go at the second and flung at the third.</summary>
    public float minGrabHeight, releaseHeight, throwHeight;

    /// <summary>Seconds from the decision to drag or to flail until it thinks of letting go, and how far they vary.</summary>
    public float DragReleaseChanceTimer, FlailReleaseChanceTimer, ReleaseTimerVariance;

    /// <summary>Seconds of holding after which it drags down in any case, and after which it lets go in any case.</summary>
    public float dragToDepthsTime, ForceReleaseTime;

    /// <summary>The longest that each state lasts, in seconds.</summary>
    public float idleTime, attackTime, flailTime, retreatingTime;

    /// <summary>Percent. The higher, the more often it goes for a target, drags it down, and holds on to it.</summary>
    public float targetedAttackChance;

    /// <summary>Percent: taken off the odds of dragging down, added to those of letting go, and the odds of flailing when idle.</summary>
    public float forgivePlayerChance, releaseTargetChance, IdleToFlail;

    public GeneralAudioData? grabAudioData;

    /// <summary>What it draws as lines for developers.</summary>
    public bool InDebug, DebugTargets, DebugPositions, DebugForces;

    public TentacleControllerState state, lastState;
    public float stateTimer, InterestTimer, flailInterestTimer, releaseTimer, objectHeldTimer;
    public Body? targetedTarget;
    public List<Body> targets = [];
    public Vector3 enviromentTarget, oldEnviromentTarget, newEnviromentTarget, flailTarget;
    public bool hasObject, objectIsActor, gameStarted;
    public GameObject? grabbedObject;

    readonly Collider[] found = new Collider[96];
    Vector3 searchAreaPosition, searchAreaForward;
    int tentacleLayer, actorLayer;
    NetRoundOrganiser? organiser;

    public GameObject? GrabbedObject => grabbedObject;

    /// <summary>The round has begun.</summary>
    public void GameStarted()
    {
        gameStarted = true;
        FindNewFlailTarget();
    }

    /// <summary>Goes for whoever has run into it, unless it has its hands full.</summary>
    public void AttackNewTarget(Body target)
    {
        if (hasObject) return;
        targetedTarget = target;
        SetState(TentacleControllerState.AttackingTarget, attackTime);
    }

    public void FindNewFlailTarget()
    {
        flailTarget = searchAreaPosition + Dice.Shared.InSphere() * searchRadius;
        (flailTarget.Y, flailInterestTimer) = (MathF.Abs(flailTarget.Y), flailInterestTime);
    }

    /// <summary>Goes to a state for at most so many seconds.</summary>
    public void SetState(TentacleControllerState next, float maxTime) => (state, stateTimer) = (next, Dice.Shared.Range(0, maxTime));

    public void SetGrabbedObject(GameObject held)
    {
        grabbedObject = held;
        objectHeldTimer = 0;
        hasObject = true;
    }

    public bool CanGrabObject(GameObject? thing) => thing != null && thing.Transform.Position.Y >= minGrabHeight && thing != grabbedObject;

    /// <summary>Every segment but the first lets go.</summary>
    public void ReleaseTarget()
    {
        grabbedObject = null;
        for (var i = 1; i < segments.Length && segments[i].Live() is { } segment; i++) segment.ReleaseGrip();
    }

    /// <summary>Twists every segment but the first, for one step.</summary>
    public void ShrugTentacle(Vector3 direction)
    {
        for (var i = 1; i < segments.Length && segments[i].Live() is { } segment; i++) segment.Shrug(direction);
    }

    /// <summary>One physics step of the whole chain.</summary>
    public void UpdateSegmentsFixed()
    {
        var travel = RootSegment != null && RootSegment.RootToTarget() > MoveThreshold ? RootSegment.GetRootSegmentMovement() : default;
        for (var i = 0; i < segments.Length && segments[i].Live() is { } segment; i++) segment.FixedUpdateImpl(travel);
    }

    protected override void OnStarted()
    {
        for (var i = 0; i < segments.Length; i++)
        {
            if (segments[i].Live() is not { } segment) return;
            SetUp(segment, segments.AsSpan(i + 1, Math.Min(2, segments.Length - i - 1)));
        }
        (tentacleLayer, actorLayer) = (Layers.Find("Tentacle"), Layers.Find("Actor"));
        if (searchArea == null) return;
        searchAreaPosition = searchArea.Position;
        searchAreaForward = searchArea.Forward;
        organiser = NetRoundOrganiser.Instance;
        if (organiser != null) organiser.OnGameStart += GameStarted;
    }

    protected override void OnFrame()
    {
        if (InDebug) DrawLines();
        if (!NetworkServer.active || !gameStarted) return;
        if (!hasObject) KeepInterest();
        enviromentTarget = Vector3.Lerp(oldEnviromentTarget, newEnviromentTarget, Math.Clamp(Clock.Delta, 0, 1));
        lastState = state;
        UpdateTentacle();
    }

    protected override void OnDestroyed()
    {
        if (organiser != null) organiser.OnGameStart -= GameStarted;
    }

    void SetUp(TentacleSegment segment, ReadOnlySpan<TentacleSegment?> neighbours)
    {
        segment.FindParts();
        if (segment.thisRigidbody != null) segment.thisRigidbody.InertiaScale *= InertiaFactor;
        if (segment.rootSegment) RootSegment = segment;
        if (segment.tipSegment) TipSegment = segment;
        if (segment.thisCollider == null) return;
        foreach (var next in neighbours)
            if (next != null && next.Get<Collider>() is { } other) Physics.Ignore(segment.thisCollider, other);
        if (splashAudioCollider != null) Physics.Ignore(segment.thisCollider, splashAudioCollider);
    }

    void KeepInterest()
    {
        if (targetedTarget != null)
        {
            InterestTimer -= Clock.Delta;
            if (InterestTimer > 0 && Vector3.Distance(targetedTarget.Position, searchAreaPosition) <= searchRadius) return;
        }
        targetedTarget = null;
        FindTargets();
    }

    void FindTargets()
    {
        var mask = state == TentacleControllerState.AttackingTarget ? ActorTargettingLayerMask : EnvironmentTargetingLayerMask;
        targets.Clear();
        foreach (var collider in found.AsSpan(0, Physics.OverlapSphere(searchAreaPosition, searchRadius, found, mask, triggers: true)))
            if (collider.Body.Live() is { Kinematic: false } body && collider.GameObject.Layer != tentacleLayer) targets.Add(body);
        if (targets.Count > 0) (targetedTarget, InterestTimer) = (Dice.Shared.Pick(targets), InterestTime);

        if (Physics.Ray(searchAreaPosition + searchAreaForward, Dice.Shared.Direction() - Vector3.UnitY, out var hit, layers: mask))
            (oldEnviromentTarget, newEnviromentTarget) = (newEnviromentTarget, hit.Point);
    }

    void DrawLines()
    {
        if (searchArea != null) DebugDraw.WireSphere(searchArea.Position, searchRadius, new(1, 1, 0));
        if (DebugTargets)
        {
            DebugX.DrawX(flailTarget, 1, new(1, 0, 1));
            DebugX.DrawX(enviromentTarget, 1, new(0, 1, 0));
            if (targetedTarget != null) DebugX.DrawX(targetedTarget.Position, 1, new(1, 0, 0));
        }
        if (!DebugPositions) return;
        DebugX.DrawX(idlePosition, 1, Colour.White);
        DebugX.DrawX(attackPosition, 1, new(1, 0, 0));
        DebugX.DrawX(retretePosition, 1, new(0, 0, 1));
    }
}
