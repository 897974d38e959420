namespace KZ.Utils;

/// <summary>Small helpers for enumerations.</summary>
public static class EnumUtils
{
    /// <summary>Tells an editor to show a field as a set of flags. The game does not look at it.</summary>
    [AttributeUsage(AttributeTargets.Field)]
    public sealed class EnumFlagsAttribute : Attribute;

    /// <summary>Whether a value holds every bit of another one of the same enumeration.</summary>
    public static bool HasFlag(Enum? value, Enum checkValue)
    {
        if (value is null) return false;
        if (checkValue is null) throw new ArgumentException("Value is null");
        if (value.GetType() != checkValue.GetType()) throw new ArgumentException("Enum type mismatch");
        return value.HasFlag(checkValue);
    }

    /// <summary>The enumerator of that name, in any case.</summary>
    public static T ParseEnum<T>(string value) where T : struct, Enum => Enum.Parse<T>(value, ignoreCase: true);
}
