namespace Lumbervane.Common;

/// <summary>A marker for tools. It removes itself when the game loads it.</summary>
public sealed class Serializer_ModelPrefabList : ScriptableResource
{
    protected override void OnLoaded() => Destroy();
}
