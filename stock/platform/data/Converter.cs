/*
 * Reinterprets or truncates numbers without overflow checks: uint 0xFFFFFFFF becomes int -1, and
 * Char and Short keep just the low 16 bits.
 */
namespace LV.CorePlatform.Utils.Data;

/// <summary>The same bits as another type.</summary>
public static class Converter
{
    public static int Int(uint bits) => unchecked((int)bits);
    public static float Single(uint bits) => BitConverter.UInt32BitsToSingle(bits);
    public static char Char(int bits) => unchecked((char)bits);
    public static short Short(uint bits) => unchecked((short)bits);
}
