/*
 * Defines the payloads that name a player by controller id when one is added or removed.
 */
namespace Wire;

/// <summary>The payload of <see cref="MsgType.RemovePlayer"/>.</summary>
sealed class RemovePlayerMessage : MessageBase
{
    public short playerControllerId;

    /// <summary>
    /// The casts keep all 16 bits, so -1 travels as 65535 and comes back as -1.
    /// </summary>
    public override void Serialize(NetworkWriter writer) => writer.Write((ushort)playerControllerId);
    public override void Deserialize(NetworkReader reader) => playerControllerId = (short)reader.ReadUInt16();
}

/// <summary>The payload of <see cref="MsgType.AddPlayer"/>.</summary>
sealed class AddPlayerMessage : MessageBase
{
    public short playerControllerId;
    public byte[] msgData = [];

    public override void Serialize(NetworkWriter writer)
    {
        writer.Write((ushort)playerControllerId);
        writer.WriteBytesFull(msgData);
    }

    /// <summary>
    /// Tuple elements are evaluated left to right, so the id is read first, as written.
    /// </summary>
    public override void Deserialize(NetworkReader reader) =>
        (playerControllerId, msgData) = ((short)reader.ReadUInt16(), reader.ReadBytesAndSize());
}
