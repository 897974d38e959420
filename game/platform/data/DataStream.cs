namespace LV.CorePlatform.Utils.Data;

/// <summary>The bytes of a small record: a header with byte order, flag and size, then the fields one after another.</summary>
public abstract class DataStream
{
    public const int HEADER_TYPE_START = 1, HEADER_DATA_AMOUNT = 2, HEADER_DATA_START = 6;

    private protected byte[]? _data;
    private protected int _bufferPoint, _dataSize;

    /// <summary>Where the next field begins, counted from the end of the header.</summary>
    public int BufferPoint { set => _bufferPoint = HEADER_DATA_START + Math.Max(0, value); }

    /// <summary>Where the next field begins, counted from the first byte.</summary>
    public int RawBufferPoint => _bufferPoint;

    /// <summary>The length of the record with its header.</summary>
    public int DataSize => _dataSize;

    /// <summary>The free byte of the header; messages keep their type in it.</summary>
    public byte Flag => _data?[HEADER_TYPE_START] ?? 0;
}
