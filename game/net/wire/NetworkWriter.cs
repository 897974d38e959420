using System.Buffers.Binary;
using System.Text;

namespace Wire;

/// <summary>Serialises the messages between host and clients. Numbers are little-endian.</summary>
public sealed class NetworkWriter
{
    const int LargestArray = 65_535, LongestString = 32_767, WarnAbove = 128 * 1024 * 1024;

    byte[] buffer = new byte[64];

    /// <summary>The number of bytes written so far.</summary>
    public int Position { get; private set; }

    /// <summary>The bytes written so far; valid until the next write.</summary>
    public ReadOnlySpan<byte> Written => buffer.AsSpan(0, Position);

    /// <summary>A copy of the bytes written so far.</summary>
    public byte[] ToArray() => Written.ToArray();

    /// <summary>Starts over; the buffer is reused.</summary>
    public void SeekZero() => Position = 0;

    /// <summary>Starts over with the header of a message; <see cref="FinishMessage"/> fills in its length.</summary>
    public void StartMessage(short type)
    {
        SeekZero();
        Write((ushort)0);
        Write(type);
    }

    public void FinishMessage() => BinaryPrimitives.WriteUInt16LittleEndian(buffer, (ushort)(Position - NetworkMessage.HeaderSize));

    public void Write(byte value) => Take(1)[0] = value;
    public void Write(bool value) => Take(1)[0] = value ? (byte)1 : (byte)0;
    public void Write(short value) => BinaryPrimitives.WriteInt16LittleEndian(Take(2), value);
    public void Write(ushort value) => BinaryPrimitives.WriteUInt16LittleEndian(Take(2), value);
    public void Write(int value) => BinaryPrimitives.WriteInt32LittleEndian(Take(4), value);
    public void Write(uint value) => BinaryPrimitives.WriteUInt32LittleEndian(Take(4), value);
    public void Write(ulong value) => BinaryPrimitives.WriteUInt64LittleEndian(Take(8), value);
    public void Write(float value) => BinaryPrimitives.WriteSingleLittleEndian(Take(4), value);
    public void Write(double value) => BinaryPrimitives.WriteDoubleLittleEndian(Take(8), value);

    /// <summary>Writes a number in 1 to 5 bytes, fewer for smaller ones. A negative number cast to unsigned takes 5.</summary>
    public void WritePackedUInt32(uint value)
    {
        switch (value)
        {
            case <= 240:
                Write((byte)value);
                break;
            case <= 2287:
                Write((byte)(((value - 240) >> 8) + 241));
                Write((byte)(value - 240));
                break;
            case <= 67823:
                Write((byte)249);
                Write((byte)((value - 2288) >> 8));
                Write((byte)(value - 2288));
                break;
            case <= 0xFFFFFF:
                WriteLow(250, value, 3);
                break;
            default:
                WriteLow(251, value, 4);
                break;
        }
    }

    /// <summary>Writes a number in 1 to 9 bytes; up to 32 bits the same as <see cref="WritePackedUInt32"/>.</summary>
    public void WritePackedUInt64(ulong value)
    {
        if (value <= uint.MaxValue)
        {
            WritePackedUInt32((uint)value);
            return;
        }
        var bytes = (64 - BitOperations.LeadingZeroCount(value) + 7) / 8;
        WriteLow((byte)(247 + bytes), value, bytes);
    }

    public void Write(NetworkInstanceId value) => WritePackedUInt32(value.Value);
    public void Write(NetworkHash128 value) => value.Value.TryWriteBytes(Take(16));

    /// <summary>Writes a length-prefixed string; null as an empty one. 32,768 bytes and more throw, and nothing is written.</summary>
    public void Write(string? value)
    {
        if (value is null)
        {
            Write((ushort)0);
            return;
        }
        var length = Encoding.UTF8.GetByteCount(value);
        if (length > LongestString) throw new IndexOutOfRangeException($"Serialize(string) too long: {value.Length}");
        Write((ushort)length);
        Encoding.UTF8.GetBytes(value, Take(length));
    }

    /// <summary>Writes the first bytes of an array without their count.</summary>
    public void Write(byte[] value, int count)
    {
        if (Fits("Write", count)) value.AsSpan(0, count).CopyTo(Take(count));
    }

    /// <summary>Writes the first bytes of an array, length-prefixed.</summary>
    public void WriteBytesAndSize(byte[]? value, int count)
    {
        if (!Fits("WriteBytesAndSize", count)) return;
        WriteBytesAndSize(value is null ? default : value.AsSpan(0, count));
    }

    /// <summary>Writes a whole array, length-prefixed.</summary>
    public void WriteBytesFull(byte[]? value)
    {
        if (Fits("WriteBytes", value?.Length ?? 0)) WriteBytesAndSize(value);
    }

    public void Write(Vector2 value)
    {
        Write(value.X);
        Write(value.Y);
    }

    public void Write(Vector3 value)
    {
        Write(value.X);
        Write(value.Y);
        Write(value.Z);
    }

    public void Write(Quaternion value)
    {
        Write(value.X);
        Write(value.Y);
        Write(value.Z);
        Write(value.W);
    }

    public void Write(Colour value)
    {
        Write(value.R);
        Write(value.G);
        Write(value.B);
        Write(value.A);
    }

    /// <summary>Writes a message's payload without a header.</summary>
    public void Write(MessageBase value) => value.Serialize(this);

    internal void WriteBytesAndSize(ReadOnlySpan<byte> value)
    {
        Write((ushort)value.Length);
        value.CopyTo(Take(value.Length));
    }

    void WriteLow(byte first, ulong value, int bytes)
    {
        Write(first);
        for (var i = 0; i < bytes; i++) Write((byte)(value >> (8 * i)));
    }

    static bool Fits(string operation, int count)
    {
        if (count <= LargestArray) return true;
        WireLog.Error($"NetworkWriter {operation}: buffer is too large ({count}) bytes. The maximum buffer size is 64K bytes.");
        return false;
    }

    Span<byte> Take(int count)
    {
        var at = Position;
        if (at + count >= buffer.Length)
        {
            var size = buffer.Length;
            while (at + count >= size) size = (int)Math.Ceiling(size * 1.5);
            if (size > WarnAbove) WireLog.Warn($"NetworkBuffer size is {size} bytes!");
            Array.Resize(ref buffer, size);
        }
        Position = at + count;
        return buffer.AsSpan(at, count);
    }
}
