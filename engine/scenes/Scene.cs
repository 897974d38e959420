namespace Toybox;

/// <summary>A loaded scene: a name, and the objects at its top.</summary>
public sealed class Scene
{
    internal readonly List<Transform> RootTransforms = [];

    /// <summary>The assets that were loaded for the scene; it holds them until it is unloaded.</summary>
    internal IReadOnlyList<AssetRequest> Needs { get; init; } = [];

    /// <summary>Owns what the scene's recipe made, and what was made while it was the active one.</summary>
    internal AssetOwner Owner { get; init; } = new();

    internal Scene(string name, string path)
    {
        Name = name;
        Path = path;
    }

    public string Name { get; }
    public string Path { get; }

    /// <summary>Whether the scene is there: built, and not unloaded yet.</summary>
    public bool Loaded { get; internal set; } = true;

    /// <summary>The objects without a parent, in their order.</summary>
    public IReadOnlyList<Transform> Roots => RootTransforms;

    internal void Add(GameObject root)
    {
        root.OwnScene = this;
        RootTransforms.Add(root.Transform);
    }

    internal void Remove(GameObject root)
    {
        RootTransforms.Remove(root.Transform);
        root.OwnScene = null;
    }

    public override string ToString() => Name;
}
