namespace Lumbervane.Common;

/// <summary>Reads and writes primitive values by their type codes.</summary>
public static class Extensions
{
    /// <summary>False, and nothing is written, for a code that is not primitive.</summary>
    public static bool TryWrite(this BinaryWriter writer, TypeCode code, primitive pr)
    {
        switch (code)
        {
            case TypeCode.Boolean: writer.Write((pr.u1 & 1) != 0); break;
            case TypeCode.Char: writer.Write(pr.ch); break;
            case TypeCode.SByte or TypeCode.Byte: writer.Write(pr.u1); break;
            case TypeCode.Int16 or TypeCode.UInt16: writer.Write(pr.u2); break;
            case TypeCode.Int32 or TypeCode.UInt32 or TypeCode.Single: writer.Write(pr.u4); break;
            case TypeCode.Int64 or TypeCode.UInt64 or TypeCode.Double or TypeCode.DateTime: writer.Write(pr.u8); break;
            default: return false;
        }
        return true;
    }

    /// <summary>False, and nothing is read, for a code that is not primitive.</summary>
    public static bool TryRead(this BinaryReader reader, TypeCode code, ref primitive pr)
    {
        switch (code)
        {
            case TypeCode.Boolean: pr.bl = reader.ReadBoolean(); break;
            case TypeCode.Char: pr.ch = reader.ReadChar(); break;
            case TypeCode.SByte or TypeCode.Byte: pr.u1 = reader.ReadByte(); break;
            case TypeCode.Int16 or TypeCode.UInt16: pr.u2 = reader.ReadUInt16(); break;
            case TypeCode.Int32 or TypeCode.UInt32 or TypeCode.Single: pr.u4 = reader.ReadUInt32(); break;
            case TypeCode.Int64 or TypeCode.UInt64 or TypeCode.Double or TypeCode.DateTime: pr.u8 = reader.ReadUInt64(); break;
            default: return false;
        }
        return true;
    }

    /// <summary>The first so many numbers of a vector.</summary>
    internal static void WriteVector(this BinaryWriter writer, Vector4 vector, int count)
    {
        for (var i = 0; i < count; i++) writer.Write(vector[i]);
    }

    internal static Vector4 ReadVector(this BinaryReader reader, int count)
    {
        var vector = Vector4.Zero;
        for (var i = 0; i < count; i++) vector[i] = reader.ReadSingle();
        return vector;
    }
}
