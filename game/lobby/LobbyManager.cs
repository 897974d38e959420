/*
 * Keeps the one lobby manager and builds the parts that do the lobby's work. OnCreated claims the
 * static Instance and follows the platform's events; AddParts then runs once the platform is
 * initialised, and afterwards raises the actions that SetupAdd collected. Joining, creating or a
 * changed main user refreshes MeCache, and leaving a lobby clears the parts but keeps them for the
 * next one.
 */
using KZ.Platform.Lobby.Utils;
using LV.CorePlatform;
using Wire;

namespace KZ.Platform.Lobby;

/// <summary>The platform's lobby, in which players gather before a game. Its parts are null until the platform is initialised.</summary>
public sealed class LobbyManager : Component
{
    /// <summary>
    /// Static, so that actions can be registered before any manager exists.
    /// </summary>
    static Action? onSetupComplete;

    /// <summary>
    /// Set once by AddParts. Until then the part properties are null despite their types, so code
    /// that may run earlier has to check.
    /// </summary>
    bool _completedSetup;
    LobbyJoinEvents joinEvents = null!;

    public static LobbyManager? Instance { get; private set; }

    /// <summary>The platform's main user.</summary>
    public BaseUserInfo MeCache { get; private set; }

    public GameObject LobbyObject => GameObject;
    public LocalBruiserSetupTracker LocalBruisers { get; private set; } = null!;
    public LobbyPlayerManager Players { get; private set; } = null!;
    public OnlineBruiserSetupTracker OnlineBruisers { get; private set; } = null!;
    public LocalBruiserMessageSender BruiserMessageSender { get; private set; } = null!;
    public LobbyVoiceStates VoiceStates { get; private set; } = null!;
    public LobbyState LobbyStates { get; private set; } = null!;
    public LocalAccountManager LocalAccounts { get; private set; } = null!;
    public LobbyColourLocker ColourLocker { get; private set; } = null!;

    /// <summary>The members' pings; null unless that part has been put on the lobby object.</summary>
    public LobbyConnections? Connections => Get<LobbyConnections>();

    static bool IsSetUp => Instance != null && Instance._completedSetup;

    /// <summary>Runs an action when the parts exist: at once, or after the set-up.</summary>
    public static void SetupAdd(Action? action)
    {
        if (IsSetUp) action?.Invoke();
        else onSetupComplete += action;
    }

    /// <summary>Cancels an action that still waits.</summary>
    public static void SetupRemove(Action? action) => onSetupComplete -= action;

    /// <summary>Reads the main user from the platform again.</summary>
    public void UpdateUser()
    {
        if (BasePlatformManager.Instance != null) MeCache = BasePlatformManager.Instance.GetUserBaseInfo();
        // Players is still null when OnCreated calls this before the parts are added.
        if (Players != null) Players.UpdateMessageUserInfo();
    }

    /// <summary>
    /// Fits the event that passes a flag; the user is read again whichever value it has.
    /// </summary>
    public void UpdateUser(bool signedIn) => UpdateUser();

    protected override void OnCreated()
    {
        if (Instance != null)
        {
            // A second manager goes before it subscribes to anything, and Instance stays with the
            // first.
            Destroy();
            Debug.LogError("[LobbyManager] Manager already set: Destroying new");
            return;
        }
        Instance = this;
        PlatformEvents.OnPlatformInitializedEvent += AddParts;
        PlatformEvents.OnLobbyLeftEvent += ClearParts;
        PlatformEvents.OnLobbyCreatingEvent += UpdateUser;
        PlatformEvents.OnLobbyJoiningEvent += UpdateUser;
        PlatformEvents.OnLobbyJoinedEvent += UpdateUser;
        PlatformEvents.OnMainUserStateEvent += UpdateUser;
        UpdateUser();
        // If the platform was ready before this component, its event may already have passed, so
        // the parts are added directly. A later event does no harm, as AddParts returns when set
        // up.
        if (BasePlatformManager.Initialized) AddParts();
    }

    protected override void OnDestroyed()
    {
        // Removing a handler that was never added does nothing, so a rejected second manager
        // leaves the first one's subscriptions alone.
        PlatformEvents.OnPlatformInitializedEvent -= AddParts;
        PlatformEvents.OnLobbyLeftEvent -= ClearParts;
        PlatformEvents.OnLobbyCreatingEvent -= UpdateUser;
        PlatformEvents.OnLobbyJoiningEvent -= UpdateUser;
        PlatformEvents.OnLobbyJoinedEvent -= UpdateUser;
        PlatformEvents.OnMainUserStateEvent -= UpdateUser;
    }

    void AddParts()
    {
        if (_completedSetup) return;
        // The order matters: a part's OnCreated can reach only the parts added above it.
        joinEvents = GameObject.Add<LobbyJoinEvents>();
        LocalBruisers = GameObject.Add<LocalBruiserSetupTracker>();
        Players = GameObject.Add<LobbyPlayerManager>();
        OnlineBruisers = GameObject.Add<OnlineBruiserSetupTracker>();
        BruiserMessageSender = GameObject.Add<LocalBruiserMessageSender>();
        VoiceStates = GameObject.Add<LobbyVoiceStates>();
        LobbyStates = GameObject.Add<LobbyState>();
        LocalAccounts = GameObject.Add<LocalAccountManager>();
        ColourLocker = GameObject.Add<LobbyColourLocker>();
        if (DevelopmentTestServer.Enabled) GameObject.Add<DevelopmentTestServer>();
        // Set before the waiting actions run, so that a SetupAdd made by one of them runs at once
        // instead of joining a list already taken.
        _completedSetup = true;
        var waiting = onSetupComplete;
        // Emptied before raising, so that no action stays registered for a second run.
        onSetupComplete = null;
        SafeCall.Raise(waiting);
        // Repeated because the call in OnCreated came before Players existed and could not update
        // its message.
        UpdateUser();
    }

    void ClearParts()
    {
        // A lobby can be left before the parts exist, and the loop below would then meet null.
        if (!_completedSetup) return;
        // Beginning with joinEvents stops the slot requests before Players is cleared.
        LobbyPart[] parts =
        [
            joinEvents, Players, OnlineBruisers, LocalBruisers, BruiserMessageSender, VoiceStates, LobbyStates, LocalAccounts, ColourLocker,
        ];
        foreach (var part in parts) part.ClearData();
        // AddParts does not create this part, so it is looked up and may be missing.
        Connections.Live()?.ClearData();
        if (!NetworkClient.active) KZPlatformUtils.SignoutNoneMain();
    }

    /// <summary>
    /// Clears static fields only; an existing manager keeps its event subscriptions until
    /// OnDestroyed.
    /// </summary>
    internal static void ResetStatics()
    {
        Instance = null;
        onSetupComplete = null;
    }
}
