/*
 * Reads unsigned numbers in the machine's own byte order, reversed when flip is set, and moves the
 * caller's position past what was read.
 */
using System.Buffers.Binary;

namespace LV.CorePlatform.Utils.Data;

/// <summary>Numbers from an array. One that is not whole is 0, and the position stays.</summary>
public static class DataRead
{
    public static ushort ReadUInt16(byte[] data, ref int position, bool flip)
    {
        var number = Take(data, ref position, sizeof(ushort)) is [_, ..] bytes ? BitConverter.ToUInt16(bytes) : default;
        return flip ? BinaryPrimitives.ReverseEndianness(number) : number;
    }

    public static uint ReadUInt32(byte[] data, ref int position, bool flip)
    {
        var number = Take(data, ref position, sizeof(uint)) is [_, ..] bytes ? BitConverter.ToUInt32(bytes) : default;
        return flip ? BinaryPrimitives.ReverseEndianness(number) : number;
    }

    /// <summary>
    /// Comparing with Length - width avoids overflow in position + width. With 5 bytes, position 4
    /// and width 4, 4 &gt; 1 yields an empty span before position is advanced.
    /// </summary>
    static ReadOnlySpan<byte> Take(byte[] data, scoped ref int position, int width) =>
        position < 0 || position > data.Length - width ? [] : data.AsSpan((position += width) - width, width);
}
