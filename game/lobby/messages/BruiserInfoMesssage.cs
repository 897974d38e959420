using LV.CorePlatform.Utils.Data;

namespace KZ.Platform.Lobby.Messages;

/// <summary>Reserved for a player's choices. It holds none, and is sent as its header alone.</summary>
public sealed class BruiserInfoMesssage : LobbyMessage
{
    protected override void Serialize(DataWriter writer) { }
}
