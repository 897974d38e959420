using Lumbervane.Platform.Systems.User;
using LV.CorePlatform;
using LV.CorePlatform.Utils.Data;

namespace KZ.Platform.Lobby.Messages;

/// <summary>Requests or gives up a slot. The host sends the same message to all as its answer, or as a kick.</summary>
public sealed class JoinRequest : LobbyMessage
{
    public JoinRequest() => Type = LobbyMessageFlags.PLAYER_AMOUNT_REQUEST;

    /// <summary>The member that the slot belongs to.</summary>
    public BaseUserInfo UserInfo { get; set => Change(ref field, value); }

    public int ControllerID { get; set => Change(ref field, value); }

    /// <summary>In a request, true to join and false to leave; in an answer, whether the slot is held.</summary>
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
