using LV.CorePlatform;
using LV.CorePlatform.Utils.Data;

namespace KZ.Platform.Lobby.Messages;

/// <summary>The address of a game to join. Nothing of it travels: the message is its header alone.</summary>
public sealed class JoinGameEvent() : LobbyMessage(MessageTypes.LOBBY_HOST_MESSAGE, LobbyMessageFlags.LOBBY_GAME_EVENT)
{
    public string IP { get; set; } = "";
    public int Port { get; set; }

    protected override void Serialize(DataWriter writer) { }
}
