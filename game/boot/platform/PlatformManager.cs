using KZ.Platform.Lobby;

namespace KZ.Platform;

/// <summary>The global object's way to the lobby.</summary>
public sealed class PlatformManager
{
    /// <summary>Null before the platform has been started.</summary>
    public LobbyManager? LobbyManager => LobbyManager.Instance.Live();
}
