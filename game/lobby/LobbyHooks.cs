/*
 * Gathers the lobby classes' ResetStatics methods into one Hooks value; a lobby class whose static
 * state must be cleared needs its entry here.
 */
using KZ.Platform.Lobby;

namespace KZ.Core;

static class LobbyHooks
{
    public static Hooks All => new()
    {
        StaticResets =
        [
            LobbyManager.ResetStatics,
            LobbyPostBox.ResetStatics,
            LobbyConnections.ResetStatics,
            LobbyVoiceStates.ResetStatics,
            LobbyState.ResetStatics,
            LobbyPlayerManager.ResetStatics,
            LocalBruiserSetupTracker.ResetStatics,
            OnlineBruiserSetupTracker.ResetStatics,
        ],
    };
}
