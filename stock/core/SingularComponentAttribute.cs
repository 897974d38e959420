/// <summary>Marks a component that is meant to exist once; nothing enforces it.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SingularComponentAttribute : Attribute;
