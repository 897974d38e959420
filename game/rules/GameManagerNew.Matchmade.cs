/*
 * Starts a match from a matchmaking ticket and prepares its crews. Session data reach
 * OnKzSessionDataReceived through the communicator's event, or from OnAttached if they are there
 * already; it builds a rotation, and ChangeRotationConfig loads the stage. TicketHoldersConnected
 * compares the members with the ticket, and SetUpMatchmadeCrews does its work once for each
 * rotation, with gameManagerSetup as the latch.
 */
using KZ.Config;
using KZ.Core;
using KZ.EngineServices.Matchmaking;
using KZ.Gamemodes;
using KZ.Networking;
using KZ.Networking.Components.Server;
using KZ.Networking.Model;
using KZ.Online;
using Skein.Objects;

namespace KZ.Game;

// A matchmade game on a dedicated server: the session data of its matchmaking ticket say what is played, and by how many.
partial class GameManagerNew
{
    KZFleetServerCommunicator? serverCommunicator;
    GameModeSetupConfiguration? tracker;
    bool gameManagerSetup;

    KZSessionData? SessionData => serverCommunicator.Live()?.ActiveSessionData;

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
        // The first player's data alone choose the map, mode and wins. Without a ticket, a player
        // or a map name nothing is started, though the game type has already changed.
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
            // Copies the names into an array before the asset is released; without the asset the
            // array is empty.
            string[] maps = tracker == null ? [] : [.. tracker.Maps.GetMapsFor(mode, local: false).Select(static stage => stage.MapName)];
            Resources.Release(GameModeSetupConfiguration.DefaultGameSetupConfig);
            // The load may finish after this manager is destroyed, and must not start a match
            // then.
            if (this != null) Play(KZConfigLoader.CreateRotationConfig(maps, mode, game.NumberOfWins, true, game.StageTimeLimit, 0));
        }

        void Play(RotationConfig rotation)
        {
            ChangeRotationConfig(rotation, 0);
            // Clears the latch, so that the new rotation gets its crews set up too.
            authPassed = gameManagerSetup = false;
            joinTimer.Start(kJoinTimeout);
            SceneManager.expectedNumPlayers = MatchmakingUtils.GetTotalPlayerCountExclLocal(ticket);
        }
    }

    void PublishPrivacy()
    {
        if (SessionData is { } data) Model.SetItem(KZModelKeys.GAME_SERVER_PRIVATE, new NetInt(IsPrivate(data) ? 1 : 0));
    }

    /// <summary>
    /// A ticket without filters, or no ticket at all, counts as public.
    /// </summary>
    static bool IsPrivate(KZSessionData data) => data.MatchmakerTicket?.matchmakingFilters?.PrivateGame ?? false;

    bool TicketHoldersConnected()
    {
        // Needs session data. The numbers must be equal: with 4 expected, 3 or 5 members both give
        // false.
        var count = MemberCount;
        var target = MatchmakingUtils.GetTotalPlayerCountExclLocal(SessionData!.MatchmakerTicket);
        if (count == target)
            LogLV.LogFormatI("[GAMEMANAGER] MatchmakingPlayersConnected: Connected matchmaker | Bruisers: {0} | Tickets: {1}", count, target);
        else if (KZConexionDirecta.DiagnosticoActivo)
            LogLV.LogFormatI("[GAMEMANAGER] MatchmakingPlayersConnected: Waiting on member | Bruisers: {0} | Total: {1}", count, target);
        return count == target;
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
        // The setter goes back to the first entry, so it runs only if the modifiers have changed
        // the rotation.
        if (rotation != RotationConfig) RotationConfig = rotation;
        mode.SetupCrewIDsForOnlineSession(MatchmakingUtils.GetTotalPlayerCountInclLocal(data.MatchmakerTicket), IsPrivate(data));
        // Set last: a call that finds no session data leaves it false, and a later one can still
        // do the work.
        gameManagerSetup = true;
    }
}
