using Wire;

namespace Skein.Messaging.Messages;

/// <summary>Something about one key of the model.</summary>
public abstract class NetModelMessage : MessageBase
{
    public string Key = "";

    /// <summary>Counts also while the receiver's model is locked.</summary>
    public bool Force;

    public override void Serialize(NetworkWriter writer)
    {
        writer.Write(Key);
        writer.Write(Force);
    }

    public override void Deserialize(NetworkReader reader)
    {
        Key = reader.ReadString();
        Force = reader.ReadBoolean();
    }
}
