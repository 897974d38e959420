using KZ.Config;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Menu;
using KZ.UI;
using KZ.UI.Lobby;
using Lumbervane.EngineServices.Matchmaking;
using Skein.Contexts;
using static KZ.UI.Bruisers.BruiserUtils;

// From a card to the host.
partial class PlaylistMenuHandler
{
    public StartGameCountdown? localCountdown;
    public LobbyCountdown? onlineCountdown;

    RotationConfig? selectedPlaylist;

    /// <summary>The cup whose start is being counted down, or has been.</summary>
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
        else if (HostLaunch.MayStart())
        {
            SetTeams(selectedPlaylist);
            PersistantButtonController.Current.Live()?.HideButton(InputMapActions.Accept);
            localCountdown.Live()?.StartTimer();
        }
    }

    public void OnCountdownComplete()
    {
        if (type != MenuType.Local || selectedPlaylist is null || !HostLaunch.MayLaunch(localCountdown)) return;
        KZOleadasInfinitas.Activo = false;
        SetupNetMemberContext();
        SetupLoadScreen();
        HostLaunch.Begin(SetConfigOnGameManager, localCountdown);
    }

    /// <summary>Enters those who are ready as this machine's players.</summary>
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

    // Goals and waves know crews by number, so players take sides for a cup as they do in the set-up.
    void SetTeams(RotationConfig cup)
    {
        if (type != MenuType.Local || LobbyParts.Local.Live() is not { } players) return;
        LobbyParts.State!.Mode = GameModeHelpers.GamemodeIDToEnum(cup.GameConfigs![0].Mode!);
        players.MaxTeam = GameModes.Of(LobbyParts.State.Mode).Crews;
    }
}
