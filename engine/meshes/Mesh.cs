namespace Toybox;

/// <summary>Up to four bones that move a vertex, strongest first; the weights add up to 1.</summary>
public record struct BoneWeight(int Bone0, float Weight0, int Bone1 = 0, float Weight1 = 0, int Bone2 = 0, float Weight2 = 0, int Bone3 = 0, float Weight3 = 0);

/// <summary>How far each vertex moves (and its normal turns) when the shape is fully on, at weight 100.</summary>
public sealed record BlendShape(string Name, Vector3[] Positions, Vector3[] Normals);

/// <summary>Vertex indices for each material slot, and how far in metres the surface lies from the true one.</summary>
public sealed record FarTriangles(float Error, int[][] SubMeshes)
{
    /// <summary>Those that are left of a mesh.</summary>
    /// <param name="slots">Only so many of the first slots lose any.</param>
    public static FarTriangles Of(Mesh mesh, float error, int slots = int.MaxValue) => new(error, MeshReducer.Reduce(mesh, error, looks: true, slots));
}

/// <summary>An axis-aligned box.</summary>
public record struct Bounds(Vector3 Centre, Vector3 Extents)
{
    public readonly Vector3 Min => Centre - Extents;
    public readonly Vector3 Max => Centre + Extents;
    public readonly Vector3 Size => Extents * 2;

    /// <summary>The smallest box round this one and another.</summary>
    public readonly Bounds With(in Bounds other) => Between(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    /// <summary>The box round this one after it has been moved, turned and scaled.</summary>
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

/// <summary>Triangles with what belongs to their vertices. Front faces are clockwise: outward is cross(p1 - p0, p2 - p0).</summary>
/// <remarks>Fill the arrays, then call <see cref="Changed"/>; empty arrays stand for "not there".</remarks>
public sealed class Mesh : Asset
{
    public Vector3[] Positions = [];
    public Vector3[] Normals = [];

    /// <summary>Direction of the first coordinate; w is 1 or -1 for the side of the second.</summary>
    public Vector4[] Tangents = [];
    public Vector2[] Coordinates = [], Coordinates2 = [], Coordinates3 = [], Coordinates4 = [];
    public Colour[] Colours = [];

    /// <summary>A second set of colours, a byte a channel. It is only stored: nothing draws it.</summary>
    public uint[] PackedColours = [];
    public BoneWeight[] Weights = [];

    /// <summary>Where each vertex lies in the piece that it came from; see <see cref="OwnCoordinates"/>.</summary>
    public OwnPoint[] Own = [];

    /// <summary>How the mesh was made, and so how its first coordinates run.</summary>
    public MeshForm Form;

    /// <summary>For each bone: from mesh space into the bone's space at rest.</summary>
    public Matrix4x4[] BindPoses = [];
    public BlendShape[] BlendShapes = [];

    /// <summary>Vertex indices, three a triangle, for each material slot.</summary>
    public int[][] SubMeshes = [];

    /// <summary>Fewer triangles for the same vertices, which are drawn from where nobody sees the difference; null for none.</summary>
    public FarTriangles? Far;

    public Bounds Bounds;

    /// <summary>Counts the changes, so that whoever holds a copy of the data knows when to take it again.</summary>
    public int Version { get; private set; }

    /// <summary>Call this after writing to the arrays.</summary>
    public void Changed() => Version++;

    /// <summary>How many triangles all slots have together.</summary>
    public int TriangleCount => SubMeshes.Sum(static corners => corners.Length / 3);

    /// <summary>Gives every vertex the same colour, and the mesh back.</summary>
    public Mesh Paint(Colour colour)
    {
        Colours = new Colour[Positions.Length];
        Array.Fill(Colours, colour);
        Changed();
        return this;
    }

    /// <summary>An own copy with its own arrays.</summary>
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
        SubMeshes = [.. SubMeshes.Select(static corners => corners.ToArray())],
        Far = Far,
        Bounds = Bounds,
    };

    /// <summary>Removes everything, so that the mesh can be filled anew.</summary>
    public void Clear()
    {
        Positions = Normals = [];
        Tangents = [];
        Coordinates = Coordinates2 = Coordinates3 = Coordinates4 = [];
        (Colours, PackedColours) = ([], []);
        Weights = [];
        (Own, Form) = ([], MeshForm.Free);
        BindPoses = [];
        BlendShapes = [];
        (SubMeshes, Far) = ([], null);
        Bounds = default;
        Changed();
    }

    /// <summary>Fits the bounds to the positions.</summary>
    public void RecalculateBounds()
    {
        Bounds = Bounds.Around(Positions);
        Changed();
    }

    /// <summary>Smooth normals from the triangles that share a vertex; vertices that stand apart keep their edge.</summary>
    public void RecalculateNormals()
    {
        var sums = new Vector3[Positions.Length];
        foreach (var corners in SubMeshes)
        {
            for (var i = 0; i + 2 < corners.Length; i += 3)
            {
                int a = corners[i], b = corners[i + 1], c = corners[i + 2];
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

    /// <summary>Tangents from normals and first coordinates; without those there are none.</summary>
    public void RecalculateTangents()
    {
        if (Normals.Length != Positions.Length || Coordinates.Length != Positions.Length)
        {
            Tangents = [];
            Changed();
            return;
        }
        Vector3[] along = new Vector3[Positions.Length], across = new Vector3[Positions.Length];
        foreach (var corners in SubMeshes)
        {
            for (var i = 0; i + 2 < corners.Length; i += 3)
            {
                int a = corners[i], b = corners[i + 1], c = corners[i + 2];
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
