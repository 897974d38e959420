namespace KZ.Utils;

/// <summary>Maths with integers.</summary>
public static class KZMath
{
    /// <summary>Wraps a value into a range that includes both ends: one past the last value is the first.</summary>
    public static int Loop(int value, int min, int max)
    {
        if (max < min) return min;
        var size = max - min + 1;
        return min + ((value - min) % size + size) % size;
    }
}
