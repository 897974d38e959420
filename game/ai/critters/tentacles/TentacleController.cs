using Audio;
using Skein.Components;
using Lumbervane.Common;
using Voriz;
using Wire;

/// <summary>Controls a tentacle on the server: what it reaches for, and whether it throws its catch or drags it down.</summary>
public sealed partial class TentacleController : Component
{
    const float InertiaFactor = 10;

    /// <summary>The segments, beginning at the root.</summary>
    public TentacleSegment?[] segments = [];
    public TentacleSegment? RootSegment, TipSegment;

    public float idleForce, attackForce, retreteForce, shrugForce, maxVelocity, maxAngularVelocity;

    /// <summary>A trigger that ignores the segments.</summary>
    public Collider? splashAudioCollider;

    /// <summary>The share of its way that the tentacle rises or sinks in a second, for each state, and its variation.</summary>
    public float IdlePosMoveFactor, AttackPosMoveFactor, RetreatPosMoveFactor, FlailPosMoveFactor, MoveFactorVariation;

    /// <summary>The position of the root in each state. Only the heights count.</summary>
    public Vector3 idlePosition, attackPosition, retretePosition;

    /// <summary>The distance from its height beyond which the root moves.</summary>
    public float MoveThreshold;

    /// <summary>The centre of the search area, and the direction in which it is searched.</summary>
    public Transform? searchArea;
    public float searchRadius;

    /// <summary>The layers to search while the tentacle attacks a target, and at all other times.</summary>
    public int ActorTargettingLayerMask, EnvironmentTargetingLayerMask;

    /// <summary>The seconds for which the tentacle keeps a target, and a point to flail at.</summary>
    public float InterestTime, flailInterestTime;

    public float playerGripStrength, environmentGripStrength, throwStrengthMultiplier;

    /// <summary>The height below which nothing is grabbed, and the heights at which a catch is dropped and thrown.</summary>
    public float minGrabHeight, releaseHeight, throwHeight;

    /// <summary>The seconds from the decision to drag or to flail until the tentacle may let go, and their variation.</summary>
    public float DragReleaseChanceTimer, FlailReleaseChanceTimer, ReleaseTimerVariance;

    /// <summary>The seconds of holding after which the tentacle drags its catch down, and after which it lets go, in any case.</summary>
    public float dragToDepthsTime, ForceReleaseTime;

    /// <summary>The longest duration of each state, in seconds.</summary>
    public float idleTime, attackTime, flailTime, retreatingTime;

    /// <summary>
    /// A probability in percent. The higher it is, the more often the tentacle attacks a target, drags it down, and keeps it.
    /// </summary>
    public float targetedAttackChance;

    /// <summary>
    /// Percentages: one reduces the chance of dragging a catch down, one raises the chance of letting go, and one is the chance that an
    /// idle tentacle flails.
    /// </summary>
    public float forgivePlayerChance, releaseTargetChance, IdleToFlail;

    public GeneralAudioData? grabAudioData;

    /// <summary>The debug lines that are drawn.</summary>
    public bool InDebug, DebugTargets, DebugPositions, DebugForces;

    public TentacleControllerState state, lastState;
    public float stateTimer, InterestTimer, flailInterestTimer, releaseTimer, objectHeldTimer;
    public Body? targetedTarget;
    public List<Body> targets = [];
    public Vector3 enviromentTarget, oldEnviromentTarget, newEnviromentTarget, flailTarget;
    public bool hasObject, objectIsActor, gameStarted;
    public GameObject? grabbedObject;

    readonly Collider[] found = new Collider[BruiserColliders.MostInReach];
    Vector3 searchAreaPosition, searchAreaForward;
    int tentacleLayer, actorLayer;
    NetRoundOrganiser? organiser;

    public GameObject? GrabbedObject => grabbedObject;

    /// <summary>Called when the round begins.</summary>
    public void GameStarted()
    {
        gameStarted = true;
        FindNewFlailTarget();
    }

    /// <summary>Attacks a body that has run into the tentacle, unless it already holds something.</summary>
    public void AttackNewTarget(Body target)
    {
        if (hasObject) return;
        targetedTarget = target;
        SetState(TentacleControllerState.AttackingTarget, attackTime);
    }

    public void FindNewFlailTarget()
    {
        flailTarget = searchAreaPosition + Dice.Shared.InSphere() * searchRadius;
        flailTarget.Y = MathF.Abs(flailTarget.Y);
        flailInterestTimer = flailInterestTime;
    }

    /// <summary>Changes the state, for a random time up to the given seconds.</summary>
    public void SetState(TentacleControllerState next, float maxTime) => (state, stateTimer) = (next, Dice.Shared.Range(0, maxTime));

    public void SetGrabbedObject(GameObject held)
    {
        grabbedObject = held;
        objectHeldTimer = 0;
        hasObject = true;
    }

    public bool CanGrabObject(GameObject? thing) => thing != null && thing.Transform.Position.Y >= minGrabHeight && thing != grabbedObject;

    /// <summary>Opens the grips of all segments but the first.</summary>
    public void ReleaseTarget()
    {
        grabbedObject = null;
        for (var i = 1; i < segments.Length && segments[i].Live() is { } segment; i++) segment.ReleaseGrip();
    }

    /// <summary>Bends all segments but the first, for one step.</summary>
    public void ShrugTentacle(Vector3 direction)
    {
        for (var i = 1; i < segments.Length && segments[i].Live() is { } segment; i++) segment.Shrug(direction);
    }

    /// <summary>Runs a physics step of all segments.</summary>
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
