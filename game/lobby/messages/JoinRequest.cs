using Lumbervane.Platform.Systems.User;
using LV.CorePlatform;
using LV.CorePlatform.Utils.Data;

namespace KZ.Platform.Lobby.Messages;

/// <summary>A member asks for a slot or gives one up; the host sends the same message on as its answer, or as a kick.</summary>
public sealed class JoinRequest : LobbyMessage
{
    public JoinRequest() => Type = LobbyMessageFlags.PLAYER_AMOUNT_REQUEST;

    /// <summary>The member whose slot it is.</summary>
    public BaseUserInfo UserInfo { get; set => Change(ref field, value); }

    public int ControllerID { get; set => Change(ref field, value); }

    /// <summary>In a request: join, not leave. In an answer: the slot is held.</summary>
    public bool Allowed { get; set => Change(ref field, value); }

    public string? Name { get; set => Change(ref field, value); }

    /// <summary>The reason, one of <see cref="Utils.LobbyCodes"/>.</summary>
    public string? Info { get; set => Change(ref field, value); }

    public OnlineID ID { get; set => Change(ref field, value); }

    public override void DeserializeFromLobbyMessage(DataReader reader)
    {
        UserInfo = ReadUser(reader);
        ControllerID = reader.ReadInt32();
        Allowed = reader.ReadBool();
        Name = reader.ReadString();
        Info = reader.ReadString();
        ID = reader.ReadString();
    }

    protected override void Serialize(DataWriter writer)
    {
        base.Serialize(writer);
        WriteUser(writer, UserInfo);
        writer.WriteInt32(ControllerID);
        writer.WriteBool(Allowed);
        writer.WriteString(Name);
        writer.WriteString(Info);
        writer.WriteString(ID);
    }
}
