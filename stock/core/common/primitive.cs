/*
 * Overlays the primitive types on the same eight bytes, so that a stored value can be kept and
 * copied without a box. Nothing in the bytes tells which type went in: Set and TrySet return a
 * TypeCode, and the caller must hand that same code to Get or ToString. For a string, say, Set
 * throws and TrySet stores nothing.
 */
using System.Runtime.InteropServices;

namespace Lumbervane.Common;

/// <summary>Eight bytes that hold any one primitive value. Its user keeps the type code.</summary>
[StructLayout(LayoutKind.Explicit, Size = 8)]
#pragma warning disable CS8981 // The name is older than the rule against lower-case types.
public struct primitive
#pragma warning restore CS8981
{
    /// <summary>
    /// Each view reads what another has written. On a little-endian machine s4 = 258 makes u1_0 2
    /// and u1_1 1, and s4_1 is the upper half of s8.
    /// </summary>
    [FieldOffset(0)] public bool bl, b_0;
    [FieldOffset(0)] public char ch;
    [FieldOffset(0)] public byte u1, u1_0;
    [FieldOffset(0)] public ushort u2;
    [FieldOffset(0)] public uint u4;
    [FieldOffset(0)] public ulong u8;
    [FieldOffset(0)] public sbyte s1;
    [FieldOffset(0)] public short s2;
    [FieldOffset(0)] public int s4, s4_0;
    [FieldOffset(0)] public long s8;
    [FieldOffset(0)] public float f4;
    [FieldOffset(0)] public double f8;
    [FieldOffset(4)] public int s4_1;
    [FieldOffset(1)] public bool b_1;
    [FieldOffset(2)] public bool b_2;
    [FieldOffset(3)] public bool b_3;
    [FieldOffset(4)] public bool b_4;
    [FieldOffset(5)] public bool b_5;
    [FieldOffset(6)] public bool b_6;
    [FieldOffset(7)] public bool b_7;
    [FieldOffset(1)] public byte u1_1;
    [FieldOffset(2)] public byte u1_2;
    [FieldOffset(3)] public byte u1_3;
    [FieldOffset(4)] public byte u1_4;
    [FieldOffset(5)] public byte u1_5;
    [FieldOffset(6)] public byte u1_6;
    [FieldOffset(7)] public byte u1_7;

    /// <summary>Whether values of a type code fit.</summary>
    public static bool Holds(TypeCode code) => code is >= TypeCode.Boolean and <= TypeCode.Double or TypeCode.DateTime;

    /// <summary>Stores a value. The bytes beyond its width stay as they are.</summary>
    public void Set(object? obj, TypeCode code)
    {
        // Unboxing needs the exact type: a boxed int with the code Int64 throws
        // InvalidCastException. An enum unboxes as its underlying number, so Get gives back a
        // plain number.
        switch (code)
        {
            case TypeCode.Empty: break;
            case TypeCode.Boolean: bl = (bool)obj!; break;
            case TypeCode.Char: ch = (char)obj!; break;
            case TypeCode.SByte: s1 = (sbyte)obj!; break;
            case TypeCode.Byte: u1 = (byte)obj!; break;
            case TypeCode.Int16: s2 = (short)obj!; break;
            case TypeCode.UInt16: u2 = (ushort)obj!; break;
            case TypeCode.Int32: s4 = (int)obj!; break;
            case TypeCode.UInt32: u4 = (uint)obj!; break;
            case TypeCode.Int64: s8 = (long)obj!; break;
            case TypeCode.UInt64: u8 = (ulong)obj!; break;
            case TypeCode.Single: f4 = (float)obj!; break;
            case TypeCode.Double: f8 = (double)obj!; break;
            // ToBinary keeps the Kind beside the ticks, so a UTC time comes back as UTC.
            case TypeCode.DateTime: s8 = ((DateTime)obj!).ToBinary(); break;
            default: throw NotPrimitive(code);
        }
    }

    public TypeCode Set(object? obj)
    {
        var code = Type.GetTypeCode(obj?.GetType());
        Set(obj, code);
        return code;
    }

    /// <summary>Stores a value if it fits, and gives its code either way.</summary>
    public TypeCode TrySet(object? obj)
    {
        var code = Type.GetTypeCode(obj?.GetType());
        // Null has the code Empty, for which Holds is false, so the old bytes stay. A decimal is
        // refused too: it takes sixteen bytes.
        if (Holds(code)) Set(obj, code);
        return code;
    }

    /// <summary>
    /// The code must be the one that was stored: f4 = 1 read as Int32 gives 1065353216. A Boolean
    /// is read through u1, so that a byte such as 2 gives an ordinary true.
    /// </summary>
    public readonly object? Get(TypeCode code) => code switch
    {
        TypeCode.Empty => null,
        TypeCode.Boolean => u1 != 0,
        TypeCode.Char => ch,
        TypeCode.SByte => s1,
        TypeCode.Byte => u1,
        TypeCode.Int16 => s2,
        TypeCode.UInt16 => u2,
        TypeCode.Int32 => s4,
        TypeCode.UInt32 => u4,
        TypeCode.Int64 => s8,
        TypeCode.UInt64 => u8,
        TypeCode.Single => f4,
        TypeCode.Double => f8,
        TypeCode.DateTime => DateTime.FromBinary(s8),
        _ => throw NotPrimitive(code),
    };

    /// <summary>
    /// The null provider means the current culture. A Boolean is no IFormattable, so its format is
    /// ignored.
    /// </summary>
    public readonly string ToString(TypeCode code, string? format = null) => Get(code) switch
    {
        null => "null",
        IFormattable value => value.ToString(format, null),
        var value => value.ToString()!,
    };

    static InvalidOperationException NotPrimitive(TypeCode code) => new($"{code} is not a primitive type.");
}
