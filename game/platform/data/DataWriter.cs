using System.Buffers.Binary;

namespace LV.CorePlatform.Utils.Data;

/// <summary>Writes the fields of a record, low byte first.</summary>
public sealed class DataWriter : DataStream
{
    /// <summary>Makes room for so many bytes behind the header; more is made when needed.</summary>
    public DataWriter(int bufferSize = 0)
    {
        _data = new byte[HEADER_DATA_START + bufferSize];
        _bufferPoint = HEADER_DATA_START;
    }

    /// <summary>The buffer with its size entered; it may be longer than the record.</summary>
    public byte[] DataBuffer
    {
        get
        {
            BinaryPrimitives.WriteInt32LittleEndian(_data.AsSpan(HEADER_DATA_AMOUNT), _dataSize);
            return _data!;
        }
    }

    public void SetFlag(byte flag) => _data![HEADER_TYPE_START] = flag;

    /// <summary>Starts the fields anew; the flag stays.</summary>
    public void ClearStream() => _bufferPoint = _dataSize = HEADER_DATA_START;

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

    Span<byte> Take(int count)
    {
        var start = _bufferPoint;
        _bufferPoint += count;
        _dataSize = Math.Max(_dataSize, _bufferPoint);
        if (_bufferPoint > _data!.Length) Array.Resize(ref _data, Math.Max(_bufferPoint, _data.Length * 2));
        return _data.AsSpan(start, count);
    }
}
