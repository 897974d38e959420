using KZ;
using KZ.Core;
using KZ.Game.PlayArea;
using KZ.NetworkedInput;
using KZ.UI.Menu;
using Skein.Utils;
using Wire;

namespace Voriz;

// How a bruiser comes to life, what it does in each step and frame, and how it goes.
partial class Actor
{
    /// <summary>Seconds between two searches for something interesting.</summary>
    const float TargetUpdateFrequency = 0.5f;

    static bool missesManager;

    float timeSinceTarget = TargetUpdateFrequency;

    /// <summary>When the last hit came, and how many parts it has met.</summary>
    double lastBlow;
    int blows;

    protected override void OnAttached()
    {
        statusHandeler = Get<StatusHandeler>()!;
        effectsHandeler = Get<EffectsHandeler>()!;
        effectsHandeler.actor = this;
        inputHandler = Get<InputState>();
        movementHandeler = new MovementHandeler(this);
        bodyHandeler = Get<BodyHandeler>()!;
        bodyHandeler.Setup(this);
    }

    protected override void OnCreated()
    {
        GameObject.Name = $"Actor [CrewID: {_crewID}] [PlayerID: {playerID}]";
        targetingHandeler = new GameObject("helper_targetingSphere", Transform.Find("helpers")).Add<TargetingHandeler>();
        targetingHandeler.actor = this;
        AssignControlHandler();
        if (RandomVoice) voice = GetRandomVoice(_controlledBy == ControlledTypes.Human, _controlledBy == ControlledTypes.AI);
        _ActorCache.Add(this);
        initialized = true;
        OnActorSetup?.Invoke(this);
    }

    protected override void OnStarted()
    {
        MasterBreakCache.CacheActor(this);
        (isLocalPlayer && !NetUtils.IsLocalGame ? _LocalActors : _RemoteActors).Add(this);
        Run(DressThenPlay());
    }

    IEnumerator<Wait> DressThenPlay()
    {
        if (!IgnoreNetworkSetup) yield return Wait.For(FirstDress());
        OnNewActorSetup?.Invoke(this);
    }

    protected override void OnDestroyed()
    {
        MasterBreakCache.UncacheActor(this);
        StopListening();
        _LocalActors.Remove(this);
        _RemoteActors.Remove(this);
        if (_ActorCache.Remove(this)) OnActorDestroyed?.Invoke(this);
    }

    /// <summary>Gives the bruiser a new driver, as its control type asks for.</summary>
    void AssignControlHandler()
    {
        if (_controlledBy == ControlledTypes.Animation && inputHandler == null) inputHandler = GameObject.Add<InputState>();
        controlHandeler = _controlledBy == ControlledTypes.AI ? new ControlHandeler(this) : new ControlHandeler_Human(this);
        controlHandeler.idleTimer = Dice.Shared.Range(-30f, 0f);
        controlHandeler.direction = bodyHandeler.Chest.Forward;
    }

    protected override void OnStep()
    {
        if (!AreDisabled)
        {
            controlHandeler.GetInput();
            UpdateState();
        }
        if (!PauseManager.IsPaused) movementHandeler.Emote();
    }

    /// <summary>The global manager stops everybody; without one all play on, and it is said once.</summary>
    static bool AreDisabled
    {
        get
        {
            if (GlobalManager.I != null) return GlobalManager.I.disableActors;
            if (!missesManager) LogLV.LogFormatW("There is no global manager that could stop the bruisers.");
            missesManager = true;
            return false;
        }
    }

    void UpdateState()
    {
        movementHandeler.stateChange = _actorState != lastActorState;
        switch (_actorState)
        {
            case ActorState.Dead: movementHandeler.Dead(); break;
            case ActorState.Unconscious: movementHandeler.Unconscious(); break;
            case ActorState.Stand: movementHandeler.Stand(); break;
            case ActorState.Run: movementHandeler.Run(); break;
            case ActorState.Jump: movementHandeler.Jump(); break;
            case ActorState.Fall: movementHandeler.Fall(); break;
            case ActorState.Climb: movementHandeler.Climb(); break;
            case ActorState.Swim: movementHandeler.Swim(); break;
            case ActorState.Drive: movementHandeler.Drive(); break;
            case ActorState.Idle: movementHandeler.Idle(); break;
        }
        // Read anew: the movement itself may have changed the state, and that is no change for the next step.
        lastActorState = _actorState;

        if (_actorState is ActorState.Jump or ActorState.Fall)
        {
            applyedForce = 0.5f;
            return;
        }
        if (IsLimp)
        {
            applyedForce = 0.1f;
            inputSpamForceModifier = 1;
        }
        applyedForce = Math.Clamp(applyedForce + 0.5f * Clock.Step, 0.01f, 1);
        inputSpamForceModifier = Math.Clamp(inputSpamForceModifier + 0.5f * Clock.Step, 0.01f, 1);
    }

    protected override void OnFrame()
    {
        if (!IsLimp && DrawBruiser)
        {
            timeSinceTarget += Clock.Delta;
            if (timeSinceTarget >= TargetUpdateFrequency)
            {
                timeSinceTarget = 0;
                targetingHandeler.FindTargets();
            }
            Speak();
            if (PlayAreaCache.InPlayArea(bodyHandeler.Chest.Position) is null)
            {
                statusHandeler.TryKill(true);
                deathType = DeathType.Falling;
            }
        }
        effectsHandeler.UpdateFaceState();
        targetingHandeler.FindVoiceTriggers();
    }

    /// <summary>One fist meets head, chest and arms at once: the later parts add less and less to the push.</summary>
    internal float ShareOfBlow()
    {
        if (Clock.StepNow - lastBlow > 0.1) blows = 0;
        lastBlow = Clock.StepNow;
        return 1f / ++blows;
    }
}
