/// <summary>The base of data that knows its own path among the built-in assets.</summary>
public abstract class ScriptableResource : Asset
{
    public string resourcePath { get; init; } = "";

    /// <summary>Whether it must be registered as a built-in asset.</summary>
    public virtual bool requiresResourceFolder => true;
}
