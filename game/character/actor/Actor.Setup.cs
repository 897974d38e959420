using KZ;
using KZ.NetworkedInput;
using Skein.Utils;
using Wire;

namespace Voriz;

// How a bruiser is set up and destroyed.
partial class Actor
{
    /// <summary>Whether the bruiser is set up when it is created. Otherwise that happens at its start, and it gets no muscles.</summary>
    public bool initializeOnStart = true;

    /// <summary>Whether the bruiser is a puppet, whatever its control type says.</summary>
    public bool _overrideDummyActor;

    /// <summary>The canvas that points at the players. A scene gets one, together with its first player.</summary>
    public Template? TrackingCanvas;

    /// <summary>The tuning for the time in which a computer controls the bruiser.</summary>
    public AIProfile? _aiProfile;

    bool _bodySetup, _setupActorComplete;

    /// <summary>Restores the values that the AI profile has changed.</summary>
    Action? restoreTuning;

    /// <summary>Finds the handlers, sets up the rig and gives the bruiser its driver. Each part of this happens once only.</summary>
    public void Setup()
    {
        GetRefrences();
        SetupBodyHandeler();
        SetupActor();
        initialized = true;
    }

    /// <summary>Finds the bruiser's other components.</summary>
    public void GetRefrences()
    {
        bodyHandeler = Get<BodyHandeler>() is { } rig ? rig : GameObject.Add<BodyHandeler_HumanoidMediumEctomorph>();
        bodyHandeler.localTransform = Transform;
        bodyHandeler.actor = this;
        statusHandeler = Get<StatusHandeler>()!;
        effectsHandeler = Get<EffectsHandeler>()!;
        effectsHandeler.actor = this;
        inputHandler = Get<InputState>();
    }

    public void SetupBodyHandeler()
    {
        if (_bodySetup) return;
        _bodySetup = true;
        bodyHandeler.Setup();
    }

    /// <summary>Gives the bruiser its name, driver, targeting and voice.</summary>
    public void SetupActor()
    {
        if (_setupActorComplete) return;
        if (_overrideDummyActor) _controlledBy = ControlledTypes.Animation;
        if (!IsAI && TrackingCanvas != null && Find.ByTag("TrackingCanvas") == null) TrackingCanvas.Instantiate();
        AssignControlHandler();
        GameObject.Name = $"Actor [CrewID: {_crewID}] [PlayerID: {playerID}]";
        SetupTargetingSphere(bodyHandeler.Head.PartTransform, bodyHandeler.Hips.PartTransform, bodyHandeler.Chest.PartTransform);
        if (RandomVoice) voice = GetRandomVoice(_controlledBy == ControlledTypes.Human, _controlledBy == ControlledTypes.AI);
        _setupActorComplete = true;
        OnActorSetup?.Invoke(this);
    }

    /// <summary>Gives the bruiser a new driver, which depends on its control type.</summary>
    public void AssignControlHandler()
    {
        if (_controlledBy == ControlledTypes.Animation && inputHandler == null) inputHandler = GameObject.Add<InputState>();
        controlHandeler = _controlledBy == ControlledTypes.AI ? new ControlHandeler_Computer(this) : new ControlHandeler_Human(this);
        controlHandeler.idleTimer = Dice.Shared.Range(-30f, 0f);
        controlHandeler.direction = bodyHandeler.Chest.Forward;
        if (_controlledBy != ControlledTypes.AI)
        {
            restoreTuning?.Invoke();
            restoreTuning = null;
        }
        else if (_aiProfile != null)
        {
            restoreTuning ??= AIProfile.Remember(this);
            _aiProfile.ProcessActor(this, playerCount: 1, difficultyModifer: 1);
        }
    }

    /// <summary>Creates the targeting, which measures from an upper and a lower part.</summary>
    public void SetupTargetingSphere(Transform upperTargeter, Transform lowerTargeter, Transform parent)
    {
        var sphere = new GameObject("helper_targetingSphere", Transform.Find("helpers"));
        sphere.Transform.Position = parent.Position;
        targetingHandeler = sphere.Add<TargetingHandeler>(targeting =>
        {
            (targeting.tUpper, targeting.cUpper) = (upperTargeter, upperTargeter.Get<Collider>()!);
            (targeting.tLower, targeting.cLower) = (lowerTargeter, lowerTargeter.Get<Collider>()!);
            targeting.actor = this;
            targeting.initialized = true;
        });
    }

    // Set up here so that the rig is complete before any other component of the bruiser is created.
    protected override void OnAttached()
    {
        GetRefrences();
        SetupBodyHandeler();
        if (initializeOnStart) movementHandeler = new MovementHandeler_HumanoidMediumEctomorph(this);
    }

    protected override void OnCreated()
    {
        ListenToCostume();
        if (!initializeOnStart) return;
        _ActorCache.Add(this);
        Setup();
    }

    protected override void OnEnabled()
    {
        DisableColliders();
        if (!NetworkServer.active) return;
        foreach (var volume in PushVolumeCacher.Volumes) volume.RegisterActorRBs(this);
        if (ActorManager.Instance != null) ActorManager.Instance.AddActorTransform(Transform, this);
    }

    protected override void OnDisabled()
    {
        foreach (var volume in PushVolumeCacher.Volumes) volume.UnregisterActorRBs(this);
        if (ActorManager.Instance != null) ActorManager.Instance.RemoveActorTransform(Transform);
    }

    protected override void OnStarted()
    {
        MasterBreakCache.CacheActor(this);
        if (isLocalPlayer && !NetUtils.IsLocalGame) AddToLocals();
        else _RemoteActors.Add(this);
        Setup();
        Run(DressThenPlay());
    }

    IEnumerator<Wait> DressThenPlay()
    {
        if (!IgnoreNetworkSetup) yield return Wait.For(FirstDress());
        if (!initializeOnStart) yield break;
        Scenes.ActiveChanged += OnSceneChanged;
        OnSceneChanged(Scenes.Active, Scenes.Active);
        OnNewActorSetup?.Invoke(this);
        IntroducePlayer();
    }

    void OnSceneChanged(Scene previous, Scene next) =>
        movementHandeler.armCheeringForce = next.Name.Equals("menu", StringComparison.OrdinalIgnoreCase) ? 5 : 100;

    protected override void OnDestroyed()
    {
        Scenes.ActiveChanged -= OnSceneChanged;
        MasterBreakCache.UncacheActor(this);
        StopListening();
        _LocalActors.Remove(this);
        _RemoteActors.Remove(this);
        _ActorCache.Remove(this);
        KZ.Game.KZLanzamientoGrupal.Forget(this);
        OnActorDestroyed?.Invoke(this);
    }
}
