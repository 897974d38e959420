namespace KZ.Utils;

/// <summary>Small whole-number maths.</summary>
public static class KZMath
{
    /// <summary>Leads a value round within a range, both ends included: one past the end is the beginning.</summary>
    public static int Loop(int value, int min, int max)
    {
        if (max < min) return min;
        var size = max - min + 1;
        return min + ((value - min) % size + size) % size;
    }
}
