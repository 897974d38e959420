/*
 * Adds one flag to a lobby message, written after the base's part; reading takes only the flag, so
 * that part must be consumed beforehand.
 */
using LV.CorePlatform.Utils.Data;

namespace KZ.Platform.Lobby.Messages;

/// <summary>A message with a flag.</summary>
public sealed class BoolMessage : LobbyMessage
{
    public bool Active { get; set => Change(ref field, value); }

    public override void DeserializeFromLobbyMessage(DataReader reader) => Active = reader.ReadBool();

    protected override void Serialize(DataWriter writer)
    {
        base.Serialize(writer);
        writer.WriteBool(Active);
    }
}
