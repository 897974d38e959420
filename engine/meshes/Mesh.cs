namespace Toybox;

/// <summary>Up to four bones that move a vertex, strongest first; the weights add up to 1.</summary>
public record struct BoneWeight(int Bone0, float Weight0, int Bone1 = 0, float Weight1 = 0, int Bone2 = 0, float Weight2 = 0, int Bone3 = 0, float Weight3 = 0);

/// <summary>How far each vertex moves (and its normal turns) when the shape is fully on, at weight 100.</summary>
public sealed record BlendShape(string Name, Vector3[] Positions, Vector3[] Normals);

/// <summary>An axis-aligned box.</summary>
public record struct Bounds(Vector3 Centre, Vector3 Extents)
{
    public readonly Vector3 Min => Centre - Extents;
    public readonly Vector3 Max => Centre + Extents;
}

/// <summary>Triangles with what belongs to their corners. Front faces are clockwise: outward is cross(p1 - p0, p2 - p0).</summary>
/// <remarks>Fill the arrays, then call <see cref="Changed"/>; empty arrays stand for "not there".</remarks>
public sealed class Mesh : Asset
{
    public Vector3[] Positions = [];
    public Vector3[] Normals = [];

    /// <summary>Direction of the first coordinate; w is 1 or -1 for the side of the second.</summary>
    public Vector4[] Tangents = [];
    public Vector2[] Coordinates = [], Coordinates2 = [], Coordinates3 = [], Coordinates4 = [];
    public Colour[] Colours = [];
    public BoneWeight[] Weights = [];

    /// <summary>For each bone: from mesh space into the bone's space at rest.</summary>
    public Matrix4x4[] BindPoses = [];
    public BlendShape[] BlendShapes = [];

    /// <summary>Corner numbers, three a triangle, for each material slot.</summary>
    public int[][] SubMeshes = [];

    public Bounds Bounds;

    /// <summary>Counts the changes, so that whoever holds a copy of the data knows when to take it again.</summary>
    public int Version { get; private set; }

    /// <summary>Call this after writing to the arrays.</summary>
    public void Changed() => Version++;
}
