namespace Skein.Addons;

/// <summary>Marks an enumeration field that an inspector shows as flags.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class EnumFlagAttribute(string? name = null) : Attribute
{
    /// <summary>The name to display; null for the field's own.</summary>
    public string? enumName { get; } = name;
}
