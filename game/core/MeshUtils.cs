namespace Utils;

/// <summary>The cylinders that ropes are drawn with, one mesh for each number of sides.</summary>
public static class MeshUtils
{
    const float WIDTH_HEIGHT_RATIO = 1;

    [KeptOnReset("it is emptied")]
    static readonly Dictionary<int, Mesh> _Cylinders = [];

    public static Mesh GetCylinderMesh(int sides)
    {
        if (!HaveCylinder(sides)) _Cylinders[sides] = CreateCylinderMeshProgrammatically(sides, WIDTH_HEIGHT_RATIO);
        return _Cylinders[sides];
    }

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

        mesh.Normals = Normals(mesh.Positions, corners);
        mesh.Bounds = new Bounds(new Vector3(0, 0.5f, 0), new Vector3(widthHeightRatio / 2, 0.5f, widthHeightRatio / 2));
        CalculateMeshTangents(mesh);
        mesh.Changed();
        return mesh;
    }

    /// <summary>Gives each corner the direction in which its texture runs, across its normal.</summary>
    public static void CalculateMeshTangents(Mesh mesh)
    {
        var along = new Vector3[mesh.Positions.Length];
        var across = new Vector3[mesh.Positions.Length];
        foreach (var corners in mesh.SubMeshes)
        {
            for (var i = 0; i < corners.Length; i += 3)
            {
                int a = corners[i], b = corners[i + 1], c = corners[i + 2];
                Vector3 edge1 = mesh.Positions[b] - mesh.Positions[a], edge2 = mesh.Positions[c] - mesh.Positions[a];
                Vector2 way1 = mesh.Coordinates[b] - mesh.Coordinates[a], way2 = mesh.Coordinates[c] - mesh.Coordinates[a];
                var area = way1.X * way2.Y - way2.X * way1.Y;
                // A triangle without any area on the texture has no direction to give.
                if (area == 0) continue;
                var s = (edge1 * way2.Y - edge2 * way1.Y) / area;
                var t = (edge2 * way1.X - edge1 * way2.X) / area;
                foreach (var corner in (ReadOnlySpan<int>)[a, b, c])
                {
                    along[corner] += s;
                    across[corner] += t;
                }
            }
        }
        mesh.Tangents = new Vector4[along.Length];
        for (var i = 0; i < along.Length; i++)
        {
            var normal = mesh.Normals[i];
            var tangent = Maths.Direction(along[i] - normal * Vector3.Dot(normal, along[i]));
            mesh.Tangents[i] = new Vector4(tangent, Vector3.Dot(Vector3.Cross(normal, along[i]), across[i]) < 0 ? -1 : 1);
        }
    }

    static Vector3[] Normals(Vector3[] positions, List<int> corners)
    {
        var normals = new Vector3[positions.Length];
        for (var i = 0; i < corners.Count; i += 3)
        {
            int a = corners[i], b = corners[i + 1], c = corners[i + 2];
            var outward = Vector3.Cross(positions[b] - positions[a], positions[c] - positions[a]);
            normals[a] += outward;
            normals[b] += outward;
            normals[c] += outward;
        }
        return Array.ConvertAll(normals, Maths.Direction);
    }
}
