/// <summary>Settings for removing the invisible parts of a mesh: colliders mark what to keep and what to remove.</summary>
public sealed class UnseenMeshSettings : Component
{
    public bool ReduceMesh = true;
    public Renderer? RendererWithMesh;
    public Transform? Offset;
    public Collider[] KeepInColliders = [], KeepOutColliders = [];

    Mesh? _mesh;

    /// <summary>Whether there is a mesh or a collider to work with.</summary>
    public bool Validate() => _mesh != null || KeepInColliders.Length > 0 || KeepOutColliders.Length > 0;

    /// <summary>Destroys the colliders and this component.</summary>
    public void Remove()
    {
        foreach (var collider in KeepInColliders.Concat(KeepOutColliders)) collider.Destroy();
        Destroy();
    }

    protected override void OnStarted()
    {
        if (!ReduceMesh) return;
        if (RendererWithMesh != null)
            _mesh = RendererWithMesh.Get<SkinnedRenderer>().Live() is { } skin ? skin.Mesh : RendererWithMesh.Get<MeshRenderer>().Live()?.Mesh;
        ReduceMesh = _mesh != null;
    }
}
