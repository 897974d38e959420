using KZ.Networking.Objects;
using Wire;

namespace KZ.Networking.Messages;

/// <summary>A platform record in a message; on the wire it is the record itself.</summary>
public sealed class NetPlatformMessage : MessageBase
{
    public NetPlatform Platform = new();

    public override void Serialize(NetworkWriter writer) => Platform.Serialize(writer);
    public override void Deserialize(NetworkReader reader) => Platform.Deserialize(reader);
}
