/*
 * Carries a game browser's full entry over the network as eight bare values. Nothing in the data
 * names the fields, so Serialize and Deserialize must treat the same ones in the same order and
 * encoding. A HostedGameInfo becomes a message by way of Server.
 */
using Skein.MasterServer;
using Wire;

namespace Skein.Messages;

/// <summary>Describes a hosted game to a game browser.</summary>
public sealed class GameInfoMessage() : MessageBase
{
    public string? IPAddress, GameName, ModeName, MapName;
    public int Port, CurrentPlayers, MaxPlayers;
    public bool IsPassworded;

    /// <summary>
    /// The values are matched by position with Server's parameters, so swapping two strings on one
    /// side would still compile and mix them up.
    /// </summary>
    public GameInfoMessage(HostedGameInfo game) : this() =>
        (IPAddress, Port, GameName, ModeName, MapName, CurrentPlayers, MaxPlayers, IsPassworded) = new Server(game);

    public override void Serialize(NetworkWriter writer)
    {
        writer.Write(IPAddress);
        writer.WritePackedUInt32((uint)Port);
        writer.Write(GameName);
        writer.Write(ModeName);
        writer.Write(MapName);
        writer.WritePackedUInt32((uint)CurrentPlayers);
        writer.WritePackedUInt32((uint)MaxPlayers);
        writer.Write(IsPassworded);
    }

    public override void Deserialize(NetworkReader reader)
    {
        (IPAddress, Port) = (reader.ReadString(), (int)reader.ReadPackedUInt32());
        GameName = reader.ReadString();
        ModeName = reader.ReadString();
        MapName = reader.ReadString();
        CurrentPlayers = (int)reader.ReadPackedUInt32();
        MaxPlayers = (int)reader.ReadPackedUInt32();
        IsPassworded = reader.ReadBoolean();
    }
}
