namespace Toybox;

/// <summary>Up to four bones that move a vertex, strongest first; the weights add up to 1.</summary>
public record struct BoneWeight(int Bone0, float Weight0, int Bone1 = 0, float Weight1 = 0, int Bone2 = 0, float Weight2 = 0, int Bone3 = 0, float Weight3 = 0);

/// <summary>A blend shape: how far each vertex moves, and its normal turns, at weight 100.</summary>
public sealed record BlendShape(string Name, Vector3[] Positions, Vector3[] Normals);

/// <summary>
/// Simplified triangles for a mesh that is seen small (level of detail): vertex indices for each material slot, and the surface's
/// error in metres.
/// </summary>
public sealed record FarTriangles(float Error, int[][] SubMeshes)
{
    /// <summary>Simplifies a mesh.</summary>
    /// <param name="slots">How many of the first slots are simplified.</param>
    public static FarTriangles Of(Mesh mesh, float error, int slots = int.MaxValue) => new(error, MeshReducer.Reduce(mesh, error, looks: true, slots));
}

/// <summary>An axis-aligned box.</summary>
public record struct Bounds(Vector3 Centre, Vector3 Extents)
{
    public readonly Vector3 Min => Centre - Extents;
    public readonly Vector3 Max => Centre + Extents;
    public readonly Vector3 Size => Extents * 2;

    /// <summary>The smallest box that holds this one and another.</summary>
    public readonly Bounds With(in Bounds other) => Between(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    /// <summary>The box around this one after a transform.</summary>
    public readonly Bounds Transformed(in Matrix4x4 by) => Renderer.Around(this, by);

    /// <summary>Whether two boxes touch or overlap.</summary>
    public readonly bool Intersects(in Bounds other) => Vector3.LessThanOrEqualAll(Vector3.Abs(Centre - other.Centre), Extents + other.Extents);

    /// <summary>The smallest box round some points; empty at the origin when there are none.</summary>
    public static Bounds Around(ReadOnlySpan<Vector3> points)
    {
        if (points.IsEmpty) return default;
        Vector3 least = points[0], most = points[0];
        foreach (var point in points)
        {
            least = Vector3.Min(least, point);
            most = Vector3.Max(most, point);
        }
        return Between(least, most);
    }

    /// <summary>The box between its lowest and its highest corner.</summary>
    public static Bounds Between(Vector3 least, Vector3 most) => new((least + most) / 2, (most - least) / 2);
}

/// <summary>A triangle mesh. Front faces are clockwise: outward is cross(p1 - p0, p2 - p0).</summary>
/// <remarks>Fill the arrays, then call <see cref="Changed"/>; an empty array means that the mesh has no such data.</remarks>
public sealed class Mesh : Asset
{
    public Vector3[] Positions = [];
    public Vector3[] Normals = [];

    /// <summary>The direction of the first texture coordinate; w is 1 or -1 for the side of the second.</summary>
    public Vector4[] Tangents = [];
    public Vector2[] Coordinates = [], Coordinates2 = [], Coordinates3 = [], Coordinates4 = [];
    public Colour[] Colours = [];

    /// <summary>A second set of vertex colours, a byte a channel. It is only stored, never drawn.</summary>
    public uint[] PackedColours = [];
    public BoneWeight[] Weights = [];

    /// <summary>The position of each vertex in the piece that it came from; see <see cref="OwnCoordinates"/>.</summary>
    public OwnPoint[] Own = [];

    /// <summary>The kind of shape that the mesh was made as, by which its first texture coordinates are read.</summary>
    public MeshForm Form;

    /// <summary>For each bone, the matrix from mesh space into the bone's space at rest.</summary>
    public Matrix4x4[] BindPoses = [];
    public BlendShape[] BlendShapes = [];

    /// <summary>Vertex indices, three a triangle, for each material slot.</summary>
    public int[][] SubMeshes = [];

    /// <summary>Simplified triangles of the same vertices, drawn where the difference cannot be seen; null for none.</summary>
    public FarTriangles? Far;

    public Bounds Bounds;

    /// <summary>Counts the changes, so that holders of a copy of the data know when to update it.</summary>
    public int Version { get; private set; }

    /// <summary>Must be called after writing to the arrays.</summary>
    public void Changed() => Version++;

    /// <summary>The number of triangles in all slots.</summary>
    public int TriangleCount => SubMeshes.Sum(static indices => indices.Length / 3);

    /// <summary>Gives every vertex the same colour, and returns the mesh.</summary>
    public Mesh Paint(Colour colour)
    {
        Colours = new Colour[Positions.Length];
        Array.Fill(Colours, colour);
        Changed();
        return this;
    }

    /// <summary>A copy with arrays of its own.</summary>
    public Mesh Copy() => new()
    {
        Name = Name,
        Positions = [.. Positions],
        Normals = [.. Normals],
        Tangents = [.. Tangents],
        Coordinates = [.. Coordinates],
        Coordinates2 = [.. Coordinates2],
        Coordinates3 = [.. Coordinates3],
        Coordinates4 = [.. Coordinates4],
        Colours = [.. Colours],
        PackedColours = [.. PackedColours],
        Weights = [.. Weights],
        Own = [.. Own],
        Form = Form,
        BindPoses = [.. BindPoses],
        BlendShapes = [.. BlendShapes],
        SubMeshes = [.. SubMeshes.Select(static indices => indices.ToArray())],
        Far = Far,
        Bounds = Bounds,
    };

    /// <summary>Removes all data, so that the mesh can be filled anew.</summary>
    public void Clear()
    {
        Positions = Normals = [];
        Tangents = [];
        Coordinates = Coordinates2 = Coordinates3 = Coordinates4 = [];
        (Colours, PackedColours) = ([], []);
        Weights = [];
        Own = [];
        Form = MeshForm.Free;
        BindPoses = [];
        BlendShapes = [];
        SubMeshes = [];
        Far = null;
        Bounds = default;
        Changed();
    }

    /// <summary>Recomputes the bounds from the positions.</summary>
    public void RecalculateBounds()
    {
        Bounds = Bounds.Around(Positions);
        Changed();
    }

    /// <summary>Computes smooth normals from the triangles that share a vertex; edges stay sharp where vertices are separate.</summary>
    public void RecalculateNormals()
    {
        var sums = new Vector3[Positions.Length];
        foreach (var indices in SubMeshes)
        {
            for (var i = 0; i + 2 < indices.Length; i += 3)
            {
                int a = indices[i], b = indices[i + 1], c = indices[i + 2];
                if (!Has(a) || !Has(b) || !Has(c)) continue;
                // The cross product is as long as the triangle is big, so big ones count more.
                var outward = Vector3.Cross(Positions[b] - Positions[a], Positions[c] - Positions[a]);
                sums[a] += outward;
                sums[b] += outward;
                sums[c] += outward;
            }
        }
        for (var i = 0; i < sums.Length; i++) sums[i] = sums[i].LengthSquared() > 0 ? Vector3.Normalize(sums[i]) : Vector3.UnitY;
        Normals = sums;
        Changed();
    }

    /// <summary>Computes tangents from normals and first texture coordinates; without those there are none.</summary>
    public void RecalculateTangents()
    {
        if (Normals.Length != Positions.Length || Coordinates.Length != Positions.Length)
        {
            Tangents = [];
            Changed();
            return;
        }
        Vector3[] along = new Vector3[Positions.Length], across = new Vector3[Positions.Length];
        foreach (var indices in SubMeshes)
        {
            for (var i = 0; i + 2 < indices.Length; i += 3)
            {
                int a = indices[i], b = indices[i + 1], c = indices[i + 2];
                if (!Has(a) || !Has(b) || !Has(c)) continue;
                Vector3 p = Positions[b] - Positions[a], q = Positions[c] - Positions[a];
                Vector2 s = Coordinates[b] - Coordinates[a], t = Coordinates[c] - Coordinates[a];
                var area = s.X * t.Y - t.X * s.Y;
                if (area == 0) continue;
                var u = (p * t.Y - q * s.Y) / area;
                var v = (q * s.X - p * t.X) / area;
                along[a] += u; along[b] += u; along[c] += u;
                across[a] += v; across[b] += v; across[c] += v;
            }
        }
        Tangents = new Vector4[Positions.Length];
        for (var i = 0; i < Tangents.Length; i++)
        {
            var normal = Normals[i];
            var tangent = Maths.Direction(along[i] - normal * Vector3.Dot(normal, along[i]));
            if (tangent == Vector3.Zero) tangent = Maths.Direction(Vector3.Cross(normal, MathF.Abs(normal.X) < 0.9f ? Vector3.UnitX : Vector3.UnitY));
            Tangents[i] = new Vector4(tangent, Vector3.Dot(Vector3.Cross(normal, tangent), across[i]) < 0 ? -1 : 1);
        }
        Changed();
    }

    bool Has(int corner) => (uint)corner < (uint)Positions.Length;
}
