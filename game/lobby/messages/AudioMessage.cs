/*
 * Carries the name of one sound clip as a single string after the base data.
 */
using LV.CorePlatform;
using LV.CorePlatform.Utils.Data;

namespace KZ.Platform.Lobby.Messages;

/// <summary>Makes every member play an interface sound.</summary>
public sealed class AudioMessage() : LobbyMessage(MessageTypes.LOBBY_USER_MESSAGE, LobbyMessageFlags.LOBBY_GAME_AUDIO_TRIGGER)
{
    public string ClipName { get; set => Change(ref field, value); } = "";

    public override void DeserializeFromLobbyMessage(DataReader reader) => ClipName = reader.ReadString();

    protected override void Serialize(DataWriter writer)
    {
        // The base data must come first, because the reader above takes nothing but the clip name.
        base.Serialize(writer);
        writer.WriteString(ClipName);
    }
}
