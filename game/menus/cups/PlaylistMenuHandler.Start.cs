using KZ.Config;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Menu;
using KZ.Online;
using KZ.UI;
using KZ.UI.Lobby;
using Lumbervane.EngineServices.Matchmaking;
using Skein.Contexts;
using static KZ.UI.Bruisers.BruiserUtils;

// Starts a cup: from its card over the countdown to the host.
partial class PlaylistMenuHandler
{
    public StartGameCountdown? localCountdown;
    public LobbyCountdown? onlineCountdown;

    RotationConfig? selectedPlaylist;

    /// <summary>The cup whose countdown has begun, or null.</summary>
    public RotationConfig? ChosenCup => localCountdown.Live() is { Begun: true } ? selectedPlaylist : null;

    public void OnPlaylistChoosen(PlaylistElementDataHolder element)
    {
        if (localCountdown.Live() is { CountdownActive: true }) return;
        selectedPlaylist = Load(element.RotationCupName);
        if (selectedPlaylist is null)
        {
            HostLaunch.Refuse("MENU_START_BAD_CUP");
        }
        else if (type == MenuType.Online)
        {
            onlineCountdown.Live()?.StartCountdown(3, OnCountdownComplete);
        }
        else if (HostLaunch.MayStart(ModeOf(selectedPlaylist)))
        {
            SetTeams(selectedPlaylist);
            PersistantButtonController.Current.Live()?.HideButton(InputMapActions.Accept);
            localCountdown.Live()?.StartTimer();
        }
    }

    public void OnCountdownComplete()
    {
        if (type != MenuType.Local || selectedPlaylist is null || !HostLaunch.MayLaunch(ModeOf(selectedPlaylist), localCountdown)) return;
        KZOleadasInfinitas.Activo = false;
        SetupNetMemberContext();
        SetupLoadScreen();
        HostLaunch.Begin(SetConfigOnGameManager, localCountdown);
    }

    /// <summary>Adds the players who are ready to the session, as players of this machine.</summary>
    public void SetupNetMemberContext()
    {
        if (LobbyParts.Local.Live() is not { } players) return;
        players.SetupNetMemberContext(lobby: false);
        foreach (var player in players.PlayersInState(PlayerState.Designing)) NetMemberContext.RemovePlayer(player);
    }

    public void SetupLoadScreen() => HostLaunch.ShowStage(selectedPlaylist?.GameConfigs![0].Map);

    public void SetConfigOnGameManager() => GameManagerNew.Instance.Live()?.ChangeRotationConfig(selectedPlaylist, 0);

    public void OnMatchmakingStateChanged(MatchmakingState state)
    {
        var (key, seconds) = state switch
        {
            MatchmakingState.RequestError => ("MATCHMAKING_ERROR_REQUEST_INCOMPATIBLE", 5),
            MatchmakingState.Started => ("MATCHMAKING_STATUS_FINDING_PLAYERS", -1),
            MatchmakingState.QosFailed => ("MATCHMAKER_QOS_PING_FAILED", 5),
            MatchmakingState.MatchAssignmentError => ("MATCHMAKER_FAILED_TO_FIND_PLAYERS", 5),
            MatchmakingState.Success => ("MATCHMAKING_STATUS_CONNECTING_TO_SERVER", -1),
            _ => (null, 0),
        };
        if (key is not null) NotificationTicker.Instance.Live()?.ShowMessage(key, false, seconds, broadcastToLobby: true);
    }

    static GameModeEnum ModeOf(RotationConfig cup) => GameModeHelpers.GamemodeIDToEnum(cup.GameConfigs![0].Mode!);

    // Football and waves refer to crews by number, so the players are divided into teams as in the match settings. Not so in a room, whose
    // other machines show no teams to choose from: there a player's colour is the crew.
    void SetTeams(RotationConfig cup)
    {
        if (type != MenuType.Local || LobbyParts.Local.Live() is not { } players) return;
        LobbyParts.State!.Mode = ModeOf(cup);
        players.MaxTeam = KZSalaRed.EsAnfitrion ? 0 : GameModes.Of(LobbyParts.State.Mode).Crews;
    }
}
