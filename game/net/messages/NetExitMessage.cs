using Wire;

namespace Skein.Messaging.Messages;

/// <summary>Why the server ends the connection, as the key of the text that explains it.</summary>
public sealed class NetExitMessage : MessageBase
{
    public string Reason = "";

    public NetExitMessage() { }
    public NetExitMessage(string reason) => Reason = reason;

    public override void Serialize(NetworkWriter writer) => writer.Write(Reason);
    public override void Deserialize(NetworkReader reader) => Reason = reader.ReadString();
}
