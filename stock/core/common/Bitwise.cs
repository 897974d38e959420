/*
 * Puts two numbers into the bits of one and takes them out again, and rotates bits within 8, 16 or
 * 32. All of it is pure arithmetic, but a packed vector must be unpacked with the scale it was
 * packed with.
 */
namespace Lumbervane.Common;

/// <summary>Packing of numbers into bits.</summary>
public static class Bitwise
{
    public static long IntsToLong(int msbs, int lsbs) => ((long)msbs << 32) + lsbs;

    public static void LongToInts(long theLong, out int msbs, out int lsbs)
    {
        msbs = (int)(theLong / (1L << 32));
        lsbs = (int)theLong;
    }

    // The right shifts fill with the sign: a negative value brings ones with it.
    public static int BitRotate_u32(int value, int shift) => value << shift | value >> 32 - shift;
    public static int BitRotate_u16(int value, int shift) => value << shift & 0xFFFF | value >> 16 - shift;
    public static int BitRotate_u8(int value, int shift) => value << shift & 0xFF | value >> 8 - shift;

    /// <summary>
    /// X takes the upper 16 bits and Y the lower. The mask keeps the sign bits of a negative Y out
    /// of X.
    /// </summary>
    public static float PackVector2ToFloat(Vector2 input, float scale) =>
        BitConverter.Int32BitsToSingle((int)(input.X * scale) << 16 | (int)(input.Y * scale) & 0xFFFF);

    public static Vector2 UnPackFloatToVector2(float input, float scale)
    {
        var bits = BitConverter.SingleToInt32Bits(input);
        return new Vector2(bits >> 16, (short)bits) * (1 / scale);
    }

    /// <summary>
    /// Both parts must lie between 0 and 1; (1, 0.5) gives 255 | 127 &lt;&lt; 8, which is 32767.
    /// </summary>
    public static int PackVector2ToInt32(Vector2 v) => (int)(v.X * 255) | (int)(v.Y * 255) << 8;
    public static Vector2 UnpackInt32ToVector2(int v) => new((v & 0xFF) / 255f, (v >> 8 & 0xFF) / 255f);
}
