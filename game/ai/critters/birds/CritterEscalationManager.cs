using System.Globalization;
using Skein.Components;
using Lumbervane.Common;
using Wire;

namespace KZ.Game.Critters;

/// <summary>How many birds are after one thing, and where they all take it.</summary>
public record struct AttackTargetTracker(int CrittersAttacking, MovementNode? TargetNode);

/// <summary>Directs a stage's birds, on the server: wakes them, stokes their temper, and finds them targets and routes.</summary>
public sealed partial class CritterEscalationManager : Component
{
    /// <summary>Seconds in which the birds come to see a metre further.</summary>
    const float SecondsPerMetre = 7.5f;

    public bool useBirds;
    public BirdActor?[]? birds;

    /// <summary>The layers of what a bird takes as a bruiser, and as a toy.</summary>
    public int ActorLayerMask, EnvironmentLayerMask;

    /// <summary>Half the size of the box round this object within which targets count.</summary>
    public Vector3 ValidTargetExtents;
    public float xmin, xmax, ymin, ymax, zmin, zmax;

    /// <summary>Seconds: the length of the round, and the age of the manager.</summary>
    public float roundTime, RoundTimer;

    /// <summary>The second of the round before which no bird wakes: its range, and as it was drawn.</summary>
    public float birdMinStartDelay, birdMaxStartDelay, birdStartDelay;

    /// <summary>From a draw between 0 and 1 to the share of the rest of the round after which a bird wakes.</summary>
    public Curve? SpawnDelayWeighting;

    /// <summary>Odds from 0 to 1, over the progress of the round.</summary>
    public Curve? IdleToWanderWeight, AggressionScaling, AttackEnvironmentChance, AttackPlayerChance;

    /// <summary>Those odds now, in percent.</summary>
    public float IdleToWanderValue, BirdCollectiveAnger, BirdAttackEnvironmentChance, BirdAttackPlayerChance;

    public float BirdStartingSearchDistance = 3, BirdCollectiveSearchDistance;

    /// <summary>So many percent of the toys are dropped on somebody; the others are carried off.</summary>
    public float birdDropOnTargetChance;

    public int birdTriggerCounter;
    public Dictionary<GameObject, AttackTargetTracker>? AttackTargetTrackers;

    readonly List<InteractableObjectData> candidates = [];
    NetRoundOrganiser? organiser;

    /// <summary>Draws for each bird when it wakes.</summary>
    public void GameStarted()
    {
        if (!useBirds || birds is null) return;
        ArrayX.Shuffle(birds);
        birdStartDelay = Dice.Shared.Range(birdMinStartDelay, birdMaxStartDelay);
        foreach (var bird in birds)
        {
            if (bird == null || SpawnDelayWeighting is null) return;
            var weight = SpawnDelayWeighting.At(Dice.Shared.Unit());
            (bird._BirdManager, bird.Name) = (this, weight.ToString(CultureInfo.InvariantCulture));
            bird.Later(bird.StartBird, birdStartDelay + (roundTime - birdStartDelay) * weight);
        }
    }

    /// <summary>Wakes the next bird, beginning with the second.</summary>
    public void SpawnBird()
    {
        birdTriggerCounter++;
        birds?.ElementAtOrDefault(birdTriggerCounter).Live()?.SetBirdActive(true);
    }

    /// <summary>A place for a developer's experiment.</summary>
    public void TestCase() { }

    public bool TargetValid(Vector3 position) => position.X >= xmin && position.X <= xmax && position.Y >= ymin && position.Y <= ymax
        && position.Z >= zmin && position.Z <= zmax;

    /// <summary>Draws one of the valid targets within range: a part of a bruiser, or something else.</summary>
    public bool FindTarget(Body? searcher, float range, bool actors, out InteractableObjectData? found)
    {
        found = null;
        if (searcher == null || !InteractableObjectManager.HasInstance) return false;
        foreach (var record in InteractableObjectManager.Instance.targetsForCritters)
        {
            if (record is null) break;
            if (record.cachedRigidbody.Live() is not { } body || body == searcher || (record.actor != null) != actors) continue;
            if (TargetValid(body.Position) && Vector3.Distance(body.Position, searcher.Position) <= range) candidates.Add(record);
        }
        if (candidates.Count > 0) found = Dice.Shared.Pick(candidates);
        candidates.Clear();
        return found is not null;
    }

    public bool FindNonActorTarget(Body? searcher, float range, out InteractableObjectData? found) =>
        FindTarget(searcher, range, actors: false, out found);

    public bool FindActorTarget(Body? searcher, float range, out InteractableObjectData? found) =>
        FindTarget(searcher, range, actors: true, out found);

    public void RegisterCritterTarget(GameObject? target)
    {
        if (AttackTargetTrackers is null || target == null) return;
        var tracker = AttackTargetTrackers.GetValueOrDefault(target);
        AttackTargetTrackers[target] = tracker with { CrittersAttacking = tracker.CrittersAttacking + 1 };
    }

    public void StopAttackingTarget(GameObject? target)
    {
        if (AttackTargetTrackers is not null && target != null && AttackTargetTrackers.TryGetValue(target, out var tracker))
            AttackTargetTrackers[target] = tracker with { CrittersAttacking = tracker.CrittersAttacking - 1 };
    }

    /// <summary>Where a thing is taken. The first bird to ask fixes that, for as long as any is after the thing.</summary>
    public MovementNode? GetAttackTargetNode(Vector3 position, GameObject? target, bool kill)
    {
        if (AttackTargetTrackers is null || target == null) return null;
        var tracker = AttackTargetTrackers.GetValueOrDefault(target, new(1, null));
        if (tracker.CrittersAttacking < 1 || tracker.TargetNode == null) tracker.TargetNode = PickAttackNode(position, kill);
        return (AttackTargetTrackers[target] = tracker).TargetNode;
    }

    public MovementNode? PickAttackNode(Vector3 position, bool kill) =>
        kill ? ClosestNode(dropNodes, position) : RequestNode(RouteType.Carrying);

    protected override void OnStarted()
    {
        if (!NetworkServer.active) return;
        var (least, most) = (Transform.Position - ValidTargetExtents, Transform.Position + ValidTargetExtents);
        xmin = least.X;
        xmax = most.X;
        ymin = least.Y;
        ymax = most.Y;
        zmin = least.Z;
        zmax = most.Z;
        RoundTimer = IdleToWanderValue = BirdAttackEnvironmentChance = BirdAttackPlayerChance = BirdCollectiveAnger = 0;
        AttackTargetTrackers = [];
        BirdCollectiveSearchDistance = BirdStartingSearchDistance;
        organiser = NetRoundOrganiser.Instance;
        if (organiser == null) return;
        organiser.OnGameStart += GameStarted;
        if (GameManagerNew.Instance.Live()?.RotationConfig is { } rotation) roundTime = rotation.StageTimeLimit;
    }

    protected override void OnFrame()
    {
        if (Physics.Drawn) DebugDraw.WireBox(Transform.Position, ValidTargetExtents, new Colour(0, 1, 1));
        RoundTimer += Clock.Delta;
        if (IdleToWanderWeight is null || AggressionScaling is null || AttackEnvironmentChance is null || AttackPlayerChance is null)
            return;
        // Without a time limit this is infinite, and the curves hold their ends.
        var progress = RoundTimer / roundTime;
        (IdleToWanderValue, BirdCollectiveAnger) = (IdleToWanderWeight.At(progress) * 100, AggressionScaling.At(progress) * 100);
        (BirdAttackEnvironmentChance, BirdAttackPlayerChance) =
            (AttackEnvironmentChance.At(progress) * 100, AttackPlayerChance.At(progress) * 100);
        BirdCollectiveSearchDistance += Clock.Delta / SecondsPerMetre;
    }

    protected override void OnDestroyed()
    {
        if (organiser != null) organiser.OnGameStart -= GameStarted;
    }
}
