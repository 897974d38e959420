/*
 * Carries one change of a keyed collection: the base class's part, then the position, the
 * operation and the record. Both methods must keep this order.
 */
using Skein.Model;
using Skein.Objects;
using Wire;

namespace Skein.Messaging.Messages;

/// <summary>Replicates a change of a collection in the model.</summary>
public sealed class NetCollectionMessage<T> : NetModelMessage where T : NetObject, new()
{
    public int Index;
    public Operation Operation;
    public T Payload = null!;

    public NetCollectionMessage() { }

    public NetCollectionMessage(string key, int index, Operation operation, T payload, bool force)
    {
        Key = key;
        Index = index;
        Operation = operation;
        Payload = payload;
        Force = force;
    }

    public override void Serialize(NetworkWriter writer)
    {
        base.Serialize(writer);
        writer.Write(Index);
        // The enum travels as its number, so both ends must number the operations alike.
        writer.Write((int)Operation);
        // Runs for every operation, so Payload must not be null even where the record itself seems
        // irrelevant.
        Payload.Serialize(writer);
    }

    public override void Deserialize(NetworkReader reader)
    {
        base.Deserialize(reader);
        Index = reader.ReadInt32();
        Operation = (Operation)reader.ReadInt32();
        Payload = new T();
        Payload.Deserialize(reader);
    }
}
