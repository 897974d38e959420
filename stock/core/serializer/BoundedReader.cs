using System.Runtime.CompilerServices;
using System.Text;

namespace Lumbervane.Common;

/// <summary>Reads a stream that may lie: no count in it reserves memory that its bytes don't fill.</summary>
sealed class BoundedReader(Stream input) : BinaryReader(input, Encoding.UTF8, leaveOpen: true)
{
    const int Chunk = 1 << 16, SmallObject = 4096;

    /// <summary>Bytes that a load may still reserve without filling them from the stream.</summary>
    long spareRoom = 64 << 20;

    /// <summary>Bytes of blocks that have arrived, less what constructors have reserved for them.</summary>
    long arrived;

    /// <summary>How many things follow, each of at least one byte.</summary>
    public int ReadCount() => (int)Bounded(ReadInt32());

    /// <summary>The full length of a collection of which so many elements follow. The rest of an array counts against the spare room.</summary>
    /// <param name="element">Null for a list, which reserves nothing.</param>
    public int ReadArrayLength(int saved, Type? element)
    {
        var length = ReadInt32();
        if (length < saved) throw new InvalidDataException($"{saved} elements don't fit into a length of {length}.");
        if (element is not null) Spend((long)(length - saved) * RuntimeHelpers.SizeOf(element.TypeHandle));
        return length;
    }

    /// <summary>Books what a constructor has allocated: a short record can name a type that makes large buffers.</summary>
    public void Constructed(long bytes)
    {
        arrived -= Math.Max(bytes - SmallObject, 0);
        if (arrived >= 0) return;
        Spend(-arrived);
        arrived = 0;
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
        arrived += count;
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

    void Spend(long bytes)
    {
        if ((spareRoom -= bytes) < 0) throw new InvalidDataException("The stream asks for too much room that nothing fills.");
    }

    long Bounded(long count) => count >= 0 && count <= (BaseStream.CanSeek ? BaseStream.Length - BaseStream.Position : Array.MaxLength)
        ? count
        : throw new InvalidDataException($"The count {count} does not fit the bytes that are left.");
}
