namespace KZ.Core;

static class LobbyHooks
{
    public static Hooks All => new()
    {
        StaticResets =
        [
            Platform.Lobby.LobbyManager.ResetStatics,
        ],
    };
}
