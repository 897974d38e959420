namespace Utils;

/// <summary>The cylinder meshes that ropes are drawn with, cached by their number of sides.</summary>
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

    // The engine has no built-in cylinder, so all of these generate one.
    public static Mesh CreateCylinderMesh(int sides, float widthHeightRatio) => CreateCylinderMeshProgrammatically(sides, widthHeightRatio);
    public static Mesh GetPrebuiltCylinderMesh() => GetCylinderMesh(UsualSides);
    public static Mesh GetEngineCylinderMesh() => GetCylinderMesh(UsualSides);

    public static bool HaveCylinder(int sides) => _Cylinders.TryGetValue(sides, out var mesh) && mesh != null;

    /// <summary>Empties the cache. Meshes that are still drawn stay valid.</summary>
    public static void WipeAllCachedMeshes() => _Cylinders.Clear();

    /// <summary>A cylinder of height 1 that stands on the origin; the texture goes round it once.</summary>
    public static Mesh CreateCylinderMeshProgrammatically(int sides, float widthHeightRatio)
    {
        var ring = sides + 1;
        var mesh = new Mesh { Name = $"Cylinder {sides}", Positions = new Vector3[2 * ring], Coordinates = new Vector2[2 * ring] };
        for (var i = 0; i < 2 * ring; i++)
        {
            int k = i % ring, top = i / ring;
            // The last vertex of a ring repeats the first one, because the texture has its seam there.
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

    public static void CalculateMeshTangents(Mesh mesh) => mesh.RecalculateTangents();
}
