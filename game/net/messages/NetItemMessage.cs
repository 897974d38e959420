/*
 * Carries a whole record after the base class's part, without the index and operation that
 * NetCollectionMessage adds.
 */
using Skein.Objects;
using Wire;

namespace Skein.Messaging.Messages;

/// <summary>Replicates the new value of a single record in the model.</summary>
public sealed class NetItemMessage<T> : NetModelMessage where T : NetObject, new()
{
    public T Payload = null!;

    public NetItemMessage() { }

    public NetItemMessage(string key, T payload, bool force)
    {
        Key = key;
        Payload = payload;
        Force = force;
    }

    public override void Serialize(NetworkWriter writer)
    {
        base.Serialize(writer);
        Payload.Serialize(writer);
    }

    public override void Deserialize(NetworkReader reader)
    {
        base.Deserialize(reader);
        // The record reads its own fields, so the receiver's T must read what the sender's T
        // wrote.
        Payload = new T();
        Payload.Deserialize(reader);
    }
}
