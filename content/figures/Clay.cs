using static System.MathF;

namespace KZ.Content;

/// <summary>A signed distance function: how far a point lies outside a shape, or below 0 inside it.</summary>
public delegate float DistanceField(Vector3 point);

/// <summary>Models round shapes from signed distances, and wraps them in meshes of even rings.</summary>
public static class Clay
{
    /// <summary>The greatest distance of a surface from the line inside, from which the rays start.</summary>
    const float Farthest = 0.7f;

    /// <summary>
    /// The resolution of a mesh: the rings over its first end, along its middle and over its second end, and the sides of each ring.
    /// </summary>
    public readonly record struct Rings(int Sides, int First, int Middle, int Second);

    /// <summary>An ellipsoid round the origin.</summary>
    public static float Egg(Vector3 point, Vector3 radii)
    {
        float depth = (point / radii).Length(), steepness = (point / (radii * radii)).Length();
        return steepness < 1e-6f ? -radii.X : depth * (depth - 1) / steepness;
    }

    /// <summary>A round limb whose radius changes softly from one end to the other.</summary>
    public static float Rod(Vector3 point, Vector3 from, Vector3 to, float fromRadius, float toRadius)
    {
        var along = Math.Clamp(Vector3.Dot(point - from, to - from) / (to - from).LengthSquared(), 0, 1);
        return Vector3.Distance(point, Vector3.Lerp(from, to, along)) - Maths.Lerp(fromRadius, toRadius, along * along * (3 - 2 * along));
    }

    /// <summary>The union of two shapes, with the hollow between them filled over a width.</summary>
    public static float Melt(float one, float other, float width)
    {
        var fill = Max(width - Abs(one - other), 0) / width;
        return Min(one, other) - fill * fill * fill * width / 6;
    }

    /// <summary>A shape minus another one, with the edge rounded over a width.</summary>
    public static float Cut(float shape, float away, float width) => -Melt(-shape, away, width);

    /// <summary>The point where a ray from inside leaves the shape.</summary>
    public static Vector3 Exit(DistanceField shape, Vector3 from, Vector3 way)
    {
        float inside = 0, outside = Farthest;
        for (var i = 0; i < 17; i++)
        {
            var middle = (inside + outside) / 2;
            if (shape(from + way * middle) < 0) inside = middle;
            else outside = middle;
        }
        return from + way * inside;
    }

    /// <summary>The normal of a shape at a point of its surface.</summary>
    public static Vector3 Normal(DistanceField shape, Vector3 at)
    {
        return Vector3.Normalize(new(Slope(Vector3.UnitX), Slope(Vector3.UnitY), Slope(Vector3.UnitZ)));

        float Slope(Vector3 axis) => shape(at + axis * 0.006f) - shape(at - axis * 0.006f);
    }

    /// <summary>A closed mesh round a shape. All of the surface must be visible from a line inside it.</summary>
    /// <param name="squash">Scales the rays, so that more of them meet the rim of a flat shape.</param>
    public static Mesh Wrap(DistanceField shape, Vector3 from, Vector3 to, Rings rings, Vector3? squash = null)
    {
        var axis = Vector3.Normalize(to - from);
        var across = Vector3.Normalize(Maths.OnPlane(Vector3.UnitX, axis));
        var third = Vector3.Cross(across, axis);
        var (sides, first, middle, second) = rings;
        var builder = new MeshBuilder();
        var rows = first + middle + second;
        for (var row = 0; row <= rows; row++)
        {
            var latitude = PI / 2 * (Math.Min(row, first) / (float)first + Math.Max(row - first - middle, 0) / (float)second);
            var centre = Vector3.Lerp(from, to, middle == 0 ? 0 : Math.Clamp((row - first) / (float)middle, 0, 1));
            var ring = row == 0 || row == rows ? 0 : Sin(latitude);
            for (var i = 0; i <= sides; i++)
            {
                var (sine, cosine) = SinCos(Tau * (i % sides) / sides);
                var way = ((across * cosine + third * sine) * ring - axis * Cos(latitude)) * (squash ?? Vector3.One);
                var at = Exit(shape, centre, Vector3.Normalize(way));
                builder.Vertex(at, Normal(shape, at));
            }
            if (row > 0) builder.Strip((row - 1) * (sides + 1), row * (sides + 1), sides);
        }
        return builder.Build("Clay");
    }

    /// <summary>Transforms every vertex with its normal, and returns the mesh.</summary>
    public static Mesh Move(this Mesh mesh, Matrix4x4 by)
    {
        for (var i = 0; i < mesh.Positions.Length; i++)
        {
            mesh.Positions[i] = Vector3.Transform(mesh.Positions[i], by);
            mesh.Normals[i] = Vector3.Normalize(Vector3.TransformNormal(mesh.Normals[i], by));
        }
        mesh.RecalculateBounds();
        return mesh;
    }

    /// <summary>Bends the part above a height towards z, round a radius and by a limited number of degrees.</summary>
    public static Mesh Curl(this Mesh mesh, float above, float radius, float degrees)
    {
        for (var i = 0; i < mesh.Positions.Length; i++)
        {
            var at = mesh.Positions[i];
            if (at.Y <= above) continue;
            var angle = Min((at.Y - above) / radius, degrees * Maths.ToRadians);
            var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitX, angle);
            var hub = new Vector3(0, above, radius);
            mesh.Positions[i] = hub + Vector3.Transform(at - hub - Vector3.UnitY * (angle * radius), turn);
            mesh.Normals[i] = Vector3.Transform(mesh.Normals[i], turn);
        }
        mesh.RecalculateBounds();
        return mesh;
    }
}
