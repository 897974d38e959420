using LV.CorePlatform;
using LV.CorePlatform.Utils.Data;

namespace KZ.Platform.Lobby.Messages;

/// <summary>Shows a line on every member's ticker.</summary>
public sealed class NotificationMessage() : LobbyMessage(MessageTypes.LOBBY_USER_MESSAGE, LobbyMessageFlags.LOBBY_GAME_NOTIFICATION)
{
    /// <summary>The text, or its key.</summary>
    public string Info { get; set => Change(ref field, value); } = "";

    public bool Error { get; set => Change(ref field, value); }

    /// <summary>Seconds until the line is hidden; with 0 or less it stays.</summary>
    public float Time { get; set => Change(ref field, value); } = 1;

    public override void DeserializeFromLobbyMessage(DataReader reader)
    {
        Info = reader.ReadString();
        Error = reader.ReadBool();
        Time = reader.ReadSingle();
    }

    protected override void Serialize(DataWriter writer)
    {
        base.Serialize(writer);
        writer.WriteString(Info);
        writer.WriteBool(Error);
        writer.WriteSingle(Time);
    }
}
