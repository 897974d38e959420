using System.Buffers.Binary;
using System.Text;

namespace Wire;

/// <summary>Deserialises the bytes of a <see cref="NetworkWriter"/>. Reading past the end throws.</summary>
/// <remarks>The reader that a message handler gets is valid only inside the handler, as its buffer is reused.</remarks>
public sealed class NetworkReader
{
    const int LongestString = 32_767;

    byte[] buffer;
    int start, end, position;

    public NetworkReader(byte[] buffer) : this() => Replace(buffer, 0, buffer.Length);

    internal NetworkReader() => buffer = [];

    /// <summary>The number of bytes read so far.</summary>
    public int Position => position - start;

    public int Length => end - start;

    /// <summary>The number of unread bytes.</summary>
    public int Left => end - position;

    /// <summary>Whether a read has gone past the end.</summary>
    internal bool Overrun { get; private set; }

    internal void Replace(byte[] bytes, int from, int count)
    {
        buffer = bytes;
        start = position = from;
        end = from + count;
        Overrun = false;
    }

    public byte ReadByte()
    {
        if (position >= end) throw Fault($"NetworkReader:ReadByte out of range:{this}");
        return buffer[position++];
    }

    /// <summary>True only for the byte 1.</summary>
    public bool ReadBoolean() => ReadByte() == 1;

    public short ReadInt16() => BinaryPrimitives.ReadInt16LittleEndian(Take(2));
    public ushort ReadUInt16() => BinaryPrimitives.ReadUInt16LittleEndian(Take(2));
    public int ReadInt32() => BinaryPrimitives.ReadInt32LittleEndian(Take(4));
    public uint ReadUInt32() => BinaryPrimitives.ReadUInt32LittleEndian(Take(4));
    public ulong ReadUInt64() => BinaryPrimitives.ReadUInt64LittleEndian(Take(8));
    public float ReadSingle() => BinaryPrimitives.ReadSingleLittleEndian(Take(4));
    public double ReadDouble() => BinaryPrimitives.ReadDoubleLittleEndian(Take(8));

    public uint ReadPackedUInt32()
    {
        var first = ReadByte();
        return first < 251 ? ReadShort(first) : (uint)ReadLow(4);
    }

    public ulong ReadPackedUInt64()
    {
        var first = ReadByte();
        return first < 251 ? ReadShort(first) : ReadLow(first - 247);
    }

    public NetworkInstanceId ReadNetworkId() => new(ReadPackedUInt32());
    public NetworkHash128 ReadNetworkHash128() => new(new Guid(Take(16)));

    public string ReadString()
    {
        var length = ReadUInt16();
        if (length > LongestString) throw Fault($"ReadString() too long: {length}");
        return length == 0 ? "" : Encoding.UTF8.GetString(Take(length));
    }

    public byte[] ReadBytes(int count)
    {
        if (count < 0) throw Fault($"NetworkReader ReadBytes {count}");
        return Take(count).ToArray();
    }

    /// <summary>Reads a length-prefixed byte array; empty, not null, for length 0.</summary>
    public byte[] ReadBytesAndSize() => ReadBytes(ReadUInt16());

    public Vector2 ReadVector2() => new(ReadSingle(), ReadSingle());
    public Vector3 ReadVector3() => new(ReadSingle(), ReadSingle(), ReadSingle());
    public Quaternion ReadQuaternion() => new(ReadSingle(), ReadSingle(), ReadSingle(), ReadSingle());
    public Colour ReadColor() => new(ReadSingle(), ReadSingle(), ReadSingle(), ReadSingle());

    /// <summary>Throws for a count of elements that exceeds the unread bytes: a hostile peer must not cause a huge allocation.</summary>
    public int CheckCount(int count)
    {
        if (count < 0 || count > Left) throw Fault($"NetworkReader count out of range: {count} {this}");
        return count;
    }

    public override string ToString() => $"NetBuf sz:{Length} pos:{Position}";

    /// <summary>Reads bytes without copying them.</summary>
    internal ReadOnlySpan<byte> Take(int count)
    {
        if (count > Left) throw Fault($"NetworkReader:ReadBytes out of range: ({count}) {this}");
        position += count;
        return buffer.AsSpan(position - count, count);
    }

    uint ReadShort(byte first) => first switch
    {
        <= 240 => first,
        <= 248 => 240 + 256 * (uint)(first - 241) + ReadByte(),
        249 => 2288 + 256 * (uint)ReadByte() + ReadByte(),
        _ => (uint)ReadLow(3),
    };

    ulong ReadLow(int bytes)
    {
        ulong value = 0;
        for (var i = 0; i < bytes; i++) value |= (ulong)ReadByte() << (8 * i);
        return value;
    }

    IndexOutOfRangeException Fault(string text)
    {
        Overrun = true;
        return new IndexOutOfRangeException(text);
    }
}
