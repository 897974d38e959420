using System.Buffers.Binary;

namespace LV.CorePlatform.Utils.Data;

/// <summary>The bytes of a small record: a header with byte order, flag and size, then the fields one after another.</summary>
public class DataStream
{
    public const int HEADER_TYPE_START = 1, HEADER_DATA_AMOUNT = 2, HEADER_DATA_START = 6;

    private protected byte[]? _data;
    private protected int _bufferPoint, _dataSize;

    /// <summary>Whether the received bytes are big-endian.</summary>
    private protected bool _dataNeedsFlipped;

    /// <summary>Creates a stream without a buffer, which comes with the first write or received record.</summary>
    public DataStream() { }

    public DataStream(byte[]? data, bool copy) => ApplyDataSteam(data, copy);
    public DataStream(int bufferSize) => ReadyStream(bufferSize);

    /// <summary>The position of the next field, counted from the end of the header.</summary>
    public int BufferPoint { set => _bufferPoint = HEADER_DATA_START + Math.Max(0, value); }

    /// <summary>The position of the next field, counted from the first byte.</summary>
    public int RawBufferPoint => _bufferPoint;

    /// <summary>The length of the record with its header.</summary>
    public int DataSize => _dataSize;

    /// <summary>The free byte of the header; messages keep their type in it.</summary>
    public byte Flag
    {
        get => _data?[HEADER_TYPE_START] ?? 0;
        set => ReadyStream(0)[HEADER_TYPE_START] = value;
    }

    /// <summary>The buffer, with the record's size in its header. It may be longer than the record.</summary>
    public byte[] DataBuffer
    {
        get
        {
            var data = ReadyStream(0);
            BinaryPrimitives.WriteInt32LittleEndian(data.AsSpan(HEADER_DATA_AMOUNT), _dataSize);
            if (_dataNeedsFlipped) Data.EndianFlip(data, sizeof(int), HEADER_DATA_AMOUNT, 1);
            return data;
        }
    }

    /// <summary>Removes all fields. The flag stays.</summary>
    public void ClearStream()
    {
        ReadyStream(0);
        _bufferPoint = _dataSize = HEADER_DATA_START;
    }

    /// <summary>
    /// Uses received bytes, copied or shared. Changes nothing when the header is incomplete or states an impossible size.
    /// </summary>
    public bool ApplyDataSteam(byte[]? newData, bool copy)
    {
        if (newData is null || newData.Length < HEADER_DATA_START) return false;
        var flipped = newData[0] != 0;
        var amount = newData.AsSpan(HEADER_DATA_AMOUNT);
        var size = flipped ? BinaryPrimitives.ReadUInt32BigEndian(amount) : BinaryPrimitives.ReadUInt32LittleEndian(amount);
        if (size < HEADER_DATA_START) return false;
        if (size > newData.Length)
            Debug.LogError("[PD] Appling data with size larger then byte array | Thinks: {0} | Is: {1}", size, newData.Length);

        _dataNeedsFlipped = flipped;
        _bufferPoint = HEADER_DATA_START;
        _dataSize = (int)Math.Min(size, newData.Length);
        _data = copy ? newData[.._dataSize] : newData;
        return true;
    }

    protected void AddData(ReadOnlySpan<byte> bytes) => bytes.CopyTo(Take(bytes.Length));
    protected void AddData(byte value) => Take(1)[0] = value;

    /// <summary>Reserves the bytes of the next field.</summary>
    private protected Span<byte> Take(int count)
    {
        var room = ReadyStream(count).Length;
        var start = _bufferPoint;
        _bufferPoint += count;
        _dataSize = Math.Max(_dataSize, _bufferPoint);
        if (_bufferPoint > room) Array.Resize(ref _data, Math.Max(_bufferPoint, room * 2));
        return _data.AsSpan(start, count);
    }

    byte[] ReadyStream(int bufferSize)
    {
        if (_data is null) (_data, _bufferPoint) = (new byte[HEADER_DATA_START + bufferSize], HEADER_DATA_START);
        return _data;
    }
}
