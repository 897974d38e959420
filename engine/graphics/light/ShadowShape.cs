using System.Runtime.CompilerServices;

namespace Toybox;

/// <summary>The fewer triangles of a mesh that are enough to cast its shadow.</summary>
static class ShadowShape
{
    /// <summary>How far the surface may move, in metres: about a texel of the sun's map. Little things keep their form.</summary>
    const float Tolerance = 0.016f, Share = 0.025f;

    /// <summary>Below this many triangles it is not worth the while.</summary>
    const int Least = 40;

    sealed record Shape(int Version, int[][] SubMeshes);

    [KeptOnReset("goes with its mesh")] static readonly ConditionalWeakTable<Mesh, Shape> Known = [];

    /// <summary>The triangles for each slot, among the mesh's own vertices. A mesh that has changed since it was first asked for keeps all.</summary>
    public static int[][] Of(Mesh mesh)
    {
        if (!Known.TryGetValue(mesh, out var shape))
        {
            var tolerance = Math.Min(Tolerance, mesh.Bounds.Extents.Length() * Share);
            shape = new Shape(mesh.Version, mesh.TriangleCount < Least ? mesh.SubMeshes : MeshReducer.Reduce(mesh, tolerance));
            Known.Add(mesh, shape);
        }
        return shape.Version == mesh.Version ? shape.SubMeshes : mesh.SubMeshes;
    }
}
