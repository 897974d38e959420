using System.Runtime.CompilerServices;
using System.Text;

namespace Lumbervane.Common;

/// <summary>Reads a stream that may lie: no count in it reserves memory that its bytes don't fill.</summary>
sealed class BoundedReader(Stream input) : BinaryReader(input, Encoding.UTF8, leaveOpen: true)
{
    const int Chunk = 1 << 16;

    /// <summary>Bytes that arrays may still have beyond their saved elements.</summary>
    long spareRoom = 64 << 20;

    /// <summary>How many things follow, each of at least one byte.</summary>
    public int ReadCount() => (int)Bounded(ReadInt32());

    /// <summary>The full length of a collection of which so many elements follow. The rest of an array counts against the spare room.</summary>
    /// <param name="element">Null for a list, which reserves nothing.</param>
    public int ReadArrayLength(int saved, Type? element)
    {
        var length = ReadInt32();
        if (length < saved) throw new InvalidDataException($"{saved} elements don't fit into a length of {length}.");
        if (element is not null && (spareRoom -= (long)(length - saved) * RuntimeHelpers.SizeOf(element.TypeHandle)) < 0)
            throw new InvalidDataException("The arrays ask for too much room that nothing fills.");
        return length;
    }

    /// <summary>So many bytes. The buffer grows as they arrive.</summary>
    public Span<byte> ReadBlock(long count)
    {
        var bytes = new byte[Math.Min(Bounded(count), Chunk)];
        for (var filled = 0; filled < count; filled = bytes.Length)
        {
            if (filled > 0) Array.Resize(ref bytes, (int)Math.Min(count, filled * 2L));
            BaseStream.ReadExactly(bytes.AsSpan(filled));
        }
        return bytes;
    }

    public override string ReadString()
    {
        try
        {
            return Encoding.UTF8.GetString(ReadBlock(Read7BitEncodedInt()));
        }
        catch (FormatException error)
        {
            throw new InvalidDataException("A text has no length.", error);
        }
    }

    long Bounded(long count) => count >= 0 && count <= (BaseStream.CanSeek ? BaseStream.Length - BaseStream.Position : Array.MaxLength)
        ? count
        : throw new InvalidDataException($"The count {count} does not fit the bytes that are left.");
}
