using Audio;
using KZ.Game;
using Voriz;
using Wire;

/// <summary>A shark, which patrols, breaches, bites, and drags its catch down. The server moves its ragdoll by forces alone.</summary>
public sealed partial class SharkActor : Component
{
    public enum State { Sleeping, Searching, Attacking, Breaching, Carrying, Retreating, Diving }

    public enum BreachState { Inactive, Travelling, Diving, Breaching, Attacking }

    /// <summary>The height below which the shark gives up, and the one at which it releases its catch in a dive.</summary>
    const float TooDeep = -2, Bottom = -10;

    /// <summary>The probability that the shark breaches after a search, when its target is ashore.</summary>
    public static float KZProbabilidadEmbestida = 1;

    /// <summary>The number of breaches, and of rolls that have prevented one.</summary>
    [KeptOnReset("sums over the whole process")] public static int KZEmbestidas, KZEmbestidasEvitadas;

    [KeptOnReset("empty between two searches")] static readonly List<Actor> actorsInSphere = [];

    /// <summary>The seconds for which the shark lies still at first.</summary>
    public int startDelay;

    public float health, maxHealth, maxUnconsciousTime;
    public float minSleepingTime, maxSleepingTime, minSearchingTime, maxSearchingTime, minAttackingTime, maxAttackingTime;

    /// <summary>The changes of velocity in each step.</summary>
    public float onLandMovementSpeed, onLandHopStrength, inWaterMovementSpeed, inWaterDiveStrength, surfaceSpeed;

    public SimpleBuoyancy torsoBuoyancy = null!;
    public SimpleBuoyancy[] sharksBuoyancy = [];
    public Body[] sharksRigidbodys = [];
    public int targetingLayerMask;
    public float searchDistance;

    /// <summary>The ring of the patrol, and the nodes to which the shark takes its catch, dives before a breach, and breaches.</summary>
    public Transform[] searchNodes = [], retreatNodes = [], diveNodes = [], breachNodes = [];

    public Body torso = null!, head = null!, jaw = null!, neck = null!, leftPectoralFin = null!, rightPectoralFin = null!;
    public Body tailStart = null!, tailMid = null!, tailEnd = null!;
    public GeneralAudioData? openMouthAudioData, closeMouthAudioData;

    public State nextState, currentState, lastState;
    public BreachState breachState;
    public float stateTimer, sleepTime, searchTime, attackTime, unconsciousTimer;

    /// <summary>The waist of the nearest bruiser, and the body in the mouth.</summary>
    public Body? target, rigidbodyInMouth;

    public FixedJoint? biteJoint;
    public bool inWater, useBuoyancy, run, mouthOpen;

    readonly Collider[] found = new Collider[BruiserColliders.MostInReach];

    /// <summary>Raised on the server when the mouth opens or closes.</summary>
    public event Action<bool>? MouthMoved;

    /// <summary>Raised on the server when the shark begins the dive before a breach.</summary>
    public event Action? TookRunUp;

    public static void KZReiniciar() => KZProbabilidadEmbestida = 1;

    public void DelayedStart()
    {
        run = true;
        foreach (var body in sharksRigidbodys) body.Kinematic = false;
    }

    public void FindTargetTicker()
    {
        target = null;
        FindTarget();
    }

    /// <summary>The index of the node nearest to the neck.</summary>
    public int FindClosestNode(Transform[] nodes)
    {
        var closest = 0;
        for (var i = 1; i < nodes.Length; i++)
            if (DistanceTo(nodes[i].Position) < DistanceTo(nodes[closest].Position)) closest = i;
        return closest;
    }

    protected override void OnStarted()
    {
        if (!NetworkServer.active) return;
        if (startDelay < 1)
        {
            run = true;
        }
        else
        {
            foreach (var body in sharksRigidbodys) body.Kinematic = true;
            Later(DelayedStart, startDelay);
        }
        var colliders = GetAllInChildren<Collider>(inactive: true);
        for (var i = 0; i < colliders.Count; i++)
            for (var other = 0; other < i; other++) Physics.Ignore(colliders[i], colliders[other]);
        useBuoyancy = true;
        sleepTime = Dice.Shared.Range(minSleepingTime, maxSleepingTime);
        DrawSearchTime();
        DrawAttackTime();
    }

    protected override void OnDestroyed() => KZEsquivarTiburon.Forget(this);

    protected override void OnStep()
    {
        if (!NetworkServer.active || !run) return;
        FindTargetTicker();
        Recover();
        inWater = torsoBuoyancy.currentLiquid != null;
        stateTimer += Clock.Step;
        Act();
        if (currentState is not (State.Breaching or State.Diving) && torso.Position.Y <= TooDeep)
        {
            SetFloating(true);
            GiveUp();
        }
        if (biteJoint == null) rigidbodyInMouth = null;
        (lastState, currentState) = (currentState, nextState);
        Float();
    }

    void FindTarget()
    {
        if (torso == null) return;
        var count = Physics.OverlapSphere(torso.Position, searchDistance, found, targetingLayerMask, triggers: true);
        foreach (var collider in found.AsSpan(0, count))
            if (collider.Body != null && collider.Body != torso && collider.Transform.Root.Get<Actor>() is { initialized: true } actor)
                actorsInSphere.Add(actor);
        foreach (var actor in actorsInSphere)
            if (actor.bodyHandeler.Waist.PartRigidbody.Live() is { } waist
                && (target == null || DistanceTo(waist.Position) < DistanceTo(target.Position))) target = waist;
        actorsInSphere.Clear();
    }

    void Recover()
    {
        if (health > 0) health = Math.Clamp(health + Clock.Step, 0, maxHealth);
        else
        {
            health = 0;
            unconsciousTimer = Dice.Shared.Range(1, maxUnconsciousTime);
            currentState = State.Sleeping;
        }
    }

    void Float()
    {
        if (useBuoyancy && torso.Position.Y < 1) torso.Push(Vector3.UnitY * surfaceSpeed, PushKind.Velocity);
        else if (useBuoyancy != torsoBuoyancy.IsEnabled) SetFloating(useBuoyancy);
    }

    void SetFloating(bool floats)
    {
        foreach (var buoyancy in sharksBuoyancy) buoyancy.IsEnabled = floats;
    }

    void DrawSearchTime() => searchTime = Dice.Shared.Range(minSearchingTime, maxSearchingTime);

    void DrawAttackTime() => attackTime = Dice.Shared.Range(minAttackingTime, maxAttackingTime);

    float DistanceTo(Vector3 point) => Vector3.Distance(neck.Position, point);

    Vector3 DirectionTo(Vector3 point) => DistanceTo(point) < 1e-5f ? Vector3.Zero : Vector3.Normalize(point - neck.Position);

    Vector3 Closest(Transform[] nodes) => nodes[FindClosestNode(nodes)].Position;
}
