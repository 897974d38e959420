/*
 * Carries one member's readiness as a single flag after the base data.
 */
using LV.CorePlatform;
using LV.CorePlatform.Utils.Data;

namespace KZ.Platform.Lobby.Messages;

/// <summary>Whether a member can join the game now.</summary>
public sealed class ClientReadyToJoinMessage() : LobbyMessage(MessageTypes.LOBBY_CLIENT_MESSAGE, LobbyMessageFlags.LOBBY_CLIENT_READY)
{
    public bool ClientReady { get; set => Change(ref field, value); }

    public override void DeserializeFromLobbyMessage(DataReader reader) => ClientReady = reader.ReadBool();

    /// <summary>
    /// Must mirror DeserializeFromLobbyMessage, which reads just the flag and expects the base data
    /// to be consumed already.
    /// </summary>
    protected override void Serialize(DataWriter writer)
    {
        base.Serialize(writer);
        writer.WriteBool(ClientReady);
    }
}
