/*
 * Carries a single bool as its whole content; the message code it is sent under tells what the
 * value means.
 */
using Wire;

namespace Skein.Messaging.Messages;

public sealed class NetBoolMessage : MessageBase
{
    public bool Value;

    public NetBoolMessage() { }
    public NetBoolMessage(bool value) => Value = value;

    public override void Serialize(NetworkWriter writer) => writer.Write(Value);
    public override void Deserialize(NetworkReader reader) => Value = reader.ReadBoolean();
}
