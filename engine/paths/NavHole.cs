namespace Toybox;

/// <summary>A box that is cut out of the navigation mesh while it is enabled. To move it, disable it and enable it again.</summary>
/// <remarks>
/// The hole stays at its place in each mesh that it touched at first, and moves with it. Instances of the same data share holes.
/// </remarks>
public sealed class NavHole : Component
{
    // For each mesh that it cuts, the matrix from the mesh's space into one in which the hole is the cube of side 1.
    readonly Dictionary<NavMeshData, Matrix4x4> cuts = new(ReferenceEqualityComparer.Instance);

    public Vector3 Size { get; set; } = Vector3.One;

    /// <summary>A serial number that is new each time a hole is opened or closed.</summary>
    internal int Serial { get; set; }

    internal void CutInto(NavInstance instance)
    {
        if (!Matrix4x4.Invert(instance.ToWorldMatrix(), out var toMesh)) return;
        var box = Matrix4x4.CreateScale(Size) * Transform.WorldMatrix * toMesh;
        var reach = NavSource.Enclose(NavSource.UnitCube, box);
        var mesh = instance.Data.Bounds;
        var touches = Vector3.LessThanOrEqualAll(reach.Min, mesh.Max) && Vector3.LessThanOrEqualAll(mesh.Min, reach.Max);
        if (touches && Matrix4x4.Invert(box, out var cut)) cuts.TryAdd(instance.Data, cut);
    }

    internal bool Cuts(NavMeshData data, out Matrix4x4 cut) => cuts.TryGetValue(data, out cut);

    protected override void OnEnabled() => NavMesh.Switch(this, open: true);

    protected override void OnDisabled()
    {
        cuts.Clear();
        NavMesh.Switch(this, open: false);
    }
}
