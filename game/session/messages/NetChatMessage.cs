using Wire;

namespace KZ.Networking.Messages;

/// <summary>Tells that a controller of the sender has begun or ceased to speak.</summary>
public sealed class NetChatMessage : MessageBase
{
    public short Controller;
    public bool Value;

    public override void Serialize(NetworkWriter writer)
    {
        writer.Write(Controller);
        writer.Write(Value);
    }

    public override void Deserialize(NetworkReader reader)
    {
        Controller = reader.ReadInt16();
        Value = reader.ReadBoolean();
    }
}
