using System.Globalization;
using KZ.FSM;
using KZ.FSM.Bird;
using Voriz;
using static InteractableObject;

namespace KZ.Game.Critters;

/// <summary>A gull, a ragdoll of five bodies. Its state machine decides on the server, and its states call the methods here.</summary>
/// <remarks>The step runs after the state machine's, since the states compare its position with that of the last step.</remarks>
[CallOrder(1)]
public sealed partial class BirdActor : Component
{
    /// <summary>The seconds after which the gull gives up on a node, and after which it drops its load.</summary>
    public const float ROUTE_RECALC_TIME = 4, STOP_CARRY_TIME = 4;

    const float WingSpin = 100;

    /// <summary>Health regenerates by one a second.</summary>
    public float health, maxHealth, maxUnconsciousTime;

    public bool birdActive;

    /// <summary>The seconds of wandering, of perching, and between two pecks or hops.</summary>
    public float MinWanderTime = 2, MaxWanderTime = 10, MinPerchTime = 1, MaxPerchTime = 10, MinPerchActionTime = 0.5f, MaxPerchActionTime =
        2;

    /// <summary>
    /// The distance at which a bruiser scares the gull off its perch, and the one within which it attacks again after a knock-out.
    /// </summary>
    public float fleeDistance, reviveSearchDistance;

    /// <summary>The anger that each scare adds, in percentage points, and the gull's own anger.</summary>
    public float FleeAnger = 0.25f, LocalAnger;

    public Body? body, leftWing, rightWing, tail, beak;

    /// <summary>The interaction record of the beak.</summary>
    public InteractableObject? interactableObject;

    public BirdFSM? birdMachine;
    public BirdNetworker? birdNetworker;

    /// <summary>The manager of the stage's birds. Null until the round starts.</summary>
    public CritterEscalationManager? _BirdManager;

    public Vector3 positionatLastUpdate;

    /// <summary>Whether all parts have been found.</summary>
    public bool setup;

    public BirdStateID GetCurrentState() => birdMachine != null ? birdMachine.currentStateId : BirdStateID.Sleeping;

    public void StartBird() => SetBirdActive(true);

    public void SetBirdActive(bool active)
    {
        Change(active ? BirdStateID.Idle : BirdStateID.Sleeping);
        birdActive = active;
    }

    /// <summary>Wakes the gull after a delay, and names it after those seconds.</summary>
    public void SetupStartDelay(float delay)
    {
        Name = delay.ToString(CultureInfo.InvariantCulture);
        Later(StartBird, delay);
    }

    public void SetHealth(float value) => health = value;

    public void RegenHealth()
    {
        if (birdMachine != null && birdMachine.currentStateId != BirdStateID.Unconscious)
            health = Math.Clamp(health + Clock.Step, 0, maxHealth);
    }

    /// <summary>Knocks the gull out when it has no health left.</summary>
    public void CheckHealth()
    {
        if (health > 0 || birdMachine == null) return;
        Change(BirdStateID.Unconscious);
        idleNode = null;
        SetDamageModifier(Damage.Critter);
        if (knockoutAudioData != null) Play(knockoutAudioData.GetClip());
    }

    /// <summary>Takes the damage of a contact. A bruiser's blow makes that bruiser the gull's target.</summary>
    public void CheckDamage(in Contact contact)
    {
        if (!InteractableObjectManager.HasInstance || InteractableObjectManager.Instance
            .GetInteractableObjectFromTransform(contact.OtherObject.Transform,
                InteractableObjectSearchType.DamageDealing) is not { } record)
            return;
        if (record.actor != null && record.damageModifier != Damage.Default) SetTarget(record.actor);
        if (record.damageModifier != Damage.Critter) health -= HitDamage.Of(contact);
    }

    /// <summary>Sets the kind of damage that the beak deals.</summary>
    public void SetDamageModifier(Damage kind)
    {
        if (interactableObject != null) interactableObject.damageModifier = kind;
    }

    /// <summary>Whether a bruiser is too near. Each time this makes the gull a little angrier.</summary>
    public bool ShouldFlyAway()
    {
        if (body == null || !InteractableObjectManager.HasInstance) return false;
        foreach (var record in InteractableObjectManager.Instance.targetsForCritters)
        {
            if (record is null) return false;
            if (record.cachedRigidbody.Live() is not { } part || part == body || record.actor == null) continue;
            if (Vector3.Distance(part.Position, body.Position) >= fleeDistance) continue;
            LocalAnger += FleeAnger;
            return true;
        }
        return false;
    }

    public void UpdateNetworkState(int stateId)
    {
        if (birdNetworker != null) birdNetworker.BirdActorState = stateId;
    }

    /// <summary>Enters the state that the server has sent. Runs on remote clients.</summary>
    public void SetClientState(int stateId)
    {
        if (StateMachine.IsClient) Change((BirdStateID)stateId);
    }

    internal void Change(BirdStateID state)
    {
        if (birdMachine != null) birdMachine.SetStateByID(state);
    }

    // Done here because the state machine starts first, and its first state needs the parts.
    protected override void OnAttached() => FindParts();

    protected override void OnStarted()
    {
        if (birdNetworker == null) birdNetworker = Get<BirdNetworker>();
        if (!FindParts()) return;
        leftWing!.SpinLimit = rightWing!.SpinLimit = WingSpin;
        flapTimer = Dice.Shared.Range(0, 0.5f);
        setup = true;
        birdActive = false;
        activeMovementNodes = [];
        if (StateMachine.IsServer && birdMachine != null) birdMachine.onStateChange += BirdMachine_onStateChange;
    }

    protected override void OnStep()
    {
        if (!StateMachine.IsServer || !setup || birdMachine == null || body == null) return;
        RegenHealth();
        TimeSinceLastNode += Clock.Step;
        if (critterTarget != null && !IsWorthChasing(critterTarget)) Change(BirdStateID.Idle);
        positionatLastUpdate = body.Position;
    }

    protected override void OnDestroyed()
    {
        if (birdMachine != null) birdMachine.onStateChange -= BirdMachine_onStateChange;
    }

    void BirdMachine_onStateChange(int stateId) => UpdateNetworkState(stateId);

    bool IsWorthChasing(GameObject target) => _BirdManager != null && _BirdManager.TargetValid(target.Transform.Position)
        && !(targetActor != null && targetActor.actorState == Actor.ActorState.Dead);

    /// <summary>Whether all five bodies have been found.</summary>
    bool FindParts()
    {
        if (birdMachine == null) birdMachine = Get<BirdFSM>();
        if (!Found(ref body, "bird_body_collider") || !Found(ref leftWing, "bird_leftWing_collider")
            || !Found(ref rightWing, "bird_rightWing_collider") || !Found(ref tail, "bird_tail_collider")
            || !Found(ref beak, "bird_beak_collider"))
            return false;
        if (interactableObject == null) interactableObject = beak!.Get<InteractableObject>();
        skin = Get<SkinnedRenderer>();
        return true;

        bool Found(ref Body? part, string name) => (part = part.Live() ?? this.Part(name)) != null;
    }
}
