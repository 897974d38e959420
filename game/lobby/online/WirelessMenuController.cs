/*
 * Keeps the start button of a local lobby in step with the members' readiness. OnFrame sends a
 * query once per interval, and the members' messages arrive in ReadyToJoin, which updates the set
 * of ready users and recomputes the button. A user leaves the set by reporting not ready or by
 * leaving the lobby, and the set is emptied when the menu closes or is disabled.
 */
using KZ.Platform.Lobby;
using KZ.Platform.Lobby.Messages;
using LV.CorePlatform;

namespace KZ.UI.Menu;

/// <summary>
/// The menu of a local wireless lobby. The host can start once there are other members, and all have reported that they could follow.
/// </summary>
public sealed class WirelessMenuController : LobbyMenuController
{
    public Button? _startButton;
    public readonly List<LobbyInformation> lobbyInfo = [];

    /// <summary>Seconds between two queries to the members.</summary>
    public float _nextUpdateDelta = 1;

    readonly HashSet<BaseUserInfo> _usersReady = [];
    double _nextUpdateTime;

    public void JoinLobby(int index)
    {
        // An index outside the list gives a default entry, and the pattern lets only a non-null id
        // through to the platform.
        if (lobbyInfo.ElementAtOrDefault(index).lobbyId is { } id) Platform.JoinLobby(id);
    }

    public override void Close()
    {
        _usersReady.Clear();
        base.Close();
    }

    /// <summary>
    /// The button keeps its state until the next readiness message recomputes it.
    /// </summary>
    public void OnPlayerLeft(BaseUserInfo user) => _usersReady.Remove(user);

    public void ReadyToJoin(BaseUserInfo user, ClientReadyToJoinMessage message)
    {
        if (_startButton == null) return;
        if (message.ClientReady) _usersReady.Add(user);
        else _usersReady.Remove(user);
        // With three users in the lobby, two ready ones leave the button off and the third turns
        // it on. A lone ready user fails the first test, and a missing player manager gives null,
        // which equals no count.
        _startButton.Interactable = _usersReady.Count > 1 && _usersReady.Count == LobbyParts.Players.Live()?.GetPlayerCount();
        if (!_startButton.Interactable || EventSystemRef.Live() is not { } events || events.Selected != _startButton.GameObject) return;
        // The button is selected again to update its highlight.
        events.Select(null);
        _startButton.Select();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        LobbyPlayerManager.OnPlayerLeft += OnPlayerLeft;
        LobbyPostBox.AddClientEvent<ClientReadyToJoinMessage>(LobbyMessageFlags.LOBBY_CLIENT_READY, ReadyToJoin);
    }

    protected override void OnFrame()
    {
        if (Clock.Now <= _nextUpdateTime) return;
        // Counted from now, so a long frame causes one query and no burst to catch up.
        _nextUpdateTime = Clock.Now + _nextUpdateDelta;
        LobbyParts.State.Live()?.IsClientReadyToJoin();
    }

    protected override void OnDisabled() => _usersReady.Clear();

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // The event is static and would keep this menu reachable and called after its destruction.
        LobbyPlayerManager.OnPlayerLeft -= OnPlayerLeft;
        LobbyPostBox.RemoveClientEvent<ClientReadyToJoinMessage>(LobbyMessageFlags.LOBBY_CLIENT_READY, ReadyToJoin);
    }
}
