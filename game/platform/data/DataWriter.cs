using System.Buffers.Binary;

namespace LV.CorePlatform.Utils.Data;

/// <summary>Writes the fields of a record, little-endian.</summary>
/// <param name="bufferSize">The initial capacity for fields. The buffer grows when needed.</param>
public sealed class DataWriter(int bufferSize = 0) : DataStream(bufferSize)
{
    public void SetFlag(byte flag) => Flag = flag;

    public void WriteByte(byte value) => Take(1)[0] = value;
    public void WriteBool(bool value) => WriteByte(value ? (byte)1 : (byte)0);
    public void WriteChar(char value) => BinaryPrimitives.WriteUInt16LittleEndian(Take(2), value);
    public void WriteInt16(short value) => BinaryPrimitives.WriteInt16LittleEndian(Take(2), value);
    public void WriteInt32(int value) => BinaryPrimitives.WriteInt32LittleEndian(Take(4), value);
    public void WriteUInt32(uint value) => BinaryPrimitives.WriteUInt32LittleEndian(Take(4), value);
    public void WriteUInt64(ulong value) => BinaryPrimitives.WriteUInt64LittleEndian(Take(8), value);
    public void WriteSingle(float value) => BinaryPrimitives.WriteSingleLittleEndian(Take(4), value);

    /// <summary>The number of characters, then two bytes for each.</summary>
    public void WriteString(string? value)
    {
        value ??= "";
        WriteInt32(value.Length);
        TextBytes.Write(value, Take(value.Length * 2));
    }
}
