namespace Wire;

/// <summary>Serialises arrays of numbers.</summary>
public static class GeneratedNetworkCode
{
    /// <summary>Writes the count and each number packed; null as an empty array.</summary>
    public static void _WriteArrayUInt64_None(NetworkWriter writer, ulong[]? value)
    {
        writer.Write((ushort)(value?.Length ?? 0));
        foreach (var number in value ?? []) writer.WritePackedUInt64(number);
    }

    public static ulong[] _ReadArrayUInt64_None(NetworkReader reader)
    {
        var value = new ulong[reader.CheckCount(reader.ReadUInt16())];
        for (var i = 0; i < value.Length; i++) value[i] = reader.ReadPackedUInt64();
        return value;
    }
}
