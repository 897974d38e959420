using Wire;

namespace Skein.Messaging.Messages;

/// <summary>Tells a client that the server ends the connection, with the key of a text that gives the reason.</summary>
public sealed class NetExitMessage : MessageBase
{
    public string Reason = "";

    public NetExitMessage() { }
    public NetExitMessage(string reason) => Reason = reason;

    public override void Serialize(NetworkWriter writer) => writer.Write(Reason);
    public override void Deserialize(NetworkReader reader) => Reason = reader.ReadString();
}
