/*
 * Points to a bruiser by connection, type and controller instead of sending its whole record. The
 * constructor copies these values, so later changes to the bruiser do not reach the reference.
 */
using Skein.Objects;
using Wire;

namespace KZ.Networking.Objects;

/// <summary>Identifies a bruiser in a message.</summary>
public sealed class NetBruiserRef : NetConnectionAssociation
{
    public NetPlayer.PlayerType Type;
    public int ControllerID = -1;

    public NetBruiserRef() { }

    public NetBruiserRef(NetBruiser bruiser) : base(bruiser.ConnectionId)
    {
        Type = bruiser.playerType;
        ControllerID = bruiser.ControllerId;
    }

    public override void Serialize(NetworkWriter writer)
    {
        base.Serialize(writer);
        // One byte here, where NetBruiser writes the type as four, so Deserialize must use
        // ReadByte.
        writer.Write((byte)Type);
        writer.Write(ControllerID);
    }

    public override void Deserialize(NetworkReader reader)
    {
        base.Deserialize(reader);
        Type = (NetPlayer.PlayerType)reader.ReadByte();
        ControllerID = reader.ReadInt32();
    }

    public override string ToString() => $"[{ConnectionId}] NetBruiserRef ({Type}): (ControllerID: {ControllerID})";
}
