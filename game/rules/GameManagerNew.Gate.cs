using KZ.Gamemodes;
using KZ.Networking.Model;
using KZ.Networking.Utils;
using KZ.Online;
using Skein.Components.Client;
using Skein.Components.Server;
using Skein.Model;
using Skein.Objects;

namespace KZ.Game;

// The start gate: may the loaded stage begin? A game at one machine begins at once. A hosted one waits for its players, until the join
// timer runs out. "Rooms" and "Matchmade" know whom they expect.
partial class GameManagerNew
{
    public const float kJoinTimeout = 60, kWirelessJoinTimeout = 120, kJoinAfterKickTimeout = 10;

    const int tempMinRequiredPlayers = 2;

    /// <summary>The join timer. A stopped one keeps the rest of its time, in which the start check is repeated after a kick.</summary>
    struct Timer
    {
        public bool Active;
        public float _timer;

        public void Start(float seconds) => (Active, _timer) = (true, seconds);
    }

    Timer joinTimer;
    bool authPassed, hasTriggeredFirstKick;

    // Set once a stage of this match has started. Later stages are played by whoever is still there.
    bool hasBegun;

    // A mode's Init may add records, and each record asks for the start check.
    bool initialising;

    bool StageWaits => CurrentState is GameState.ServerChangingScene or GameState.WaitingForClientsToLoad;
    bool IsDedicated => CurrentGameType == GameType.Local && !IsOneMachine;
    int MemberCount => Model.GetCollectionSize(NetModelKeys.NET_MEMBERS);

    public override void OnAllClientsLoaded()
    {
        LogLV.LogFormatI("[NetSceneManager] OnAllClientsLoaded: Triggered | Active: {0} | State: {1}", ActiveGameMode, CurrentState);
        if (hasEnded || initialising) return;
        if (ActiveGameMode is null) StartGame();
        else if (CurrentState == GameState.WaitingForClientsToLoad) CheckAndStartGame(bypassMMPlayerCheck: false, kickSlowLoaders: false);
    }

    void OnRecordChanged(NetObject record) => OnAllClientsLoaded();

    /// <summary>Called before the scene of an entry is loaded.</summary>
    void ArmGate()
    {
        if (CurrentGameType == GameType.LocalServer) ExpectRoom();
        else if (CurrentGameType == GameType.Matchmaker) PublishPrivacy();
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

    bool MatchmakingPlayersConnected()
    {
        if (CurrentGameType == GameType.Matchmaker && SessionData is null) return false;
        if (CurrentGameType == GameType.Matchmaker && !authPassed) return TicketHoldersConnected();
        if (CurrentGameType == GameType.LocalServer && !hasBegun) return RoomConnected();
        LogLV.LogFormatI("[GAMEMANAGER] MatchmakingPlayersConnected: Autopass | AuthPassed: {0} | CurrentGameType: {1} | Coms: {2}",
            authPassed, CurrentGameType, serverCommunicator);
        return true;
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

    bool TryStartStage(GameMode mode)
    {
        if (IsDedicated && KZNetUtils.GetRelevantBruisers().Count(KZNetUtils.IsReadyToPlay) < tempMinRequiredPlayers)
        {
            // The first player to come would be stuck behind the loading screen, from which nobody can leave.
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
        KZConexionDirecta.ReleaseSeats();
        CurrentState = GameState.GameSetup;
        startOfStage = Run(StartStage(mode, KZNetUtils.GetRelevantBruisers()));
        return true;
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

    // A game at one machine can't wait for more players: nobody else can join it, and the loading screen would stay for ever.
    void GiveUp()
    {
        var reason = GameModeNeeds.ResultLocMessage(GameModeNeeds.Result.Under_Player_Count)!;
        NetClientExit.ForceClientDisconnectedEvent(reason);
        if (this != null) Shutdown(reason);
    }

    /// <summary>Hosted games: runs the join timer, and ends a match that has too few players left.</summary>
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

    /// <summary>The join timer has run out: members that still load are kicked first, then the match starts without them or ends.</summary>
    void ForceStartCheck()
    {
        LogLV.LogFormatI("[GAMEMANAGER] ForceStartCheck: Enter");
        KZConexionDirecta.ReleaseSeats();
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
