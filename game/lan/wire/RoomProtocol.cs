/*
 * Turns room messages into byte arrays and back, and holds no state. Most writers hand a callback
 * to Frame, which adds the length and the type; a room message is instead joined from RoomHead and
 * Members, so that its shared part is built once. The readers get the payload without that header
 * and consume it through Take, which moves a span passed by reference forward. The order of reads
 * must therefore match the order of writes exactly, and even an entry that is dropped has to be
 * read to its end.
 */
using System.Buffers.Binary;
using System.Text;
using KZ.Gamemodes;
using KZ.Networking.Utils;
using static KZ.Online.KZSalaRed;

namespace KZ.Online;

/// <summary>Writes and reads the messages of rooms. A frame is a little-endian length, a type and the payload.</summary>
/// <remarks>
/// Readers throw <see cref="InvalidDataException"/> for a message that must be dropped, and cut one that is only too large.
/// </remarks>
public static class RoomProtocol
{
    /// <summary>
    /// Shared among 30 groups, these 1,048,576 bytes leave about 34,900 for each, so check this sum
    /// before raising the group count, the costume length or MaxBrutas.
    /// </summary>
    public const int LongestFrame = 1 << 20;

    /// <summary>Limits with which the fullest room still fits into one frame.</summary>
    public const int LongestCostume = 4096, Groups = 30;

    /// <summary>The host's set-up; -1 and "" mean none.</summary>
    public readonly record struct Options(int Mode, string Map, int Wins)
    {
        public static Options None => new(-1, "", -1);
    }

    /// <summary>Compares two versions. NaN equals nothing.</summary>
    public static bool SameVersion(double one, double other) => Math.Abs(one - other) <= 1e-9;

    public static byte[] Hello(double version, string name) => Frame(MsgHola, writer =>
    {
        writer.Write(version);
        writer.Write(name);
    });

    public static byte[] Bruisers(IReadOnlyList<Bruta> bruisers) => Frame(MsgBrutas, writer => Write(writer, bruisers));

    /// <summary>The second part of a room message, which is the same for all recipients.</summary>
    public static byte[] Members(IReadOnlyList<Miembro> members) => Bytes(writer =>
    {
        writer.Write((byte)members.Count);
        foreach (var member in members)
        {
            writer.Write(member.grupo);
            writer.Write(member.nombre);
            Write(writer, member.brutas);
        }
    });

    /// <summary>The first part of a room message, before <see cref="Members"/>.</summary>
    public static byte[] RoomHead(int recipient, byte[] members) => Bytes(writer =>
    {
        // The length counts the type byte, the recipient and the members, but not itself: 100
        // bytes of members give 105.
        writer.Write(1 + sizeof(int) + members.Length);
        writer.Write(MsgSala);
        writer.Write(recipient);
    });

    public static byte[] Start(int port, int total) => Frame(MsgEmpezar, writer =>
    {
        writer.Write(port);
        writer.Write(total);
    });

    /// <summary>
    /// The text has no length prefix, unlike names, because it fills the rest of the frame.
    /// </summary>
    public static byte[] Expel(string reason) => Frame(MsgExpulsar, writer => writer.Write(Encoding.UTF8.GetBytes(reason)));

    public static byte[] SetUp(Options options) => Frame(MsgOpciones, writer =>
    {
        writer.Write(options.Mode);
        writer.Write(options.Map);
        writer.Write(options.Wins);
    });

    public static byte[] Frame(byte type, Action<BinaryWriter> payload)
    {
        var frame = Bytes(writer =>
        {
            // Holds the place of the length, which is known only once the payload is written.
            // Start, with two integers, makes 13 bytes, and the length becomes 9.
            writer.Write(0);
            writer.Write(type);
            payload(writer);
        });
        BinaryPrimitives.WriteInt32LittleEndian(frame, frame.Length - sizeof(int));
        return frame;
    }

    public static (double Version, string Name) ReadHello(ReadOnlySpan<byte> payload) =>
        (BinaryPrimitives.ReadDoubleLittleEndian(Take(ref payload, sizeof(double))), Name(ref payload));

    public static List<Bruta> ReadBruisers(ReadOnlySpan<byte> payload) => Bruisers(ref payload);

    public static (int Recipient, List<Miembro> Members) ReadRoom(ReadOnlySpan<byte> payload)
    {
        var recipient = Int(ref payload);
        var members = new List<Miembro>();
        for (int left = Take(ref payload, 1)[0]; left > 0; left--)
        {
            // The initialisers run in the order written, which is the order on the wire. The whole
            // member is read before its group is checked, so that the next one starts at the right
            // byte.
            var member = new Miembro { grupo = Int(ref payload), nombre = Name(ref payload), brutas = Bruisers(ref payload) };
            if (member.grupo is >= 0 and < Groups) members.Add(member);
        }
        return (recipient, members);
    }

    public static (int Port, int Total) ReadStart(ReadOnlySpan<byte> payload)
    {
        var (port, total) = (Int(ref payload), Int(ref payload));
        return LanReach.IsPort(port) ? (port, total) : throw new InvalidDataException($"puerto {port}");
    }

    public static Options ReadSetUp(ReadOnlySpan<byte> payload)
    {
        var options = new Options(Int(ref payload), Name(ref payload), Int(ref payload));
        // A mode of -1 passes as none; any other number must be a defined mode.
        return options.Mode == -1 || Enum.IsDefined((GameModeEnum)options.Mode) ? options : throw new InvalidDataException($"modo {options.Mode}");
    }

    static byte[] Bytes(Action<BinaryWriter> write)
    {
        var stream = new MemoryStream();
        // Disposing the writer flushes it and closes the stream; ToArray still works on a closed
        // MemoryStream.
        using (var writer = new BinaryWriter(stream, Encoding.UTF8)) write(writer);
        return stream.ToArray();
    }

    static void Write(BinaryWriter writer, IReadOnlyList<Bruta> bruisers)
    {
        // The count travels as one byte, so a list must stay below 256 entries.
        writer.Write((byte)bruisers.Count);
        foreach (var bruiser in bruisers)
        {
            writer.Write(bruiser.estado);
            writer.Write(bruiser.color);
            writer.Write(bruiser.equipo);
            // A null costume is written as length 0, and length 0 is read back as null, so null
            // and empty are the same to the recipient.
            writer.Write(bruiser.traje?.Length ?? 0);
            writer.Write(bruiser.traje ?? []);
        }
    }

    static List<Bruta> Bruisers(ref ReadOnlySpan<byte> rest)
    {
        var bruisers = new List<Bruta>();
        for (int left = Take(ref rest, 1)[0]; left > 0; left--)
        {
            var state = Take(ref rest, 1)[0];
            var colour = Int(ref rest);
            var team = Int(ref rest);
            var length = Int(ref rest);
            // A negative length counts as 0, since a slice cannot take it. A costume over the
            // limit is still consumed here, and becomes null below.
            var costume = Take(ref rest, Math.Max(length, 0));
            // Surplus entries are read and discarded rather than ending the loop, or the next
            // member would begin in the middle of this one.
            if (bruisers.Count == MaxBrutas) continue;
            bruisers.Add(new Bruta(state, colour, team, length is > 0 and <= LongestCostume ? costume.ToArray() : null));
        }
        return bruisers;
    }

    static string Name(ref ReadOnlySpan<byte> rest)
    {
        var length = 0;
        // Reads the length as BinaryWriter writes it, seven bits a byte with the lowest first; a
        // high bit means more follow. The bytes AC 02 give 44 + 2 * 128 = 300. Four bytes at most
        // keep the result within 28 bits, so it is never negative.
        for (var shift = 0; ; shift += 7)
        {
            if (shift > 21) throw new InvalidDataException("longitud de texto no valida");
            var group = Take(ref rest, 1)[0];
            length |= (group & 0x7F) << shift;
            if (group < 0x80) break;
        }
        var text = Take(ref rest, length);
        // A UTF-8 character takes at most four bytes, so this cut limits the decoding without
        // shortening a name of the permitted length.
        return ForeignText.Clean(Encoding.UTF8.GetString(text[..Math.Min(length, 4 * ForeignText.LongestName)]));
    }

    static int Int(ref ReadOnlySpan<byte> rest) => BinaryPrimitives.ReadInt32LittleEndian(Take(ref rest, sizeof(int)));

    static ReadOnlySpan<byte> Take(scoped ref ReadOnlySpan<byte> rest, int count)
    {
        // Throws before anything is consumed. The count must not be negative, which callers
        // ensure, and the result is a view of the payload, not a copy.
        if (count > rest.Length) throw new InvalidDataException("mensaje incompleto");
        var taken = rest[..count];
        rest = rest[count..];
        return taken;
    }
}
