using KZ.Gamemodes;
using LV.CorePlatform;
using LV.CorePlatform.Utils.Data;

namespace KZ.Platform.Lobby.Messages;

/// <summary>The host's settings of the lobby. Each number is sent as one byte, so modes above 128 arrive as 0.</summary>
public sealed class LobbyInfo() : LobbyMessage(MessageTypes.LOBBY_HOST_MESSAGE, LobbyMessageFlags.LOBBY_INFO)
{
    public LobbyState.State State { get; set => Change(ref field, value); }

    /// <summary>The number of teams, 0 for none.</summary>
    public int MaxTeam { get; set => Change(ref field, value); }

    public GameModeEnum Mode { get; set => Change(ref field, value); }
    public bool Private { get; set => Change(ref field, value); }

    public override void DeserializeFromLobbyMessage(DataReader reader)
    {
        State = (LobbyState.State)reader.ReadByte();
        MaxTeam = reader.ReadByte();
        Mode = (GameModeEnum)reader.ReadByte();
        Private = reader.ReadBool();
    }

    protected override void Serialize(DataWriter writer)
    {
        base.Serialize(writer);
        writer.WriteByte((byte)State);
        writer.WriteByte((byte)MaxTeam);
        writer.WriteByte((byte)Mode);
        writer.WriteBool(Private);
    }
}
