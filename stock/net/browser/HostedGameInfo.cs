using Skein.Messages;
using Wire;

namespace Skein.MasterServer;

/// <summary>A hosted game in a game browser's list, with the time of its last news.</summary>
public sealed class HostedGameInfo()
{
    public string? IPAddress, GameName, ModeName, MapName;
    public int Port, CurrentPlayers, MaxPlayers;
    public bool IsPassworded, IsOfficial;

    /// <summary>Seconds since the last update.</summary>
    public float TimeSinceUpdate;

    public NetworkConnection? RelatedConnection;

    public HostedGameInfo(SmallerGameInfoMessage message) : this()
    {
        IPAddress = message.IPAddress;
        Port = message.Port;
        GameName = message.GameName;
    }

    public HostedGameInfo(GameInfoMessage message) : this(new Server(message.IPAddress, message.Port, message.GameName, message.ModeName,
        message.MapName, message.CurrentPlayers, message.MaxPlayers, message.IsPassworded))
    {
    }

    public HostedGameInfo(Server server) : this() =>
        (IPAddress, Port, GameName, ModeName, MapName, CurrentPlayers, MaxPlayers, IsPassworded) = server;
}
