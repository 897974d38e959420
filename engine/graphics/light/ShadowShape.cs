using System.Runtime.CompilerServices;

namespace Toybox;

/// <summary>The simplified triangles with which a mesh casts its shadow.</summary>
static class ShadowShape
{
    /// <summary>
    /// The most that the surface may move: in metres, which is about a texel of the sun's map, and as a share of the mesh's size.
    /// </summary>
    const float Tolerance = 0.016f, Share = 0.025f;

    /// <summary>Meshes with fewer triangles than this are not simplified.</summary>
    const int Least = 40;

    sealed record Shape(int Version, int[][] SubMeshes);

    [KeptOnReset("goes with its mesh")] static readonly ConditionalWeakTable<Mesh, Shape> Known = [];

    /// <summary>
    /// The triangles for each slot, over the mesh's own vertices. A mesh that has changed since the first call keeps all of them.
    /// </summary>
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
