namespace LV.CorePlatform.Utils.Data;

/// <summary>Changes the order of bytes.</summary>
public static class Data
{
    /// <summary>Reverses each of so many elements. Does nothing when they don't all lie in the array.</summary>
    public static void EndianFlip(byte[] data, int elementSize, int start, int count)
    {
        if (elementSize <= 0 || start < 0 || start + (long)elementSize * count > data.Length) return;
        for (var i = 0; i < count; i++) Array.Reverse(data, start + i * elementSize, elementSize);
    }
}
