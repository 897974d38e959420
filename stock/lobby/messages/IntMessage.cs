/*
 * Adds one 32-bit number to a lobby message; a received number is assigned through the property,
 * so it passes through Change like a local one.
 */
using LV.CorePlatform.Utils.Data;

namespace KZ.Platform.Lobby.Messages;

/// <summary>A message with a whole number.</summary>
public sealed class IntMessage : LobbyMessage
{
    public int Value { get; set => Change(ref field, value); }

    public override void DeserializeFromLobbyMessage(DataReader reader) => Value = reader.ReadInt32();

    protected override void Serialize(DataWriter writer)
    {
        base.Serialize(writer);
        writer.WriteInt32(Value);
    }
}
