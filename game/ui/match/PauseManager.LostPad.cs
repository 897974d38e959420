using KZ.Data;
using KZ.Input;
using KZ.Platform.Lobby;
using KZ.Platform.Utils;
using KZ.UI.Bruisers;
using LV.CorePlatform;
using Skein.Utils;
using Voriz;
using Wire;

namespace KZ.UI.Menu;

// A gamepad that disconnects during a match: the game pauses and warns, and an idle player who answers the warning takes the bruiser over.
partial class PauseManager
{
    const string CONTROLLER_DISCONNECT_KEY = "CONTROLLER_DISCONNECTED";

    /// <summary>The input user whose gamepad the open warning is about, or -1.</summary>
    int _lostController = -1;
    bool isShowingDisconnect;

    static EngineInputSystemManager Players => EngineInputSystemManager.Instance;

    /// <summary>The bruisers that may have a player at this machine.</summary>
    static List<Actor> OwnBruisers => NetUtils.IsLocalGame ? Actor.RemoteActors : NetworkClient.active ? Actor.LocalPlayers : [];

    void WatchPads()
    {
        if (EngineInputSystemManager.HasInstance) Players.OnControllerDisconnectedDelegate += OnDeviceLost;
    }

    void UnwatchPads()
    {
        if (EngineInputSystemManager.HasInstance) Players.OnControllerDisconnectedDelegate -= OnDeviceLost;
    }

    void OnDeviceLost(ref InputDevice device, int userIndex)
    {
        if (blockPause || device is not Gamepad || !Players.TryGetUser(userIndex, out var user) || BruiserOf(user) == null) return;
        SetPaused(true);
        OnControllerDisconnected(user, device, userIndex);
    }

    public void OnControllerConnected(InputUser user, InputDevice device, int userIndex) { }

    /// <summary>Warns that a player's gamepad has disconnected, unless a warning is open already.</summary>
    public void OnControllerDisconnected(InputUser user, InputDevice device, int userIndex)
    {
        if (isShowingDisconnect || device is not Gamepad) return;
        if ((BruiserOf(user) != null ? userIndex : LobbyIndexOf(user)) is not { } lost) return;
        var text = StringLoader.LoadString(CONTROLLER_DISCONNECT_KEY) ?? CONTROLLER_DISCONNECT_KEY;
        isShowingDisconnect = BasePlatformManager.Instance.ShowSystemMessageOK(text, OnDismissDisconnectWarning);
        _lostController = lost;
    }

    public void OnDismissDisconnectWarning()
    {
        var lost = _lostController;
        var answering = SystemMessenger.Instance.Live()?.LastControllerInput ?? -1;
        isShowingDisconnect = false;
        _lostController = -1;
        // A player whose gamepad is back keeps the bruiser, whoever answers.
        if (!Players.TryGetUser(lost, out var loser) || loser.Devices.Any(static device => device is Gamepad) || !Players.TryGetUser(answering, out var taker)) return;
        if (lost == BasePlatformManager.Instance.MainController || BruiserOf(taker) == null) ReplaceInputUser(loser, answering);
    }

    /// <summary>Hands a user's bruiser to another user, for the rest of the session; false when it has none.</summary>
    public bool ReplaceInputUser(InputUser oldInputUser, int userIndex)
    {
        if (BruiserOf(oldInputUser).Live() is not { } bruiser) return false;
        Players.TakeOver(bruiser.playerControllerId, userIndex);
        bruiser.ControllerIDChanged(userIndex);
        return true;
    }

    static Actor? BruiserOf(InputUser user) => user.Valid ? OwnBruisers.Find(bruiser => bruiser.InputPlayer == user) : null;

    /// <summary>The index of a user without a bruiser, as the lobby knows it: -1 for one who doesn't play, null for an unknown one.</summary>
    static int? LobbyIndexOf(InputUser user)
    {
        var platform = BasePlatformManager.Instance;
        var lobby = LobbyManager.Instance.Live();
        var place = lobby.Live()?.LobbyStates.Live()?.SelfState;
        var index = Players.GetUserIndex(user);
        if (index < 0 || place != LobbyState.Game.Menu && index >= platform.MaxLocalPlayers) return null;
        if (index == platform.MainController) return index;
        var plays = place is LobbyState.Game.Local or LobbyState.Game.Online
            && lobby!.LocalBruisers.GetPlayerInfo(index) is { CurrentState: not BruiserUtils.PlayerState.InActive };
        return plays ? index : -1;
    }
}
