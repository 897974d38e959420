using System.Globalization;
using Skein.Components;
using Lumbervane.Common;
using Wire;

namespace KZ.Game.Critters;

/// <summary>The number of birds that attack an object, and the node to which all of them take it.</summary>
public record struct AttackTargetTracker(int CrittersAttacking, MovementNode? TargetNode);

/// <summary>Directs the birds of a stage on the server: it wakes them, raises their anger, and finds targets and routes for them.</summary>
public sealed partial class CritterEscalationManager : Component
{
    /// <summary>The seconds in which the birds' range of sight grows by a metre.</summary>
    const float SecondsPerMetre = 7.5f;

    public bool useBirds;
    public BirdActor?[]? birds;

    /// <summary>The layers of bruisers, and of toys that birds take.</summary>
    public int ActorLayerMask, EnvironmentLayerMask;

    /// <summary>Half the size of the box around this object that targets must lie in.</summary>
    public Vector3 ValidTargetExtents;
    public float xmin, xmax, ymin, ymax, zmin, zmax;

    /// <summary>The length of the round, and the time since the start of this manager, in seconds.</summary>
    public float roundTime, RoundTimer;

    /// <summary>The delay before the first bird may wake, in seconds: its range, and the value for this round.</summary>
    public float birdMinStartDelay, birdMaxStartDelay, birdStartDelay;

    /// <summary>Maps a random number from 0 to 1 to the share of the rest of the round after which a bird wakes.</summary>
    public Curve? SpawnDelayWeighting;

    /// <summary>Probabilities from 0 to 1, over the progress of the round.</summary>
    public Curve? IdleToWanderWeight, AggressionScaling, AttackEnvironmentChance, AttackPlayerChance;

    /// <summary>The current values of the probabilities above, in percent.</summary>
    public float IdleToWanderValue, BirdCollectiveAnger, BirdAttackEnvironmentChance, BirdAttackPlayerChance;

    public float BirdStartingSearchDistance = 3, BirdCollectiveSearchDistance;

    /// <summary>The probability, in percent, that a bird drops a toy on a bruiser instead of carrying it off.</summary>
    public float birdDropOnTargetChance;

    public int birdTriggerCounter;
    public Dictionary<GameObject, AttackTargetTracker>? AttackTargetTrackers;

    readonly List<InteractableObjectData> candidates = [];
    NetRoundOrganiser? organiser;

    /// <summary>Chooses at random when each bird wakes.</summary>
    public void GameStarted()
    {
        if (!useBirds || birds is null) return;
        ArrayX.Shuffle(birds);
        birdStartDelay = Dice.Shared.Range(birdMinStartDelay, birdMaxStartDelay);
        foreach (var bird in birds)
        {
            if (bird == null || SpawnDelayWeighting is null) return;
            var weight = SpawnDelayWeighting.At(Dice.Shared.Unit());
            bird._BirdManager = this;
            bird.Name = weight.ToString(CultureInfo.InvariantCulture);
            bird.Later(bird.StartBird, birdStartDelay + (roundTime - birdStartDelay) * weight);
        }
    }

    /// <summary>Wakes the next bird. The first call wakes the second one.</summary>
    public void SpawnBird()
    {
        birdTriggerCounter++;
        birds?.ElementAtOrDefault(birdTriggerCounter).Live()?.SetBirdActive(true);
    }

    /// <summary>Empty, for developers' experiments.</summary>
    public void TestCase() { }

    public bool TargetValid(Vector3 position) => position.X >= xmin && position.X <= xmax && position.Y >= ymin && position.Y <= ymax
        && position.Z >= zmin && position.Z <= zmax;

    /// <summary>Chooses a random target within range: a part of a bruiser, or another object.</summary>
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

    /// <summary>The node to which an object is taken. The first bird's choice holds for as long as any bird attacks the object.</summary>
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
        // Without a time limit the progress is infinite, and the curves keep their last values.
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
