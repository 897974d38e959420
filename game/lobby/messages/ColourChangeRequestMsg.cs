using LV.CorePlatform;
using LV.CorePlatform.Utils.Data;

namespace KZ.Platform.Lobby.Messages;

/// <summary>What a player wants: no colour, a certain one, or one so many free colours further on.</summary>
public enum ColourChange : byte { Clear, Request, Move }

/// <summary>A member asks for a colour; the host sends the same message on with the colour that it grants.</summary>
public sealed class ColourChangeRequestMsg() : LobbyMessage(MessageTypes.LOBBY_CLIENT_MESSAGE, LobbyMessageFlags.LOBBY_COLOUR_REQUEST)
{
    public ColourChangeRequestMsg(ColourChangeRequestMsg other) : this() => Copy(other);

    public BaseUserInfo UserInfo { get; set => Change(ref field, value); }
    public int ControllerID { get; set => Change(ref field, value); } = -1;

    /// <summary>A colour's index; in the request for a move the signed number of steps.</summary>
    public int ColourID { get; set => Change(ref field, value); }

    public ColourChange ColourEffect { get; set => Change(ref field, value); }

    /// <summary>Takes over type, controller and colour.</summary>
    public void Copy(ColourChangeRequestMsg other)
    {
        Type = other.Type;
        ControllerID = other.ControllerID;
        ColourID = other.ColourID;
    }

    public override void DeserializeFromLobbyMessage(DataReader reader)
    {
        UserInfo = ReadUser(reader);
        ControllerID = reader.ReadInt32();
        ColourID = reader.ReadInt32();
        ColourEffect = (ColourChange)reader.ReadByte();
    }

    protected override void Serialize(DataWriter writer)
    {
        base.Serialize(writer);
        WriteUser(writer, UserInfo);
        writer.WriteInt32(ControllerID);
        writer.WriteInt32(ColourID);
        writer.WriteByte((byte)ColourEffect);
    }
}
