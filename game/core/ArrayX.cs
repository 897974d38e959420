using System.Diagnostics.CodeAnalysis;

namespace Lumbervane.Common;

/// <summary>
/// Operations on arrays of any element type. Elements are compared by reference, so boxed numbers and structs never equal each other.
/// </summary>
public static class ArrayX
{
    public static bool IsNullOrEmpty([NotNullWhen(false)] Array? array) => array is null || array.Length == 0;

    public static bool Contains(Array array, object? value)
    {
        for (var i = array.Length - 1; i >= 0; i--)
            if (ReferenceEquals(array.GetValue(i), value)) return true;
        return false;
    }

    public static bool HasDuplicates(Array array)
    {
        var seen = new HashSet<object?>(ReferenceEqualityComparer.Instance);
        foreach (var element in array)
            if (!seen.Add(element)) return true;
        return false;
    }

    /// <summary>Shuffles in place so that no element stays where it was.</summary>
    public static void Shuffle(Array array)
    {
        for (var i = array.Length - 1; i > 0; i--)
        {
            var j = Dice.Shared.Range(0, i);
            var kept = array.GetValue(i);
            array.SetValue(array.GetValue(j), i);
            array.SetValue(kept, j);
        }
    }
}
