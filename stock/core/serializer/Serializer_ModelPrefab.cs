namespace Lumbervane.Common;

/// <summary>A marker for tools. It removes itself in the game.</summary>
public sealed class Serializer_ModelPrefab : Component
{
    public string path = "";

    protected override void OnCreated() => Destroy();
}
