using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Toybox;

/// <summary>The triangles of a mesh, solid from their front, or its convex hull. Dynamic bodies and triggers always use the hull.</summary>
public sealed class MeshCollider : Collider
{
    [Authored] Mesh? mesh;
    [Authored] bool convex;

    /// <summary>The mesh. Set it again after changing its vertices.</summary>
    public Mesh? Mesh
    {
        get => mesh;
        set
        {
            if (!Validation.Check(this, Sound(value), "mesh")) return;
            mesh = value;
            Reshape();
        }
    }

    /// <summary>Whether the convex hull is used on static and kinematic objects too.</summary>
    public bool Convex { get => convex; set => Set(ref convex, value, sound: true); }

    /// <summary>Computes the hull of a mesh ahead of time, so that switching on a collider during play costs little.</summary>
    public static void PrepareHull(Mesh mesh) => ConvexHull.Of(mesh);

    /// <summary>Whether the hull of a mesh has been computed.</summary>
    public static bool HasHull(Mesh mesh) => ConvexHull.IsKnown(mesh);

    private protected override void Fit(in Matrix4x4 place, Vector3 centreOfMass, bool mustBeConvex)
    {
        Forms.Clear();
        // The mesh may have changed since it was set.
        if (mesh == null || mesh.Positions.Length == 0 || !Validation.Check(this, Sound(mesh), "mesh")) return;
        if (!mustBeConvex && !convex) AddTriangles(mesh, place, centreOfMass);
        else if (ConvexHull.Of(mesh) is { } hull && MathF.Abs(place.GetDeterminant()) > 1e-12f) Forms.Add(new HullForm(this, hull, place, centreOfMass));
    }

    private protected override Bounds BoundsOf(in Matrix4x4 world)
    {
        if (mesh == null || mesh.Positions.Length == 0) return new Bounds(world.Translation, Vector3.Zero);
        Vector3 least = new(float.MaxValue), most = new(float.MinValue);
        foreach (var position in mesh.Positions)
        {
            var point = Vector3.Transform(position, world);
            least = Vector3.Min(least, point);
            most = Vector3.Max(most, point);
        }
        return Bounds.Between(least, most);
    }

    void AddTriangles(Mesh from, in Matrix4x4 place, Vector3 centreOfMass)
    {
        var vertices = new JVector[from.Positions.Length];
        for (var i = 0; i < vertices.Length; i++) vertices[i] = Vector3.Transform(from.Positions[i], place) - centreOfMass;
        int[] indices = [.. from.SubMeshes.SelectMany(static part => part)];
        // A negative scale turns the triangles inside out.
        if (place.GetDeterminant() < 0)
            for (var i = 0; i + 2 < indices.Length; i += 3) (indices[i], indices[i + 1]) = (indices[i + 1], indices[i]);

        var triangles = new TriangleMesh(vertices, indices, ignoreDegenerated: true);
        for (var i = 0; i < triangles.Indices.Length; i++) Forms.Add(new TriangleForm(this, triangles, i));
    }

    /// <summary>Whether a mesh is valid: its vertices are finite, and its triangles refer to them. Null is valid too.</summary>
    static bool Sound(Mesh? mesh)
    {
        if (mesh == null) return true;
        var count = mesh.Positions.Length;
        return Array.TrueForAll(mesh.Positions, Maths.IsFinite) && Array.TrueForAll(mesh.SubMeshes, Sound);

        bool Sound(int[] indices) => indices.Length % 3 == 0 && Array.TrueForAll(indices, index => index >= 0 && index < count);
    }
}
