using static System.MathF;

namespace KZ.Content;

/// <summary>How far a point lies outside a shape; below 0 inside.</summary>
public delegate float Field(Vector3 point);

/// <summary>Models round shapes from distances, and wraps them in even rings of triangles.</summary>
public static class Clay
{
    /// <summary>No surface lies further than this from the line that it is seen from.</summary>
    const float Farthest = 0.7f;

    /// <summary>How many rings a wrap has over its first end, along its middle and over its second end, and how many sides each.</summary>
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

    /// <summary>Both shapes, with the hollow between them filled over a width.</summary>
    public static float Melt(float one, float other, float width)
    {
        var fill = Max(width - Abs(one - other), 0) / width;
        return Min(one, other) - fill * fill * fill * width / 6;
    }

    /// <summary>A shape without another one, with the edge rounded over a width.</summary>
    public static float Cut(float shape, float away, float width) => -Melt(-shape, away, width);

    /// <summary>Where a ray from inside leaves the shape.</summary>
    public static Vector3 Exit(Field shape, Vector3 from, Vector3 way)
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

    /// <summary>The way straight out of a shape at a point of its surface.</summary>
    public static Vector3 Normal(Field shape, Vector3 at)
    {
        return Vector3.Normalize(new(Slope(Vector3.UnitX), Slope(Vector3.UnitY), Slope(Vector3.UnitZ)));

        float Slope(Vector3 axis) => shape(at + axis * 0.006f) - shape(at - axis * 0.006f);
    }

    /// <summary>A closed mesh round a shape, all of whose surface can be seen from a line inside it.</summary>
    /// <param name="squash">Crowds the rays towards the rim of a flat shape.</param>
    public static Mesh Wrap(Field shape, Vector3 from, Vector3 to, Rings rings, Vector3? squash = null)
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

    /// <summary>Moves every corner, and the normals along; gives the mesh back.</summary>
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

    /// <summary>Bends what lies above a height over towards z, round a radius and by at most so many degrees.</summary>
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
