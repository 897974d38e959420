namespace KZ.Platform.Lobby;

/// <summary>The part that measures the way to the other members. It exchanges no address and measures nothing.</summary>
public sealed class LobbyConnections : LobbyPart
{
    /// <summary>A member's round trip in milliseconds; never raised.</summary>
    public static event Action<LV.CorePlatform.BaseUserInfo, int>? OnPingUpdate { add { } remove { } }
}
