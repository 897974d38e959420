/*
 * Sends address, port and name in an order that Deserialize must repeat, as nothing marks the
 * fields. A HostedGameInfo built from it keeps defaults for mode, map and player counts.
 */
using Wire;

namespace Skein.Messages;

/// <summary>Describes a hosted game by its address and name only.</summary>
public sealed class SmallerGameInfoMessage : MessageBase
{
    public string? IPAddress, GameName;
    public int Port;

    public override void Serialize(NetworkWriter writer)
    {
        writer.Write(IPAddress);
        writer.WritePackedUInt32((uint)Port);
        writer.Write(GameName);
    }

    public override void Deserialize(NetworkReader reader)
    {
        IPAddress = reader.ReadString();
        Port = (int)reader.ReadPackedUInt32();
        GameName = reader.ReadString();
    }
}
