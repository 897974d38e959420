using KZ.Core;
using KZ.Gamemodes;
using KZ.Platform.Lobby.Messages;
using Lumbervane.EngineServices.Matchmaking;
using LV.CorePlatform;
using Wire;

namespace KZ.Platform.Lobby;

/// <summary>The lobby's state as its host sets it, and the local player's place in the game. Setting a property sends nothing.</summary>
public sealed class LobbyState : LobbyPart
{
    [Flags]
    public enum State { Unknown = 0, Ready = 1, InGame = 2, Joinable = 4, Editable = 8, Matching = 16 }

    /// <summary>The combinations of flags that the menus set.</summary>
    public static class SetStates
    {
        public const State Playing = State.Ready | State.InGame;
        public const State LobbyIdle = State.Ready | State.Joinable | State.Editable;
        public const State Searching = State.Ready | State.Matching;
        public const State LobbyCountdown = LobbyIdle | State.Matching;
    }

    /// <summary>The part of the game that the local player is in.</summary>
    public enum Game { Unknown = 0, Menu = 1, Local = 2, Online = 3, Wireless = 4 }

    readonly LobbyInfo _message = new();
    readonly LobbyMessage _pergeMessage = new();
    readonly ClientReadyToJoinMessage _clientReadyToJoinMessage = new();

    /// <summary>Raised when the host has sent other state flags.</summary>
    public static event Action? OnStateChange;

    /// <summary>Raised when the host has sent another mode or privacy, before <see cref="OnStateChange"/>.</summary>
    public static event Action? OnGameModeChange;

    /// <summary>Never raised: menus may subscribe, but changes of <see cref="SelfState"/> are not reported.</summary>
    public static event Action? OnGameSelfStateChange { add { } remove { } }

    public State CurrentState { get; set; }
    public BaseUserInfo Host { get; private set; }

    /// <summary>The address of a game to join; the port is -1 without one.</summary>
    public string IP { get; set; } = "";
    public int Port { get; set; } = -1;

    public Game SelfState { get; set; }
    public GameModeEnum Mode { get; set; }
    public bool Private { get; set; }

    /// <summary>Sends the state, the number of teams, the mode and the privacy to all members.</summary>
    public void UpdateLobbyState() => Platform.SendLobbyMessage(FillInfo());

    /// <summary>Makes every member leave the lobby that could not follow into a game.</summary>
    public void TriggerReadyPerge() => Ask(MessageTypes.LOBBY_HOST_MESSAGE, LobbyMessageFlags.LOBBY_PERGE_TRIGGER);

    /// <summary>Asks every member whether it could follow into a game now.</summary>
    public void IsClientReadyToJoin() => Ask(MessageTypes.LOBBY_USER_MESSAGE, LobbyMessageFlags.LOBBY_CLIENT_READY_REQUEST);

    /// <summary>Whether this member could not follow into a game, because it holds no slot or is outside the menu.</summary>
    public bool ShouldPurge() =>
        !Manager.Players.IAmIn() || NetworkClient.active || NetworkServer.active || Platform.IsLocalSaving
        || (Global.HasInstance && Global.Instance.LevelLoadSystem.Live() is { LoadScreenActive: true })
        || Scenes.Active.Name != Global.MENU_SCENE_NAME;

    /// <summary>Without effect: no lobby is matched, and none is sent to a game's address.</summary>
    public void MatchmakingComplete(MatchmakingResult result) { }
    public void SendLobbyGameEvent(BaseUserInfo user, string address, int port) { }

    public override void ClearData()
    {
        Host = BaseUserInfo.Nobody;
        CurrentState = State.Unknown;
        IP = "";
        Port = -1;
    }

    protected override void OnCreated()
    {
        PlatformEvents.OnLobbyNewHostEvent += OnNewHost;
        PlatformEvents.OnLobbyCreatingEvent += OnCreating;
        LobbyPostBox.AddHostEvent<LobbyInfo>(LobbyMessageFlags.LOBBY_INFO, OnLobbyInfoReceived);
        LobbyPostBox.AddClientEvent<LobbyMessage>(LobbyMessageFlags.LOBBY_INFO_REQUEST, OnLobbyRequested);
        LobbyPostBox.AddHostEvent<LobbyMessage>(LobbyMessageFlags.LOBBY_PERGE_TRIGGER, OnPergeTriggered);
        LobbyPostBox.AddUserEvent<ClientReadyToJoinMessage>(LobbyMessageFlags.LOBBY_CLIENT_READY_REQUEST, OnClientReadyRequested);
    }

    protected override void OnDestroyed()
    {
        PlatformEvents.OnLobbyNewHostEvent -= OnNewHost;
        PlatformEvents.OnLobbyCreatingEvent -= OnCreating;
        LobbyPostBox.RemoveHostEvent<LobbyInfo>(LobbyMessageFlags.LOBBY_INFO, OnLobbyInfoReceived);
        LobbyPostBox.RemoveClientEvent<LobbyMessage>(LobbyMessageFlags.LOBBY_INFO_REQUEST, OnLobbyRequested);
        LobbyPostBox.RemoveHostEvent<LobbyMessage>(LobbyMessageFlags.LOBBY_PERGE_TRIGGER, OnPergeTriggered);
        LobbyPostBox.RemoveUserEvent<ClientReadyToJoinMessage>(LobbyMessageFlags.LOBBY_CLIENT_READY_REQUEST, OnClientReadyRequested);
    }

    void OnNewHost(BaseUserInfo host) => Host = host;
    void OnCreating() => CurrentState = SetStates.LobbyIdle;

    void OnLobbyInfoReceived(BaseUserInfo sender, LobbyInfo info)
    {
        if (sender == Manager.MeCache) return;
        var modeChanged = Mode != info.Mode || Private != info.Private;
        var stateChanged = CurrentState != info.State;
        Mode = info.Mode;
        Private = info.Private;
        CurrentState = info.State;
        Manager.LocalBruisers.MaxTeam = info.MaxTeam;
        if (modeChanged) SafeCall.Raise(OnGameModeChange);
        if (stateChanged) SafeCall.Raise(OnStateChange);
    }

    void OnLobbyRequested(BaseUserInfo asker, LobbyMessage request) => Platform.SendLobbyMessage(asker, FillInfo());

    void OnPergeTriggered(BaseUserInfo host, LobbyMessage trigger)
    {
        if (ShouldPurge()) Platform.LeaveLobby();
    }

    void OnClientReadyRequested(BaseUserInfo asker, ClientReadyToJoinMessage request)
    {
        _clientReadyToJoinMessage.ClientReady = !ShouldPurge();
        Platform.SendLobbyMessage(_clientReadyToJoinMessage);
    }

    LobbyInfo FillInfo()
    {
        _message.State = CurrentState;
        _message.MaxTeam = Manager.LocalBruisers.MaxTeam;
        _message.Mode = Mode;
        _message.Private = Private;
        return _message;
    }

    void Ask(MessageTypes channel, byte type)
    {
        _pergeMessage.Address(channel, type);
        Platform.SendLobbyMessage(_pergeMessage);
    }

    internal static void ResetStatics() => OnStateChange = OnGameModeChange = null;
}
