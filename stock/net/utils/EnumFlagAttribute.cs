namespace Skein.Addons;

/// <summary>Lets an inspector show a field of an enumeration as flags.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class EnumFlagAttribute(string? name = null) : Attribute
{
    /// <summary>The displayed name; null for the field's own.</summary>
    public string? enumName { get; } = name;
}
