namespace Lumbervane.Common;

/// <summary>Marks the root of a template whose instances a load may make anew.</summary>
public class Serializer_Prefab : Component
{
    /// <summary>The template's path among the built-in assets.</summary>
    [Serializer.Exclude]
    public string? resourcePath { get; set; }

    public virtual bool requiresResourceFolder => true;
}
