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

// A pad that goes in mid-match: the game pauses and warns, and an idle pad that answers takes the bruiser over.
partial class PauseManager
{
    const string CONTROLLER_DISCONNECT_KEY = "CONTROLLER_DISCONNECTED";

    /// <summary>Who steers in place of whom, by controller number. Each round brings new bruisers, which know nothing of it.</summary>
    readonly Dictionary<int, int> takenOver = [];

    int _lostController = -1;
    bool isShowingDisconnect;

    /// <summary>The bruisers that may have a player at this machine.</summary>
    static List<Actor> OwnBruisers => NetUtils.IsLocalGame ? Actor.RemoteActors : NetworkClient.active ? Actor.LocalPlayers : [];

    static EngineInputSystemManager Players => EngineInputSystemManager.Instance;

    /// <summary>The user who steers the bruiser of a controller number: its own, unless another has taken it over.</summary>
    public static int UserFor(int controller) => Instance != null ? Instance.takenOver.GetValueOrDefault(controller, controller) : controller;

    public void OnControllerConnected(InputUser user, InputDevice device, int userIndex) { }

    /// <summary>Warns that a pad has gone.</summary>
    public void OnControllerDisconnected(InputUser user, InputDevice device, int userIndex)
    {
        if (isShowingDisconnect || device is not Gamepad) return;
        if (BruiserOf(user) != null) ShowDisconnectWarning(userIndex);
        else if (SeatOf(user) is { } seat) ShowDisconnectWarning(seat);
    }

    public void OnDismissDisconnectWarning()
    {
        var (lost, answering) = (_lostController, SystemMessenger.Instance.Live()?.LastControllerInput ?? -1);
        (isShowingDisconnect, _lostController) = (false, -1);
        // A pad that is back keeps its bruiser, whoever answers.
        if (!Players.TryGetUser(lost, out var loser) || loser.Devices.Count > 0 || !Players.TryGetUser(answering, out var taker)) return;
        if (lost == BasePlatformManager.Instance.MainController || BruiserOf(taker) == null) ReplaceInputUser(loser, answering);
    }

    /// <summary>Hands a user's bruiser to another user, for the rest of the session; false when it has none.</summary>
    public bool ReplaceInputUser(InputUser oldInputUser, int userIndex)
    {
        if (BruiserOf(oldInputUser).Live() is not { } bruiser) return false;
        takenOver[bruiser.playerControllerId] = userIndex;
        bruiser.ControllerIDChanged(userIndex);
        return true;
    }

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

    void ShowDisconnectWarning(int userIndex)
    {
        var text = StringLoader.LoadString(CONTROLLER_DISCONNECT_KEY) ?? CONTROLLER_DISCONNECT_KEY;
        isShowingDisconnect = BasePlatformManager.Instance.ShowSystemMessageOK(text, OnDismissDisconnectWarning);
        _lostController = userIndex;
    }

    static Actor? BruiserOf(InputUser user) => user.Valid ? OwnBruisers.Find(bruiser => bruiser.InputPlayer == user) : null;

    /// <summary>The controller number of a user without a bruiser: -1 for one who takes no part, null for a stranger.</summary>
    static int? SeatOf(InputUser user)
    {
        var (platform, lobby) = (BasePlatformManager.Instance, LobbyManager.Instance.Live());
        var place = lobby.Live()?.LobbyStates.Live()?.SelfState;
        var index = Players.GetUserIndex(user);
        if (index < 0 || place != LobbyState.Game.Menu && index >= platform.MaxLocalPlayers) return null;
        if (index == platform.MainController) return index;
        var plays = place is LobbyState.Game.Local or LobbyState.Game.Online
            && lobby!.LocalBruisers.GetPlayerInfo(index) is { CurrentState: not BruiserUtils.PlayerState.InActive };
        return plays ? index : -1;
    }
}
