using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Toybox;

/// <summary>Makes solver shapes out of meshes.</summary>
static class MeshForms
{
    /// <summary>The hull of a mesh, or none when it has no corners or no volume.</summary>
    public static ConvexForm? Hull(Collider collider, Mesh? mesh, in Matrix4x4 place, Vector3 centreOfMass) =>
        Usable(collider, mesh) && ConvexHull.Of(mesh!) is { } hull && MathF.Abs(place.GetDeterminant()) > 1e-12f
            ? new HullForm(collider, hull, place, centreOfMass)
            : null;

    /// <summary>A shape for each triangle that has an area.</summary>
    public static void Triangles(Collider collider, Mesh? mesh, in Matrix4x4 place, Vector3 centreOfMass, List<RigidBodyShape> into)
    {
        if (!Usable(collider, mesh)) return;
        var corners = new JVector[mesh!.Positions.Length];
        for (var i = 0; i < corners.Length; i++) corners[i] = Vector3.Transform(mesh.Positions[i], place) - centreOfMass;
        var indices = new List<int>();
        foreach (var part in mesh.SubMeshes) indices.AddRange(part);
        // Mirroring turns the triangles inside out.
        if (place.GetDeterminant() < 0)
            for (var i = 0; i + 2 < indices.Count; i += 3) (indices[i], indices[i + 1]) = (indices[i + 1], indices[i]);

        var triangles = new TriangleMesh(corners, indices.ToArray(), ignoreDegenerated: true);
        for (var i = 0; i < triangles.Indices.Length; i++) into.Add(new TriangleForm(collider, triangles, i));
    }

    public static Bounds BoundsOf(Mesh? mesh, in Matrix4x4 world)
    {
        if (mesh == null || mesh.Positions.Length == 0) return new Bounds(world.Translation, Vector3.Zero);
        Vector3 least = new(float.MaxValue), most = new(float.MinValue);
        foreach (var position in mesh.Positions)
        {
            var point = Vector3.Transform(position, world);
            least = Vector3.Min(least, point);
            most = Vector3.Max(most, point);
        }
        return new Bounds((least + most) / 2, (most - least) / 2);
    }

    /// <summary>Whether a mesh has only finite corners and triangles between them; none is fine too.</summary>
    public static bool Sound(Mesh? mesh)
    {
        if (mesh == null) return true;
        var count = mesh.Positions.Length;
        return Array.TrueForAll(mesh.Positions, Maths.IsFinite) && Array.TrueForAll(mesh.SubMeshes, Sound);

        bool Sound(int[] corners) => corners.Length % 3 == 0 && Array.TrueForAll(corners, corner => corner >= 0 && corner < count);
    }

    // Somebody may have written to the mesh since it was set.
    static bool Usable(Collider collider, Mesh? mesh) =>
        mesh != null && mesh.Positions.Length > 0 && Refusal.Accept(collider, Sound(mesh), "mesh");
}
