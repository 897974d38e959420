using KZ.Config;
using KZ.Core;
using KZ.EngineServices.Matchmaking;
using KZ.Gamemodes;
using KZ.Networking;
using KZ.Networking.Components.Server;
using KZ.Networking.Model;
using KZ.Networking.Utils;
using KZ.Online;
using Skein.Components.Client;
using Skein.Components.Server;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;

namespace KZ.Game;

// When a loaded stage may start. At one machine that is at once; a hosted game waits for its players, but not for ever.
partial class GameManagerNew
{
    public const float kJoinTimeout = 60, kWirelessJoinTimeout = 120, kJoinAfterKickTimeout = 10;

    const int tempMinRequiredPlayers = 2;

    /// <summary>What a room tells the match that it hosts.</summary>
    public sealed record LocalWirelessConfig(int TotalPlayers)
    {
        public bool PrivateGame => false;
    }

    struct Timer
    {
        public bool Active;
        public float _timer;

        public void Start(float seconds) => (Active, _timer) = (true, seconds);
    }

    KZFleetServerCommunicator? serverCommunicator;
    GameModeSetupConfiguration? tracker;
    Timer joinTimer;
    int _kzTotalSala;
    bool authPassed, gameManagerSetup, hasTriggeredFirstKick;

    // A stage of this match has started: from then on it is played by whoever is still there.
    bool hasBegun;

    // A mode's Init may add records, and each record asks for the start check.
    bool initialising;

    KZSessionData? SessionData => serverCommunicator.Live()?.ActiveSessionData;
    bool StageWaits => CurrentState is GameState.ServerChangingScene or GameState.WaitingForClientsToLoad;
    bool IsDedicated => CurrentGameType == GameType.Local && !IsOneMachine;
    int MemberCount => Model.GetCollectionSize(NetModelKeys.NET_MEMBERS);

    /// <summary>The members that the room of this machine sends, or a fallback where there is no room.</summary>
    static int RoomMembersOr(int fallback) =>
        KZConexionDirecta.AnfitrionEnRed && KZConexionDirecta.MiembrosEsperados > 0 ? KZConexionDirecta.MiembrosEsperados : fallback;

    public void SetWirelessData(LocalWirelessConfig? config)
    {
        if (config is null) return;
        LogLV.LogFormatI("[GAMEMANAGER] Received new LocalWirelessConfig data | Players: {0}", config.TotalPlayers);
        _kzTotalSala = config.TotalPlayers;
        SceneManager.expectedNumPlayers = RoomMembersOr(config.TotalPlayers);
        joinTimer.Start(kWirelessJoinTimeout);
    }

    public override void OnAllClientsLoaded()
    {
        LogLV.LogFormatI("[NetSceneManager] OnAllClientsLoaded: Triggered | Active: {0} | State: {1}", ActiveGameMode, CurrentState);
        if (hasEnded || initialising) return;
        if (ActiveGameMode is null) StartGame();
        else if (CurrentState == GameState.WaitingForClientsToLoad) CheckAndStartGame(bypassMMPlayerCheck: false, kickSlowLoaders: false);
    }

    void OnRecordChanged(NetObject record) => OnAllClientsLoaded();

    // Whoever leaves while the first stage is loaded is not waited for.
    protected override void OnNetMemberRemoved(NetMember member)
    {
        if (CurrentGameType != GameType.LocalServer || hasBegun || SceneManager.expectedNumPlayers < 1) return;
        SceneManager.expectedNumPlayers--;
        SceneManager.CheckState();
    }

    void ListenForSessionData()
    {
        LogLV.LogFormatI("[GAMEMANAGER] Registering for session data");
        serverCommunicator = Get<KZFleetServerCommunicator>();
        if (serverCommunicator != null) serverCommunicator.OnKZSessionDataReceived += OnKzSessionDataReceived;
    }

    void OnKzSessionDataReceived(KZSessionData? data)
    {
        LogLV.LogFormatI("[GAMEMANAGER] Received new session data");
        CurrentGameType = GameType.Matchmaker;
        if (data?.MatchmakerTicket is not { Players: [{ Data: { MapName: { } map } game }, ..] } ticket) return;

        if (!map.Equals("random", StringComparison.OrdinalIgnoreCase))
        {
            if (map.Equals("trawler", StringComparison.OrdinalIgnoreCase)) LogLV.LogFormatI("[WIRELESS] Loading Trawler");
            Play(KZConfigLoader.CreateRotationConfig(map, game.Gamemode ?? "", game.NumberOfWins, game.StageTimeLimit));
            return;
        }
        var loading = Resources.Load<GameModeSetupConfiguration>(GameModeSetupConfiguration.DefaultGameSetupConfig, out var present, Loaded);
        Resources.AnswerIfDone(loading, present, Loaded);

        void Loaded(AssetStatus status, AssetReference? item, object? asset)
        {
            tracker = asset as GameModeSetupConfiguration;
            var mode = GameModeHelpers.GamemodeIDToEnum(game.Gamemode ?? "");
            string[] maps = tracker == null ? [] : [.. tracker.Maps.GetMapsFor(mode, local: false).Select(static stage => stage.MapName)];
            Resources.Release(GameModeSetupConfiguration.DefaultGameSetupConfig);
            if (this != null) Play(KZConfigLoader.CreateRotationConfig(maps, mode, game.NumberOfWins, true, game.StageTimeLimit, 0));
        }

        void Play(RotationConfig rotation)
        {
            ChangeRotationConfig(rotation, 0);
            authPassed = gameManagerSetup = false;
            joinTimer.Start(kJoinTimeout);
            SceneManager.expectedNumPlayers = MatchmakingUtils.GetTotalPlayerCountExclLocal(ticket);
        }
    }

    /// <summary>Before the scene of an entry is loaded.</summary>
    void ArmGate()
    {
        if (CurrentGameType == GameType.Matchmaker && SessionData is { } data)
            Model.SetItem(KZModelKeys.GAME_SERVER_PRIVATE, new NetInt(IsPrivate(data) ? 1 : 0));
        if (CurrentGameType != GameType.LocalServer) return;

        Model.SetItem(KZModelKeys.GAME_SERVER_PRIVATE, new NetInt(0));
        SceneManager.expectedNumPlayers = hasBegun ? -1 : RoomMembersOr(Math.Max(NetUtils.GetCurrentPlayerCount(), tempMinRequiredPlayers));
        authPassed = false;
        joinTimer.Start(kWirelessJoinTimeout);
    }

    bool CheckAndStartGame(bool bypassMMPlayerCheck, bool kickSlowLoaders)
    {
        LogLV.LogFormatI("[GAMEMANAGER] CheckAndStartGame: Enter");
        if (!bypassMMPlayerCheck && !MatchmakingPlayersConnected())
        {
            if (CurrentGameType == GameType.Matchmaker) LogLV.LogFormatI("[GAMEMANAGER] CheckAndStartGame: Error, Players not fully setup");
            else LogLV.LogFormatI("[GAMEMANAGER] CheckAndStartGame: esperando jugadores | {0} de {1}", GameMode.CountParticipants(), ExpectedBruisers);
            return false;
        }
        joinTimer.Active = false;
        authPassed = true;

        var barrier = SceneManager.LoadState;
        if (CurrentState != GameState.WaitingForClientsToLoad || !KZNetUtils.PlayersFullySetup()
            || barrier != NetServerSceneManager.ServerLoadState.Complete)
        {
            if (kickSlowLoaders) return KickAndRetry();
            LogLV.LogFormatI("[GAMEMANAGER] CheckAndStartGame: Error, Check And Start Game Waiting For Clients To Load | State: {0} | LoadState: {1}",
                CurrentState, barrier);
            return false;
        }
        LogLV.LogFormatI("[GAMEMANAGER] CheckAndStartGame: Load check passed | State: {0} | SceneManager: {1}", CurrentState, barrier);
        return TryStartStage(ActiveGameMode!);
    }

    bool TryStartStage(GameMode mode)
    {
        if (IsDedicated && KZNetUtils.GetRelevantBruisers().Count(KZNetUtils.IsReadyToPlay) < tempMinRequiredPlayers)
        {
            // Whoever came first would sit behind the loading screen, from which nobody can leave.
            Model.SetItem(KZModelKeys.GAME_SHOW_LOADING, new NetInt(0));
            return false;
        }
        initialising = true;
        try
        {
            if (!mode.IsInitialised) Initialise(mode);
            // The mode has been waiting for another crew, and somebody new has come.
            else KZNetUtils.GetRelevantBruisers().ForEach(mode.JIPInitBruiser);
        }
        finally
        {
            initialising = false;
        }

        if (!mode.IsGameValid())
        {
            if (IsOneMachine) GiveUp();
            return false;
        }
        LogLV.LogFormatI("[GAMEMANAGER] CheckAndStartGame: Active Game Mode valild start spawning");
        hasBegun = true;
        KZConexionDirecta.FreeSeats();
        CurrentState = GameState.GameSetup;
        startOfStage = Run(StartStage(mode));
        return true;
    }

    // Nobody else can join a game at one machine: it would wait behind the loading screen for ever.
    void GiveUp()
    {
        var reason = GameModeNeeds.ResultLocMessage(GameModeNeeds.Result.Under_Player_Count)!;
        NetClientExit.ForceClientDisconnectedEvent(reason);
        if (this != null) Shutdown(reason);
    }

    void Initialise(GameMode mode)
    {
        LogLV.LogFormatI("[GAMEMANAGER] CheckAndStartGame: Initialise | Bruisers: {0} | Expected: {1}", CurrentGameType, SceneManager.expectedNumPlayers);
        if (CurrentGameType == GameType.LocalServer && KZConexionDirecta.AnfitrionEnRed) KZConexionDirecta.RepartirBandas(mode);
        else if (CurrentGameType == GameType.Matchmaker) SetUpMatchmadeCrews(mode);
        else LogLV.LogFormatW("[GAMEMANAGER] CheckAndStartGame: Game type has no initialise logic");
        LogLV.LogFormatI("[GAMEMANAGER] CheckAndStartGame: Starting gamemode Init | Type: {0} | Setup: {1}", CurrentGameType, gameManagerSetup);
        mode.Init();
    }

    void SetUpMatchmadeCrews(GameMode mode)
    {
        if (gameManagerSetup)
        {
            LogLV.LogFormatW("[GAMEMANAGER] CheckAndStartGame: Matchmaker server setup already flagged as done");
            return;
        }
        if (SessionData is not { } data)
        {
            LogLV.LogFormatE("[GAMEMANAGER] CheckAndStartGame: Matchmaker server session data null");
            return;
        }
        var rotation = RotationConfig!;
        if (!IsPrivate(data)) mode.ApplyPublicRotationModifiers(ref rotation);
        if (rotation != RotationConfig) RotationConfig = rotation;
        mode.SetupCrewIDsForOnlineSession(MatchmakingUtils.GetTotalPlayerCountInclLocal(data.MatchmakerTicket), IsPrivate(data));
        gameManagerSetup = true;
    }

    static bool IsPrivate(KZSessionData data) => data.MatchmakerTicket?.matchmakingFilters?.PrivateGame ?? false;

    int ExpectedBruisers => KZConexionDirecta.AnfitrionEnRed && _kzTotalSala > 0 ? _kzTotalSala : SceneManager.expectedNumPlayers;

    bool MatchmakingPlayersConnected()
    {
        if (CurrentGameType == GameType.Matchmaker && SessionData is null) return false;
        if (CurrentGameType == GameType.Matchmaker && !authPassed) return TicketHoldersConnected();
        if (CurrentGameType == GameType.LocalServer && !hasBegun) return RoomConnected();
        LogLV.LogFormatI("[GAMEMANAGER] MatchmakingPlayersConnected: Autopass | AuthPassed: {0} | CurrentGameType: {1} | Coms: {2}",
            authPassed, CurrentGameType, serverCommunicator);
        return true;
    }

    bool RoomConnected()
    {
        var (count, target) = (GameMode.CountParticipants(), ExpectedBruisers);
        LogLV.LogFormatI(count < target
            ? "Waiting on Players, {0}connected out of {1}"
            : "[GAMEMANAGER] MatchmakingPlayersConnected: Connected | Bruisers: {0} | Expected: {1}", count, target);
        // Strangers may have made up the number.
        return count >= target && KZConexionDirecta.KeptSeats == 0;
    }

    bool TicketHoldersConnected()
    {
        var (count, target) = (MemberCount, MatchmakingUtils.GetTotalPlayerCountExclLocal(SessionData!.MatchmakerTicket));
        if (count == target)
            LogLV.LogFormatI("[GAMEMANAGER] MatchmakingPlayersConnected: Connected matchmaker | Bruisers: {0} | Tickets: {1}", count, target);
        else if (KZConexionDirecta.DiagnosticoActivo)
            LogLV.LogFormatI("[GAMEMANAGER] MatchmakingPlayersConnected: Waiting on member | Bruisers: {0} | Total: {1}", count, target);
        return count == target;
    }

    bool KickAndRetry()
    {
        LogLV.LogFormatW("[GAMEMANAGER] CheckAndStartGame: Warning, Kicking slow load users | State: {0} | LoadState: {1}",
            CurrentState, SceneManager.LoadState);
        SceneManager.DisconnectWaitingPlayers();
        SceneManager.CheckState();
        LogLV.LogFormatW("[GAMEMANAGER] CheckAndStartGame: Retry after kick | State: {0} | LoadState: {1}", CurrentState, SceneManager.LoadState);
        return !StageWaits || CheckAndStartGame(bypassMMPlayerCheck: true, kickSlowLoaders: false);
    }

    void UpdateGate()
    {
        if (ActiveGameMode is not { } mode || CurrentGameType is not (GameType.LocalServer or GameType.Matchmaker)) return;

        if (authPassed && !isWon && mode.IsInitialised && !(StageWaits ? mode.IsGameValid() : mode.CanGoOn()))
        {
            LogLV.LogFormatI("[GAMEMANAGER] Too few players are left | Auth: {0} | Bruisers: {1} | Members: {2} | Setup: {3}",
                authPassed, GameMode.CountParticipants(), MemberCount, gameManagerSetup);
            EndGameSession(KZJSONKeys.Disconnect_MM_Players_Left);
            return;
        }
        if (!StageWaits || joinTimer._timer <= 0) return;
        if (joinTimer.Active && (joinTimer._timer -= Clock.Delta) <= 0) ForceStartCheck();
        else if (hasTriggeredFirstKick) OnAllClientsLoaded();
    }

    /// <summary>The time to join is over: first those who still load are sent off, then the match starts as it is, or not at all.</summary>
    void ForceStartCheck()
    {
        LogLV.LogFormatI("[GAMEMANAGER] ForceStartCheck: Enter");
        KZConexionDirecta.FreeSeats();
        var bruisers = GameMode.CountParticipants();
        if (bruisers < tempMinRequiredPlayers)
        {
            LogLV.LogFormatE("[GAMEMANAGER] ForceStartCheck: Player count failed | bruisers: {0}", bruisers);
            Shutdown(KZJSONKeys.Disconnect_MM_Players_Failed_To_Connect);
        }
        else if (!hasTriggeredFirstKick)
        {
            LogLV.LogFormatI("[GAMEMANAGER] ForceStartCheck: Trigger first disconnect");
            CheckAndStartGame(bypassMMPlayerCheck: true, kickSlowLoaders: true);
            hasTriggeredFirstKick = true;
            joinTimer.Start(kJoinAfterKickTimeout);
        }
        else if (!CheckAndStartGame(bypassMMPlayerCheck: true, kickSlowLoaders: false))
        {
            LogLV.LogFormatE("[GAMEMANAGER] ForceStartCheck: Check start failed | bruisers: {0}", bruisers);
            Shutdown(KZJSONKeys.Disconnect_MM_Players_Failed_To_Connect);
        }
    }
}
