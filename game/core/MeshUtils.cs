namespace Utils;

/// <summary>The cylinders that ropes are drawn with, one mesh for each number of sides.</summary>
public static class MeshUtils
{
    const float WIDTH_HEIGHT_RATIO = 1;
    const int UsualSides = 20;

    static readonly Dictionary<int, Mesh> _Cylinders = [];

    public static Mesh GetCylinderMesh(int sides)
    {
        if (HaveCylinder(sides)) return _Cylinders[sides];
        LogLV.LogFormatI("<color=blue>Create new cylinder mesh, </color>{0}<color=blue> sides </color>", sides);
        return _Cylinders[sides] = CreateCylinderMesh(sides, WIDTH_HEIGHT_RATIO);
    }

    // There is no ready-made cylinder: all of these build one.
    public static Mesh CreateCylinderMesh(int sides, float widthHeightRatio) => CreateCylinderMeshProgrammatically(sides, widthHeightRatio);
    public static Mesh GetPrebuiltCylinderMesh() => GetCylinderMesh(UsualSides);
    public static Mesh GetEngineCylinderMesh() => GetCylinderMesh(UsualSides);

    public static bool HaveCylinder(int sides) => _Cylinders.TryGetValue(sides, out var mesh) && mesh != null;

    /// <summary>Forgets all cylinders; who draws them keeps them.</summary>
    public static void WipeAllCachedMeshes() => _Cylinders.Clear();

    /// <summary>A cylinder of height 1 that stands on the origin; the texture goes round it once.</summary>
    public static Mesh CreateCylinderMeshProgrammatically(int sides, float widthHeightRatio)
    {
        var ring = sides + 1;
        var mesh = new Mesh { Name = $"Cylinder {sides}", Positions = new Vector3[2 * ring], Coordinates = new Vector2[2 * ring] };
        for (var i = 0; i < 2 * ring; i++)
        {
            int k = i % ring, top = i / ring;
            // The last corner repeats the first one, for the seam of the texture.
            var (sin, cos) = MathF.SinCos(MathF.Tau * (k % sides) / sides);
            mesh.Positions[i] = new Vector3(cos * widthHeightRatio / 2, top, sin * widthHeightRatio / 2);
            mesh.Coordinates[i] = new Vector2(k / (float)sides, top);
        }

        var cap = new List<int>();
        for (int n = 0, low = 0, high = sides - 1; n < sides - 2; n++)
        {
            if (n % 2 == 1 || n == 0) cap.AddRange(high, low, ++low);
            else cap.AddRange(high - 1, high--, low);
        }
        var corners = new List<int>(cap);
        for (var k = 0; k < sides; k++) corners.AddRange(ring + k, ring + k + 1, k, k, ring + k + 1, k + 1);
        for (var i = 0; i < cap.Count; i += 3) corners.AddRange(cap[i + 2] + ring, cap[i + 1] + ring, cap[i] + ring);
        mesh.SubMeshes = [[.. corners]];

        mesh.RecalculateNormals();
        mesh.Bounds = new Bounds(new Vector3(0, 0.5f, 0), new Vector3(widthHeightRatio / 2, 0.5f, widthHeightRatio / 2));
        CalculateMeshTangents(mesh);
        return mesh;
    }

    /// <summary>Gives each corner the direction in which its texture runs, across its normal.</summary>
    public static void CalculateMeshTangents(Mesh mesh) => mesh.RecalculateTangents();
}
