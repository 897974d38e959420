/*
 * Ties a record to a connection by its id; NetMember and NetPlayer call these methods before
 * handling their own fields, so the id leads their payload.
 */
using Wire;

namespace Skein.Objects;

/// <summary>A record that belongs to one connection.</summary>
public abstract class NetConnectionAssociation : NetObject
{
    public int ConnectionId;

    protected NetConnectionAssociation() { }
    protected NetConnectionAssociation(int connectionId) => ConnectionId = connectionId;

    public override void Serialize(NetworkWriter writer) => writer.Write(ConnectionId);
    public override void Deserialize(NetworkReader reader) => ConnectionId = reader.ReadInt32();
}
