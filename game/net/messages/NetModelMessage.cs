using Wire;

namespace Skein.Messaging.Messages;

/// <summary>Replicates a change under one key of the model.</summary>
public abstract class NetModelMessage : MessageBase
{
    public string Key = "";

    /// <summary>Whether the change is applied even while the receiver's model is locked.</summary>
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
