/*
 * Adds looks, crew, type and the placeholder flag to the player record. Serialize and Deserialize
 * let the base class handle its part first, then go through the added fields in one fixed order.
 * No field is tagged on the wire, so a change to one method needs the same change in the other.
 */
using Skein.Objects;
using Wire;

namespace KZ.Networking.Objects;

/// <summary>The record of one bruiser of a connection, a player's or a computer's: an entry of "NET_PLAYERS".</summary>
public sealed class NetBruiser : NetPlayer
{
    public NetCostume Costume = new();
    public Colour PrimaryColor = new(0, 0, 1), CostumeColor = new(1, 0, 0);

    /// <summary>The crew's id, or -1 for none.</summary>
    public int CrewId = -1;

    /// <summary>Whether the bruiser is a placeholder of the lobby, moved as a puppet.</summary>
    public bool Dummy;

    public NetBruiser() { }

    /// <summary>
    /// The costume is kept by reference, not copied. The connection is not set here, so
    /// ConnectionId keeps what the base class gives it.
    /// </summary>
    public NetBruiser(
        int controllerId, NetCostume costume, Colour primaryColor, Colour costumeColor, int crewId, PlayerType type, bool dummy = false)
    {
        ControllerId = controllerId;
        Costume = costume;
        PrimaryColor = primaryColor;
        CostumeColor = costumeColor;
        CrewId = crewId;
        playerType = type;
        Dummy = dummy;
    }

    public override void Serialize(NetworkWriter writer)
    {
        base.Serialize(writer);
        Costume.Serialize(writer);
        writer.Write(PrimaryColor);
        writer.Write(CostumeColor);
        writer.Write(CrewId);
        writer.Write((int)playerType);
        writer.Write(Dummy);
    }

    public override void Deserialize(NetworkReader reader)
    {
        base.Deserialize(reader);
        // A fresh costume is filled, because the present one may be shared with whoever passed it
        // to the constructor.
        Costume = new NetCostume();
        Costume.Deserialize(reader);
        PrimaryColor = reader.ReadColor();
        CostumeColor = reader.ReadColor();
        CrewId = reader.ReadInt32();
        playerType = (PlayerType)reader.ReadInt32();
        Dummy = reader.ReadBoolean();
    }

    public override string ToString() =>
        $"[{ConnectionId}] NetBruiser ({ControllerId}): (PrimaryColor: {PrimaryColor}) (CostumeColor: {CostumeColor}) (CrewID: {CrewId}) " +
        $"(NETID: {IdentityId}) (Type: {playerType}) (CtrlID: {ControllerId}) (Alive: {Alive}) " +
        $"(Instance: {(Instance != null ? Instance.ToString() : "NULL")})";
}
