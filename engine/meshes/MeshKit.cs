namespace Toybox;

/// <summary>
/// Makes the basic shapes that scenes are built of. Sizes are metres; shapes are centred on the origin, with y as their axis.
/// </summary>
public static class MeshKit
{
    /// <summary>Edges of a lathe's profile or a sweep's outline that bend more than this many degrees stay sharp.</summary>
    const float Crease = 50;

    /// <summary>The smallest size of a face for computing its texture coordinates, which divide by it.</summary>
    static readonly Vector2 Thinnest = new(1e-6f);

    /// <summary>A box with round edges; the texture covers each face once.</summary>
    /// <param name="bevel">The radius of the edges, 0 for sharp ones.</param>
    /// <param name="rounds">The number of steps in which the edges are rounded.</param>
    public static Mesh Box(Vector3 size, float bevel = 0.04f, int rounds = 1)
    {
        var half = Vector3.Abs(size) / 2;
        bevel = Math.Clamp(bevel, 0, Math.Min(half.X, Math.Min(half.Y, half.Z)));
        var steps = bevel > 0 ? Math.Max(rounds, 1) : 0;
        var core = half - new Vector3(bevel);
        var builder = new MeshBuilder();
        ReadOnlySpan<(Vector3 Out, Vector3 Up)> faces =
        [
            (Vector3.UnitX, Vector3.UnitY), (-Vector3.UnitX, Vector3.UnitY), (Vector3.UnitZ, Vector3.UnitY),
            (-Vector3.UnitZ, Vector3.UnitY), (Vector3.UnitY, Vector3.UnitZ), (-Vector3.UnitY, -Vector3.UnitZ),
        ];
        foreach (var (outward, up) in faces)
        {
            var right = Vector3.Cross(outward, up);
            var lines = 2 * (steps + 1);
            var first = 0;
            for (var row = 0; row < lines; row++)
            {
                for (var column = 0; column < lines; column++)
                {
                    var (x, y) = (Slope(column), Slope(row));
                    var normal = Vector3.Normalize(outward + right * x + up * y);
                    var corner = outward + right * Side(column) + up * Side(row);
                    // A bevel of one step is mitred: its edges meet in a point, and need no triangles between them.
                    var rim = steps != 1 ? normal : x == 0 && y == 0 ? outward : corner * MathF.Sqrt(0.5f);
                    var position = corner * core + rim * bevel;
                    var coordinate = new Vector2(Vector3.Dot(position, right), Vector3.Dot(position, up))
                        / Vector2.Max(new Vector2(Vector3.Dot(half, Vector3.Abs(right)), Vector3.Dot(half, Vector3.Abs(up))) * 2, Thinnest);
                    var made = builder.Vertex(position, normal, coordinate + new Vector2(0.5f));
                    if (row == 0 && column == 0) first = made;
                }
                if (row > 0) builder.Strip(first + (row - 1) * lines, first + row * lines, lines - 1);
            }
        }
        return builder.Build("Box", MeshForm.Box);

        // Each face reaches half way round its edges, to 45 degrees.
        float Slope(int line) => steps == 0 ? 0 : line <= steps
            ? -MathF.Tan(MathF.PI / 4 * (steps - line) / steps)
            : MathF.Tan(MathF.PI / 4 * (line - steps - 1) / steps);

        float Side(int line) => line <= steps ? -1 : 1;
    }

    public static Mesh Box(float width, float height, float depth, float bevel = 0.04f) => Box(new Vector3(width, height, depth), bevel);

    public static Mesh Sphere(float radius = 0.5f, int sides = 32) => Capsule(radius, radius * 2, sides, "Sphere");

    /// <summary>A cylinder with hemispheres at its ends.</summary>
    /// <param name="height">The whole height, ends included.</param>
    public static Mesh Capsule(float radius = 0.5f, float height = 2, int sides = 24) => Capsule(radius, height, sides, "Capsule");

    /// <summary>A cylinder; its rims can be rounded.</summary>
    public static Mesh Cylinder(float radius = 0.5f, float height = 2, float bevel = 0, int sides = 24) =>
        Cone(radius, radius, height, bevel, sides, "Cylinder");

    /// <summary>A cylinder that is narrower or wider at its top; a top radius of 0 makes a point.</summary>
    public static Mesh Cone(float bottom, float top, float height, float bevel = 0, int sides = 24) =>
        Cone(bottom, top, height, bevel, sides, "Cone");

    /// <summary>A ring like a tyre (a torus), lying flat.</summary>
    /// <param name="radius">The distance from the middle of the hole to the middle of the tube.</param>
    public static Mesh Ring(float radius, float thickness, int sides = 32)
    {
        // The sides round a thin tube are about as long as those along it.
        var most = Math.Max(sides / 2, 6);
        var profile = new Vector2[Math.Clamp((int)(sides * thickness * 2 / radius), Math.Min(8, most), most) + 1];
        for (var i = 0; i < profile.Length; i++)
        {
            var angle = MathF.Tau * (i % (profile.Length - 1)) / (profile.Length - 1);
            profile[i] = new Vector2(radius + MathF.Cos(angle) * thickness, MathF.Sin(angle) * thickness);
        }
        return Lathe(profile, sides, "Ring");
    }

    /// <summary>Turns a profile round the y axis: x is the radius, y the height. The profile runs upwards along the outside.</summary>
    /// <remarks>Soft bends are shaded smooth, sharp ones stay edges. A profile that ends where it began is closed.</remarks>
    public static Mesh Lathe(ReadOnlySpan<Vector2> profile, int sides = 24, string name = "Lathe")
    {
        sides = Math.Max(sides, 3);
        var builder = new MeshBuilder();
        var length = 0f;
        for (var i = 1; i < profile.Length; i++) length += Vector2.Distance(profile[i - 1], profile[i]);
        var along = 0f;
        var (lastRow, lastNormal) = (-1, Vector2.Zero);
        for (var i = 0; i + 1 < profile.Length; i++)
        {
            if (profile[i] == profile[i + 1]) continue;
            var from = ProfileNormal(profile, i, i);
            var to = ProfileNormal(profile, i, i + 1);
            var lower = lastRow >= 0 && lastNormal == from ? lastRow : Row(profile[i], from, along / length);
            along += Vector2.Distance(profile[i], profile[i + 1]);
            var upper = Row(profile[i + 1], to, along / length);
            builder.Strip(lower, upper, sides);
            (lastRow, lastNormal) = (upper, to);
        }
        return builder.Build(name, MeshForm.Turned);

        int Row(Vector2 point, Vector2 normal, float coordinate)
        {
            var first = 0;
            for (var side = 0; side <= sides; side++)
            {
                // The last vertex repeats the first exactly, or light shines through the seam.
                var (sine, cosine) = MathF.SinCos(MathF.Tau * (side % sides) / sides);
                var made = builder.Vertex(
                    new Vector3(point.X * cosine, point.Y, point.X * sine),
                    new Vector3(normal.X * cosine, normal.Y, normal.X * sine),
                    new Vector2(side / (float)sides, coordinate));
                if (side == 0) first = made;
            }
            return first;
        }
    }

    /// <summary>Extrudes an outline along z, with round rims. The outline faces a viewer who looks along z.</summary>
    public static Mesh Extrude(ReadOnlySpan<Vector2> outline, float depth, float bevel = 0.03f, int rounds = 2)
    {
        if (outline.Length < 3) return new MeshBuilder().Build("Extrusion");
        var points = outline.ToArray();
        if (Outline.Area(points) < 0) Array.Reverse(points);
        bevel = Math.Clamp(bevel, 0, depth / 2);
        rounds = bevel > 0 ? Math.Max(rounds, 1) : 0;

        var builder = new MeshBuilder();
        var bounds = Toybox.Bounds.Around([.. points.Select(static point => new Vector3(point, 0))]);
        var rings = new List<(Vector2[] Points, float Z, float Slope)>();
        for (var i = 0; i <= rounds; i++) rings.Add(Rim(i, rounds, -1));
        for (var i = rounds; i >= 0; i--) rings.Add(Rim(i, rounds, 1));

        // The walls, edge by edge; soft corners share their normal.
        for (var edge = 0; edge < points.Length; edge++)
        {
            int next = (edge + 1) % points.Length, before = (edge + points.Length - 1) % points.Length;
            var side = Outline.Outward(points, edge);
            Vector2 from = Outline.Soft(side, Outline.Outward(points, before), Crease), to = Outline.Soft(side, Outline.Outward(points, next), Crease);
            var last = -1;
            foreach (var (ring, z, slope) in rings)
            {
                var flat = MathF.Sqrt(Math.Max(0, 1 - slope * slope));
                var first = builder.Vertex(new Vector3(ring[edge], z), new Vector3(from * flat, slope), new Vector2(edge / (float)points.Length, z / depth + 0.5f));
                builder.Vertex(new Vector3(ring[next], z), new Vector3(to * flat, slope), new Vector2((edge + 1) / (float)points.Length, z / depth + 0.5f));
                if (last >= 0) builder.Quad(last, last + 1, first + 1, first);
                last = first;
            }
        }

        var cut = Outline.Triangles(rings[0].Points);
        foreach (var front in (ReadOnlySpan<bool>)[true, false])
        {
            var (ring, z, _) = front ? rings[0] : rings[^1];
            var first = builder.Positions.Length;
            foreach (var point in ring)
            {
                var coordinate = (point - new Vector2(bounds.Min.X, bounds.Min.Y)) / Vector2.Max(new Vector2(bounds.Extents.X, bounds.Extents.Y) * 2, Thinnest);
                if (!front) coordinate.X = 1 - coordinate.X;
                builder.Vertex(new Vector3(point, z), front ? -Vector3.UnitZ : Vector3.UnitZ, coordinate);
            }
            builder.Fill(first, cut, turned: front);
        }
        return builder.Build("Extrusion", MeshForm.Extruded);

        (Vector2[], float, float) Rim(int step, int steps, int side)
        {
            var (sine, cosine) = steps == 0 ? (0, 1) : MathF.SinCos(MathF.PI / 2 * (steps - step) / steps);
            return (Outline.Inset(points, bevel * (1 - cosine)), side * (depth / 2 - bevel + bevel * sine), side * sine);
        }
    }

    /// <summary>A tube along a path, with round ends.</summary>
    public static Mesh Tube(ReadOnlySpan<Vector3> path, float radius, int sides = 12, bool closed = false) =>
        Sweep(path, Outline.Circle(radius, sides), closed, roundEnds: true);

    /// <summary>Sweeps an outline along a path. The outline's y stays as close to up as the path allows.</summary>
    /// <param name="closed">Whether the last point leads back to the first.</param>
    /// <param name="roundEnds">Closes the ends with half spheres instead of flat caps.</param>
    public static Mesh Sweep(ReadOnlySpan<Vector3> path, ReadOnlySpan<Vector2> outline, bool closed = false, bool roundEnds = false) =>
        Sweeper.Sweep(path, outline, closed, roundEnds, Crease);

    /// <summary>Points on a smooth curve through the given ones, so many for each segment.</summary>
    public static Vector3[] Smooth(ReadOnlySpan<Vector3> points, int steps = 8, bool closed = false)
    {
        if (points.Length < 2) return points.ToArray();
        var smooth = new List<Vector3>();
        var stretches = closed ? points.Length : points.Length - 1;
        for (var i = 0; i < stretches; i++)
        {
            Vector3 a = At(points, i - 1), b = At(points, i), c = At(points, i + 1), d = At(points, i + 2);
            for (var step = 0; step < steps; step++)
            {
                float t = step / (float)steps, t2 = t * t, t3 = t2 * t;
                smooth.Add(0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t2 + (3 * b - a - 3 * c + d) * t3));
            }
        }
        if (!closed) smooth.Add(points[^1]);
        return [.. smooth];

        Vector3 At(ReadOnlySpan<Vector3> all, int i) => closed ? all[(i + all.Length) % all.Length] : all[Math.Clamp(i, 0, all.Length - 1)];
    }

    /// <summary>Turns a distance function into a mesh: its surface inside a box, in triangles of about one size.</summary>
    /// <param name="distance">The signed distance of a point from the surface, below 0 inside. It is called from several threads.</param>
    public static Mesh Mould(Vector3 from, Vector3 to, float cell, Func<Vector3, float> distance) =>
        new DistanceGrid(from, to, cell, distance).Surface("Mould");

    /// <summary>Joins parts into one mesh. It has as many material slots as the parts name.</summary>
    public static Mesh Merge(string name, params ReadOnlySpan<MeshPart> parts) => Merger.Merge(name, parts);

    static Mesh Capsule(float radius, float height, int sides, string name)
    {
        var rows = Math.Max(sides / 4, 2);
        var straight = Math.Max(height / 2 - radius, 0);
        var profile = new List<Vector2>();
        for (var i = 0; i <= rows; i++) profile.Add(Point(-MathF.PI / 2 + MathF.PI / 2 * i / rows, -straight));
        for (var i = straight > 0 ? 0 : 1; i <= rows; i++) profile.Add(Point(MathF.PI / 2 * i / rows, straight));
        return Lathe([.. profile], sides, name);

        Vector2 Point(float angle, float middle)
        {
            var (sine, cosine) = MathF.SinCos(angle);
            return new Vector2(MathF.Abs(cosine) < 1e-6f ? 0 : cosine * radius, middle + sine * radius);
        }
    }

    static Mesh Cone(float bottom, float top, float height, float bevel, int sides, string name)
    {
        var half = height / 2;
        Vector2[] outline = [new(0, -half), new(bottom, -half), new(top, half), new(0, half)];
        if (bevel <= 0) return Lathe(outline, sides, name);
        // Only the rims are rounded, not the points on the axis.
        var round = Outline.Rounded(outline, bevel, 2);
        var profile = new List<Vector2> { outline[0] };
        foreach (var point in round)
            if (point.X > Math.Max(bottom, top) * 0.02f) profile.Add(point);
        profile.Add(outline[3]);
        return Lathe([.. profile], sides, name);
    }

    /// <summary>The normal of a profile's segment at one of its ends, shared with the neighbour where the bend is soft.</summary>
    static Vector2 ProfileNormal(ReadOnlySpan<Vector2> profile, int stretch, int end)
    {
        var own = Outward(profile[stretch], profile[stretch + 1]);
        var neighbour = end == stretch ? stretch - 1 : stretch + 1;
        Vector2 other;
        if (neighbour >= 0 && neighbour + 1 < profile.Length) other = Outward(profile[neighbour], profile[neighbour + 1]);
        else if (profile[0] == profile[^1]) other = neighbour < 0 ? Outward(profile[^2], profile[^1]) : Outward(profile[0], profile[1]);
        else if (profile[end].X == 0) other = own with { X = -own.X };
        else return Vector2.Normalize(own);
        if (Vector2.Dot(own, other) < MathF.Cos(Crease * Maths.ToRadians) * own.Length() * other.Length()) return Vector2.Normalize(own);

        // Long segments count more: a wide lid stays flat beside its narrow rim.
        return Vector2.Normalize(own * own.Length() + other * other.Length());

        static Vector2 Outward(Vector2 from, Vector2 to) => new(to.Y - from.Y, from.X - to.X);
    }
}
