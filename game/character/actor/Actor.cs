using KZ.NetworkedInput;
using Wire;

namespace Voriz;

/// <summary>
/// A bruiser: its identity, its state, and the handlers that do the work, such as <see cref="ControlHandeler"/>, which decides what it
/// does, and <see cref="MovementHandeler"/>, which moves it. The server alone changes the state, and clients receive it.
/// </summary>
public sealed partial class Actor : NetworkBehaviour
{
    /// <summary>Each value is a bit, but a bruiser is in exactly one state.</summary>
    [Flags]
    public enum ActorState
    {
        Dead = 1, Unconscious = 2, Stand = 4, Run = 8, Jump = 16, Fall = 32, Climb = 64, Swim = 128, Drive = 256, Idle = 512,
    }

    /// <summary>The kinds of driver. Menus and scripts use a puppet, which is called an animation.</summary>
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

    /// <summary>The players of this machine in an online game. Empty in a game on one machine.</summary>
    public static List<Actor> LocalPlayers => _LocalActors;

    /// <summary>All other bruisers. In a game on one machine these are all bruisers.</summary>
    public static List<Actor> RemoteActors => _RemoteActors;

    /// <summary>All bruisers of the process.</summary>
    public static List<Actor> CachedActors => _ActorCache;

    public static event ActorStateHandler? OnActorStateChangedServer, OnActorStateChangedClient;

    /// <summary>Raised when a bruiser has its parts and its driver.</summary>
    public static event Action<Actor>? OnActorSetup;
    public static event Action<Actor>? OnActorDestroyed;

    /// <summary>Raised when a bruiser is dressed and ready to play.</summary>
    public static event ActorSetup? OnNewActorSetup;

    public event CrewIDChanged? OnCrewIDUpdated;
    public event SetPrimaryColor? OnPrimaryColorSet, OnCostumeColorChanged;

    /// <summary>Whether the camera keeps the bruiser in the picture.</summary>
    public bool isTrackedByCamera = true;

    /// <summary>Lets damage and waking work on this machine, also where no server runs.</summary>
    public bool _overrideNetworkAuthority;

    /// <summary>Keeps the bruiser out of the session, as for a puppet in a menu or tool.</summary>
    public bool IgnoreNetworkSetup;

    /// <summary>The input user that controls a player's bruiser.</summary>
    public InputUser InputPlayer = InputUser.None;

    /// <summary>The current strength of the muscles, from 0 to 1. Hits and falls reduce it, and it recovers within two seconds.</summary>
    public float applyedForce = 1;

    /// <summary>A factor on strikes and jumps.</summary>
    public float inputSpamForceModifier = 1;

    public float _punchDamageModifer = 1, _punchForceModifer = 1;
    public DeathType deathType;

    public ControlHandeler controlHandeler = null!;
    public TargetingHandeler targetingHandeler = null!;
    public BodyHandeler bodyHandeler = null!;
    public MovementHandeler movementHandeler = null!;
    public StatusHandeler statusHandeler = null!;
    public EffectsHandeler effectsHandeler = null!;

    /// <summary>The inputs that the driver reads. Null for some puppets.</summary>
    public InputState? inputHandler;

    int _crewID, _controllerID = -1;
    bool _aiMember;
    ActorState _actorState = ActorState.Stand;
    Action<ActorState>? stateHook;
    ControlledTypes _controlledBy = ControlledTypes.Human;

    /// <summary>The state at the end of the last step.</summary>
    public ActorState lastActorState { get; private set; }

    /// <summary>The real time of the physics step in which the state last changed.</summary>
    public double lastActorStateChange { get; private set; }

    /// <summary>Whether the set-up is complete. Steps and frames have no effect before that.</summary>
    public bool initialized { get; private set; }

    /// <summary>The id of the player's connection.</summary>
    public int playerID { get => _playerID; set => _playerID = value; }

    public int crewID
    {
        get => _crewID;
        set => Network_crewID = value;
    }

    /// <summary>Factors on the damage and the push of this bruiser's punches.</summary>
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

    /// <summary>The state of the bruiser. Only the server can change it.</summary>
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

    /// <summary>Whether the bruiser is dead or knocked out.</summary>
    public bool IsLimp => _actorState is ActorState.Dead or ActorState.Unconscious;

    /// <summary>Whether the bruiser belongs to a player of this machine, also in an online game.</summary>
    public bool IsLocal => isLocalPlayer && !_aiMember;

    /// <summary>Removes all subscribers of the events for changes of state.</summary>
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
