/// <summary>The list of quality presets, the lowest first.</summary>
public sealed class GraphicsTracker : Asset
{
    public const string Key = "GraphicsTracker";

    public List<GraphicsQualityProfile?> Settings = [];
}
