using LV.CorePlatform;
using LV.CorePlatform.Utils.Data;

namespace KZ.Platform.Lobby.Messages;

/// <summary>The kinds of colour request: no colour, a certain one, or a number of free colours further on.</summary>
public enum ColourChange : byte { Clear, Request, Move }

/// <summary>Requests a colour from the host, who sends the same message back to all with the colour that was granted.</summary>
public sealed class ColourChangeRequestMsg() : LobbyMessage(MessageTypes.LOBBY_CLIENT_MESSAGE, LobbyMessageFlags.LOBBY_COLOUR_REQUEST)
{
    public ColourChangeRequestMsg(ColourChangeRequestMsg other) : this() => Copy(other);

    public BaseUserInfo UserInfo { get; set => Change(ref field, value); }
    public int ControllerID { get; set => Change(ref field, value); } = -1;

    /// <summary>The index of a colour; in a request to move, the signed number of steps.</summary>
    public int ColourID { get; set => Change(ref field, value); }

    public ColourChange ColourEffect { get; set => Change(ref field, value); }

    /// <summary>Copies type, controller and colour.</summary>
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
