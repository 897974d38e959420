/*
 * Carries one text after the type byte, and sets no channel or type itself, so they have to be set
 * before sending, as Address does.
 */
using LV.CorePlatform.Utils.Data;

namespace KZ.Platform.Lobby.Messages;

/// <summary>A message with a single text.</summary>
public sealed class StringMessage : LobbyMessage
{
    public string Value { get; set => Change(ref field, value); } = "";

    public override void DeserializeFromLobbyMessage(DataReader reader) => Value = reader.ReadString();

    protected override void Serialize(DataWriter writer)
    {
        base.Serialize(writer);
        writer.WriteString(Value);
    }
}
