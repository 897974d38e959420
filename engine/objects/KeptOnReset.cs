namespace Toybox;

/// <summary>Marks a static field that keeps its value when the engine resets, with the reason.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class KeptOnResetAttribute(string why) : Attribute
{
    public string Why { get; } = why;
}
