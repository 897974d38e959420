using KZ.Platform.Lobby;

namespace KZ.UI;

/// <summary>Shortcuts to the parts of the lobby. They are null before the platform has started, and while the program ends.</summary>
static class LobbyParts
{
    public static LocalBruiserSetupTracker? Local => LobbyManager.Instance.Live()?.LocalBruisers.Live();
    public static OnlineBruiserSetupTracker? Remote => LobbyManager.Instance.Live()?.OnlineBruisers.Live();
    public static LobbyPlayerManager? Players => LobbyManager.Instance.Live()?.Players.Live();
    public static LobbyColourLocker? Colours => LobbyManager.Instance.Live()?.ColourLocker.Live();
    public static LobbyState? State => LobbyManager.Instance.Live()?.LobbyStates.Live();

    public static int MaxTeam => Local.Live()?.MaxTeam ?? 0;
    public static bool CountingDown => State.Live()?.CurrentState == LobbyState.SetStates.LobbyCountdown;
    public static bool AnybodyReady => Local.Live()?.TotalInState(Bruisers.BruiserUtils.PlayerState.Ready) > 0;

    /// <summary>Changes the lobby's state and tells its members.</summary>
    public static void Announce(LobbyState.State state)
    {
        if (State.Live() is not { } lobby) return;
        lobby.CurrentState = state;
        lobby.UpdateLobbyState();
    }
}
