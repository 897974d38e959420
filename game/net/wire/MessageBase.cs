namespace Wire;

/// <summary>The payload of a message: its fields in a fixed order, without names or lengths.</summary>
public abstract class MessageBase
{
    public virtual void Deserialize(NetworkReader reader) { }
    public virtual void Serialize(NetworkWriter writer) { }
}

/// <summary>The payload of <see cref="MsgType.Scene"/>: one string.</summary>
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
