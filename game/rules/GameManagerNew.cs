using KZ.Config;
using KZ.Gamemodes;
using KZ.Networking.Delegates;
using KZ.Networking.Model;
using KZ.Networking.Objects;
using Skein.Components;
using Skein.Components.Server;
using Skein.Contexts;
using Skein.Messaging;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;
using Voriz;
using Wire;
using static KZ.Networking.Messaging.MessageCodes;

namespace KZ.Game;

/// <summary>The server's match: it plays a rotation of stages and modes, and tells the clients through the model.</summary>
/// <remarks>
/// This file holds the rotation. "Gate" decides when a loaded stage starts; there, "Rooms" and "Matchmade" answer for their kinds of
/// game. "Rounds" plays the stage and ends the match.
/// </remarks>
public sealed partial class GameManagerNew : NetServerGameManager
{
    const int LowTimeSeconds = 30;

    public enum GameType { Local, LocalServer, PHosted, Matchmaker }

    [Flags]
    public enum GameState
    {
        Inactive = 0, ServerChangingScene = 1, WaitingForClientsToLoad = 2, GameSetup = 4, PreStartCountdown = 8, Active = 16,
        PostGame = 32, DisplayingScores = 64, GameEnded = 128,
    }

    GameConfig? activeConfigIndex;

    public static GameManagerNew? Instance { get; private set; }

    /// <summary>Raised while the game manager is being created, so that a menu can install its rotation.</summary>
    public static event Handler? OnGameManagerCreated;

    public static event Handler? OnRoundStart, OnRoundEnd;
    public static event Action<RotationConfig>? OnRotationConfigChanged;
    public static event Action<GameModeEnum>? OnGameModeChanged;

    public GameMode? ActiveGameMode { get; private set; }

    /// <summary>The rotation entry that is being played.</summary>
    public GameConfig? CurrentGameConfig => RotationConfig is null ? null : activeConfigIndex;

    public GameState CurrentState
    {
        get;
        private set
        {
            field = value;
            Model.SetItem(NetModelKeys.GAME_STATE, new NetInt((int)value));
        }
    }

    public GameType CurrentGameType
    {
        get;
        set
        {
            field = value;
            LogLV.LogFormatI("GAME TYPE UPDATE: {0}", value);
        }
    }

    public RotationConfig? RotationConfig
    {
        get;
        set
        {
            if (value is null) LogLV.LogFormatE("GameManager given null rotation config");
            field = value;
            NextConfigIndex = 0;
            TakeNextEntry();
        }
    }

    /// <summary>The index of the entry to play next. An index outside the rotation shuffles it and starts it again.</summary>
    public int NextConfigIndex
    {
        get;
        set
        {
            var inside = value >= 0 && value < Entries.Count;
            if (!inside) UtilityFunctions.Shuffle(Entries);
            field = inside ? value : 0;
        }
    } = 1;

    /// <summary>
    /// The stages won by a crew of football bots. The count is kept here because that crew's record is removed after each stage.
    /// </summary>
    public int BotWins { get; set; }

    List<GameConfig> Entries => RotationConfig?.GameConfigs ?? [];

    static bool IsOneMachine => NetMemberContext.LocalHostedGame;

    public static void FlushEvents() => OnGameManagerCreated = OnRoundStart = OnRoundEnd = null;

    /// <summary>Calls back once, while the next game manager is being created.</summary>
    public static void WhenCreated(Action<GameManagerNew> action)
    {
        OnGameManagerCreated += Once;

        void Once()
        {
            OnGameManagerCreated -= Once;
            action(Instance!);
        }
    }

    public void SetGameType(GameType type) => CurrentGameType = type;

    /// <summary>Installs a rotation and starts it at an entry.</summary>
    public void ChangeRotationConfig(RotationConfig? config, int startLevelIndex)
    {
        RotationConfig = config;
        if (config is null) return;
        if (startLevelIndex < 0 || startLevelIndex >= Entries.Count)
            LogLV.LogFormatE("ERROR: Trying to set an out of bound game config index | Will shuffle");
        NextConfigIndex = startLevelIndex;
        PrepLoadingForNextLevel(NextConfigIndex);
        TakeNextEntry();
        SafeCall.Raise(OnRotationConfigChanged, config);
        StartGame();
    }

    /// <summary>Installs a rotation and starts it at the first entry with a stage.</summary>
    public void ChangeRotationConfig(RotationConfig? config, string startLevelName)
    {
        var index = config?.GameConfigs?.FindIndex(entry => entry.Map == startLevelName) ?? 0;
        if (index < 0) LogLV.LogFormatE("ERROR: We couldn't find a level with that name in the config");
        ChangeRotationConfig(config, Math.Max(index, 0));
    }

    /// <summary>Plays the next entry.</summary>
    public override void Cycle()
    {
        if (Entries.Count == 0) return;
        TakeNextEntry();
        StartGame();
    }

    /// <summary>Loads the stage again, with all scores at 0. Refused while a round is ending.</summary>
    public void OnRestart()
    {
        if (endOfRound is { Finished: false } || hasEnded)
        {
            LogLV.LogFormatW("[GAMEMANAGER] OnRestart: Blocked by end game logic");
            return;
        }
        Stop(startOfStage);
        if (NetRoundOrganiser.Instance == null) return;
        NetRoundOrganiser.Instance.RestartRound();
        StartGame();
        ForgetWins();
    }

    protected override void OnAttached()
    {
        if (Instance != null) LogLV.LogFormatE("Error: More than one GameManagerNew");
        else Instance = this;
        base.OnAttached();

        ListenForSessionData();
        Model.Subscribe<NetBruiser>(NetModelKeys.NET_PLAYERS, OnRecordChanged, null, OnBruiserRemoved);
        Model.Subscribe<NetPlatform>(KZModelKeys.NET_PLATFORMS, OnRecordChanged, null, OnRecordChanged);
        Model.Subscribe<NetMember>(NetModelKeys.NET_MEMBERS, OnRecordChanged, OnRecordChanged, OnRecordChanged);
        Actor.OnActorStateChangedServer += OnActorStateChanged;
        NetServerSceneManager.OnClientLoaded += OnClientLoaded;
        Scenes.ActiveChanged += OnActiveSceneChanged;

        if (NetUtils.IsLocalServerGame)
        {
            CurrentGameType = GameType.LocalServer;
            SceneManager.expectedNumPlayers = tempMinRequiredPlayers;
        }
        Raise(OnGameManagerCreated);
        if (SessionData is { } data) OnKzSessionDataReceived(data);
    }

    protected override void OnStarted()
    {
        if (RotationConfig is null) ChangeRotationConfig(KZConfigLoader.LoadRotationConfig("allmaps", canUseCLAOverride: true), 0);
    }

    protected override void OnFrame()
    {
        UpdateRound();
        UpdateGate();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (serverCommunicator != null) serverCommunicator.OnKZSessionDataReceived -= OnKzSessionDataReceived;
        Model.Unsubscribe<NetBruiser>(NetModelKeys.NET_PLAYERS, OnRecordChanged, null, OnBruiserRemoved);
        Model.Unsubscribe<NetPlatform>(KZModelKeys.NET_PLATFORMS, OnRecordChanged, null, OnRecordChanged);
        Model.Unsubscribe<NetMember>(NetModelKeys.NET_MEMBERS, OnRecordChanged, OnRecordChanged, OnRecordChanged);
        Actor.OnActorStateChangedServer -= OnActorStateChanged;
        NetServerSceneManager.OnClientLoaded -= OnClientLoaded;
        Scenes.ActiveChanged -= OnActiveSceneChanged;

        // A mode's routines run on the global object, and would go on in the menu.
        DropMode();
        if (CurrentGameType == GameType.Matchmaker && CurrentState != GameState.Inactive && !Application.Quitting)
        {
            LogLV.LogFormatE("[GAMEMANAGER] OnDestroy: Deallocate ourselves | {0}", System.Environment.StackTrace);
            Engine.Quit();
        }
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    void TakeNextEntry()
    {
        activeConfigIndex = Entries.ElementAtOrDefault(NextConfigIndex);
        NextConfigIndex++;
    }

    /// <summary>Shows the loading screen with the coming stage and mode, before the scene changes.</summary>
    void PrepLoadingForNextLevel(int index)
    {
        if (Entries.ElementAtOrDefault(index) is not { } entry) return;
        Announce(entry);
        Model.SetItem(KZModelKeys.GAME_SHOW_LOADING, new NetInt(1));
    }

    static void Announce(GameConfig entry)
    {
        GameModeUtils.Broadcast(NET_NEW_LEVEL_SELECTED, new StringMessage(entry.Map));
        GameModeUtils.Broadcast(NET_NEW_MODE_SELECTED, new StringMessage(entry.Mode));
    }

    void StartGame()
    {
        if (CurrentGameConfig is not { } entry) return;
        hasEnded = isWon = false;
        SetupGameMode(GameModes.Of(entry.Mode), entry);
        Announce(entry);
        Model.SetItem(KZModelKeys.GAME_CONFIG_MAP, new NetString(entry.Map));
        Model.SetItem(KZModelKeys.GAME_CONFIG_MODE, new NetString(entry.Mode));
        Model.SetItem(KZModelKeys.GAME_WINS_COUNT, new NetInt(RotationConfig!.Wins));
        ArmGate();
        ChangeSceneInternal(entry.Map);
    }

    void SetupGameMode(ModeRow row, GameConfig entry)
    {
        DropMode();
        var mode = ActiveGameMode = row.Make();
        SafeCall.Raise(OnGameModeChanged, row.Mode);
        mode.Setup(Model, entry);
        mode.SetupTimer(RotationConfig!.StageTimeLimit, LowTimeSeconds);
        // A dedicated host has no players of its own, and is never a game of one crew.
        mode.localSingleCrew = CurrentGameType == GameType.Local && IsOneMachine
            && NetMemberContext.GetPlayers<NetBruiser>().DistinctBy(static player => player?.CrewId).Count() < 2;
    }

    void DropMode()
    {
        ActiveGameMode?.Cleanup();
        ActiveGameMode = null;
    }

    void ChangeSceneInternal(string scene)
    {
        NetMessenger.SendAsServer(NET_NEW_LEVEL_SELECTED, new StringMessage(scene), sendToSelf: false);
        LogLV.LogFormatI("Server changing to scene: {0}", scene);
        CurrentState = GameState.ServerChangingScene;
        Model.SetItem(KZModelKeys.GAME_SHOW_LOADING, new NetInt(1));
        ChangeScene(scene);
    }

    void OnActiveSceneChanged(Scene before, Scene now)
    {
        if (CurrentState == GameState.ServerChangingScene) CurrentState = GameState.WaitingForClientsToLoad;
    }

    static void OnClientLoaded(NetworkConnection connection, NetMember member)
    {
        if (NetRoundOrganiser.Instance is NetServerRoundOrganiser organiser) organiser.SendTargettedEvent(NetServerRoundOrganiser.NetRoundType.ClientJoined, connection);
    }

    /// <summary>Raises the round's start for the sandbox, in which no round is played.</summary>
    internal static void AnnounceRoundStart() => Raise(OnRoundStart);

    // A listener that throws must not stop the match.
    static void Raise(Handler? listeners)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners)) SafeCall.Run(null, listener.Invoke);
    }

    internal static void ResetStatics()
    {
        Instance = null;
        FlushEvents();
        OnRotationConfigChanged = null;
        OnGameModeChanged = null;
    }
}
