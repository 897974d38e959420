namespace LV.CorePlatform.Utils.Data;

/// <summary>Converts between byte orders (endianness).</summary>
public static class Data
{
    /// <summary>Reverses the bytes of each element. Does nothing when the elements reach beyond the array.</summary>
    public static void EndianFlip(byte[] data, int elementSize, int start, int count)
    {
        if (elementSize <= 0 || start < 0 || start + (long)elementSize * count > data.Length) return;
        for (var i = 0; i < count; i++) Array.Reverse(data, start + i * elementSize, elementSize);
    }
}
