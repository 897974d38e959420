using KZ.Platform.Lobby;

namespace KZ.Platform;

/// <summary>Gives the global object access to the lobby.</summary>
public sealed class PlatformManager
{
    /// <summary>The lobby; null before the platform has started.</summary>
    public LobbyManager? LobbyManager => LobbyManager.Instance.Live();
}
