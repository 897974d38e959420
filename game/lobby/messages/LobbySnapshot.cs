using LV.CorePlatform.Utils.Data;

namespace KZ.Platform.Lobby.Messages;

/// <summary>Reserved for the slots of all members at once. It holds none, and is sent as its header alone.</summary>
public sealed class LobbySnapshot : LobbyMessage
{
    protected override void Serialize(DataWriter writer) { }
}
