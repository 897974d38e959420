namespace Wire;

/// <summary>Whatever travels inside a message: the fields in a fixed order, nothing else.</summary>
public abstract class MessageBase
{
    public virtual void Deserialize(NetworkReader reader) { }
    public virtual void Serialize(NetworkWriter writer) { }
}

/// <summary>One string; the payload of <see cref="MsgType.Scene"/>.</summary>
public sealed class StringMessage : MessageBase
{
    public string value = "";

    public StringMessage() { }
    public StringMessage(string value) => this.value = value;

    public override void Deserialize(NetworkReader reader) => value = reader.ReadString();
    public override void Serialize(NetworkWriter writer) => writer.Write(value);
}

/// <summary>A message without a payload.</summary>
sealed class EmptyMessage : MessageBase;
