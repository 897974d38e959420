namespace LV.CorePlatform.Utils.Data;

/// <summary>Reads the fields of a received record. Beyond its end there are only zeros and empty texts, never an exception.</summary>
public sealed class DataReader : DataStream
{
    public DataReader() { }

    public DataReader(byte[]? data, bool copy = false) : base(data, copy) { }

    /// <summary>The number of unread bytes.</summary>
    public int Left => _data is null ? 0 : Math.Max(0, _dataSize - _bufferPoint);

    public byte ReadByte() => (byte)Number(1);
    public bool ReadBool() => ReadByte() != 0;
    public char ReadChar() => (char)Number(2);
    public short ReadInt16() => (short)Number(2);
    public ushort ReadUInt16() => (ushort)Number(2);
    public int ReadInt32() => (int)Number(4);
    public uint ReadUInt32() => (uint)Number(4);
    public ulong ReadUInt64() => Number(8);
    public float ReadSingle() => BitConverter.UInt32BitsToSingle(ReadUInt32());

    /// <summary>Reads a text. A truncated one is returned as far as it goes, with an error line.</summary>
    public string ReadString()
    {
        var count = ReadInt32();
        if (count <= 0) return "";
        var there = Math.Min(count, Left / 2);
        var text = TextBytes.Read(_data.AsSpan(_bufferPoint, there * 2), _dataNeedsFlipped);
        _bufferPoint += there * 2;
        if (there < count)
            Debug.LogError("[PDR] String data starved | Expected: {0} | Got: {1} | Data: {2} | At: {3}", count, there, _data!.Length, _bufferPoint);
        return text;
    }

    // A truncated number is read as 0, and its bytes are not consumed.
    ulong Number(int width)
    {
        if (Left < width) return 0;
        var number = 0ul;
        for (var i = 0; i < width; i++) number = number << 8 | _data![_bufferPoint + (_dataNeedsFlipped ? i : width - 1 - i)];
        _bufferPoint += width;
        return number;
    }
}
