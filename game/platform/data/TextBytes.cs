using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace LV.CorePlatform.Utils.Data;

/// <summary>Converts texts to raw UTF-16 units, little-endian, and back. Unlike an encoding, that keeps invalid text unchanged.</summary>
public static class TextBytes
{
    public static byte[] Of(string text)
    {
        var bytes = new byte[text.Length * 2];
        Write(text, bytes);
        return bytes;
    }

    public static void Write(string text, Span<byte> into)
    {
        var units = MemoryMarshal.Cast<byte, char>(into);
        text.CopyTo(units);
        if (!BitConverter.IsLittleEndian) Flip(units);
    }

    /// <summary>Reads a text. An odd last byte is ignored.</summary>
    public static string Read(ReadOnlySpan<byte> bytes, bool bigEndian = false) =>
        string.Create(bytes.Length / 2, new State(bytes, bigEndian), static (units, state) =>
        {
            MemoryMarshal.Cast<byte, char>(state.Bytes)[..units.Length].CopyTo(units);
            if (state.BigEndian == BitConverter.IsLittleEndian) Flip(units);
        });

    static void Flip(Span<char> units)
    {
        var numbers = MemoryMarshal.Cast<char, ushort>(units);
        BinaryPrimitives.ReverseEndianness(numbers, numbers);
    }

    readonly ref struct State(ReadOnlySpan<byte> bytes, bool bigEndian)
    {
        public readonly ReadOnlySpan<byte> Bytes = bytes;
        public readonly bool BigEndian = bigEndian;
    }
}
