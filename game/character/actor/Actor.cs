using KZ.NetworkedInput;
using Wire;

namespace Voriz;

/// <summary>
/// The bruiser, as everybody else knows it: who it is, what state it is in, and the parts that do the work. Its state changes
/// on the server only; clients hear of it.
/// </summary>
public sealed partial class Actor : NetworkBehaviour
{
    /// <summary>Each value is a bit, but a bruiser is in exactly one state.</summary>
    [Flags]
    public enum ActorState
    {
        Dead = 1, Unconscious = 2, Stand = 4, Run = 8, Jump = 16, Fall = 32, Climb = 64, Swim = 128, Drive = 256, Idle = 512,
    }

    /// <summary>Who drives it; a puppet of menus and scripts is an animation.</summary>
    public enum ControlledTypes { Animation, AI, Human }

    /// <summary>The voices: twelve for players, four for computer bruisers.</summary>
    public enum Voice { TUM, DOF, GOO, BOO, DEE, OOK, OLO, YEE, HUG, UYU, WUB, YUP, NPC_01, NPC_02, NPC_03, NPC_04 }

    public enum DeathType { Default, Falling }

    public delegate void ActorStateHandler(Actor actor, int connectionID, ActorState state);
    public delegate void CrewIDChanged(int newID);
    public delegate void ActorSetup(Actor actor);
    public delegate void SetPrimaryColor(Colour value);

    /// <summary>The key of the name tag's template.</summary>
    public const string NAMEBAR_PATH = "NameBar";

    const uint CrewBit = 1, AiBit = 2, ControllerBit = 4, StateBit = 8;

    static readonly List<Actor> _LocalActors = [], _RemoteActors = [], _ActorCache = [];

    /// <summary>This device's players in an online game; empty in a local game.</summary>
    public static List<Actor> LocalPlayers => _LocalActors;

    /// <summary>Every other bruiser; in a local game all of them.</summary>
    public static List<Actor> RemoteActors => _RemoteActors;

    /// <summary>Every bruiser of the process.</summary>
    public static List<Actor> CachedActors => _ActorCache;

    public static event ActorStateHandler? OnActorStateChangedServer, OnActorStateChangedClient;

    /// <summary>A bruiser has its parts and its driver.</summary>
    public static event Action<Actor>? OnActorSetup;
    public static event Action<Actor>? OnActorDestroyed;

    /// <summary>A bruiser is dressed and ready to play.</summary>
    public static event ActorSetup? OnNewActorSetup;

    public event CrewIDChanged? OnCrewIDUpdated;
    public event SetPrimaryColor? OnPrimaryColorSet, OnCostumeColorChanged;

    /// <summary>The camera keeps this bruiser in the picture.</summary>
    public bool isTrackedByCamera = true;

    /// <summary>Damage and waking work on this peer even where no server runs.</summary>
    public bool _overrideNetworkAuthority;

    /// <summary>A puppet of a menu or tool: it takes no part in the session.</summary>
    public bool IgnoreNetworkSetup;

    /// <summary>The input user that drives a human bruiser.</summary>
    public InputUser InputPlayer = InputUser.None;

    /// <summary>The present strength of the muscles: a hit or a fall takes it, and it comes back within two seconds.</summary>
    public float applyedForce = 1;

    /// <summary>Scales strikes and jumps.</summary>
    public float inputSpamForceModifier = 1;

    public float _punchDamageModifer = 1, _punchForceModifer = 1;
    public DeathType deathType;

    public ControlHandeler controlHandeler = null!;
    public TargetingHandeler targetingHandeler = null!;
    public BodyHandeler bodyHandeler = null!;
    public MovementHandeler movementHandeler = null!;
    public StatusHandeler statusHandeler = null!;
    public EffectsHandeler effectsHandeler = null!;

    /// <summary>The inputs that the driver reads; null for some puppets.</summary>
    public InputState? inputHandler;

    int _crewID, _controllerID = -1;
    bool _aiMember;
    ActorState _actorState = ActorState.Stand;
    Action<ActorState>? stateHook;
    ControlledTypes _controlledBy = ControlledTypes.Human;

    /// <summary>The state that the step before this one ended with.</summary>
    public ActorState lastActorState { get; private set; }

    /// <summary>The real time of the physics step in which the state last changed.</summary>
    public double lastActorStateChange { get; private set; }

    /// <summary>All is set up; steps and frames count from now on.</summary>
    public bool initialized { get; private set; }

    /// <summary>The connection that the bruiser's player sits at.</summary>
    public int playerID { get => _playerID; set => _playerID = value; }

    public int crewID
    {
        get => _crewID;
        set => Network_crewID = value;
    }

    /// <summary>Scale the damage and the push of this bruiser's punches.</summary>
    public float punchDamageModifer => _punchDamageModifer;
    public float punchForceModifer => _punchForceModifer;

    public bool IsAI
    {
        get => _aiMember;
        set => Network_aiMember = value;
    }

    /// <summary>The input user of a player, or the number of a computer bruiser.</summary>
    public int controllerID
    {
        get => _controllerID;
        set
        {
            Network_controllerID = value;
            ControllerIDChanged(value);
        }
    }

    public ControlledTypes ControlledBy
    {
        get => _controlledBy;
        set
        {
            _controlledBy = value;
            if (_bodySetup) AssignControlHandler();
        }
    }

    /// <summary>What the bruiser does. Only the server can change it.</summary>
    public ActorState actorState
    {
        get => _actorState;
        set
        {
            if (value == _actorState || !NetworkServer.active) return;
            Network_actorState = value;
            lastActorStateChange = Clock.StepRealNow;
            OnActorStateChangedServer?.Invoke(this, ClientId, _actorState);
        }
    }

    /// <summary>Dead or knocked out.</summary>
    public bool IsLimp => _actorState is ActorState.Dead or ActorState.Unconscious;

    /// <summary>A player of this device, in an online game too.</summary>
    public bool IsLocal => isLocalPlayer && !_aiMember;

    /// <summary>Forgets everybody who listens to changes of state.</summary>
    public static void FlushEvent() => OnActorStateChangedServer = OnActorStateChangedClient = null;

    internal static void ResetStatics()
    {
        _LocalActors.Clear();
        _RemoteActors.Clear();
        _ActorCache.Clear();
        missesManager = false;
        FlushEvent();
        OnActorSetup = OnActorDestroyed = null;
        OnNewActorSetup = null;
    }
}
