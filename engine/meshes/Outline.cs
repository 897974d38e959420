namespace Toybox;

/// <summary>Closed flat outlines for extrusions and sweeps. They run counterclockwise, x to the right and y up.</summary>
public static class Outline
{
    /// <summary>A rectangle round the origin.</summary>
    public static Vector2[] Rectangle(float width, float height)
    {
        float x = width / 2, y = height / 2;
        return [new(-x, -y), new(x, -y), new(x, y), new(-x, y)];
    }

    /// <summary>A regular polygon round the origin, its first corner on the right.</summary>
    public static Vector2[] Circle(float radius, int sides = 24)
    {
        var points = new Vector2[Math.Max(sides, 3)];
        for (var i = 0; i < points.Length; i++) points[i] = Direction(MathF.Tau * i / points.Length) * radius;
        return points;
    }

    /// <summary>A star, its first point on top.</summary>
    public static Vector2[] Star(int points, float outer, float inner)
    {
        var outline = new Vector2[points * 2];
        for (var i = 0; i < outline.Length; i++)
            outline[i] = Direction(MathF.PI * (0.5f + i / (float)points)) * (i % 2 == 0 ? outer : inner);
        return outline;
    }

    /// <summary>Rounds the corners of an outline, as far as its edges allow.</summary>
    public static Vector2[] Rounded(ReadOnlySpan<Vector2> outline, float radius, int steps = 4)
    {
        var rounded = new List<Vector2>();
        for (var i = 0; i < outline.Length; i++)
        {
            Vector2 corner = outline[i], back = outline[(i + outline.Length - 1) % outline.Length] - corner, on = outline[(i + 1) % outline.Length] - corner;
            float backLength = back.Length(), onLength = on.Length();
            if (backLength == 0 || onLength == 0) continue;
            back /= backLength;
            on /= onLength;
            var half = MathF.Acos(Math.Clamp(Vector2.Dot(back, on), -1, 1)) / 2;
            var reach = Math.Min(radius / MathF.Max(MathF.Tan(half), 0.001f), Math.Min(backLength, onLength) * 0.499f);
            // A corner that is nearly straight has nothing to round.
            if (half > 1.55f)
            {
                rounded.Add(corner);
                continue;
            }
            Vector2 from = corner + back * reach, to = corner + on * reach;
            var centre = corner + Vector2.Normalize(back + on) * (reach / MathF.Cos(half));
            for (var step = 0; step <= steps; step++)
            {
                var way = Vector2.Lerp(from, to, step / (float)steps) - centre;
                // Points on the chord are pushed out to the arc.
                rounded.Add(centre + Vector2.Normalize(way) * (from - centre).Length());
            }
        }
        return [.. rounded];
    }

    /// <summary>Moves every edge inwards by a distance.</summary>
    internal static Vector2[] Inset(ReadOnlySpan<Vector2> outline, float distance)
    {
        var inset = new Vector2[outline.Length];
        for (var i = 0; i < inset.Length; i++)
        {
            var before = Outward(outline, (i + inset.Length - 1) % inset.Length);
            var after = Outward(outline, i);
            var middle = before + after;
            // At a sharp tip the full distance would overshoot to the other side.
            var length = Math.Max(middle.LengthSquared() / 2, 0.2f);
            inset[i] = outline[i] - middle / length * distance;
        }
        return inset;
    }

    /// <summary>The outward normal of the edge that begins at a corner.</summary>
    internal static Vector2 Outward(ReadOnlySpan<Vector2> outline, int corner)
    {
        var edge = outline[(corner + 1) % outline.Length] - outline[corner];
        return edge.LengthSquared() > 0 ? Vector2.Normalize(new Vector2(edge.Y, -edge.X)) : Vector2.Zero;
    }

    /// <summary>The normal of an edge at a corner, shared with the neighbour's where the bend is softer than so many degrees.</summary>
    internal static Vector2 Soft(Vector2 side, Vector2 neighbour, float crease) =>
        Vector2.Dot(neighbour, side) > MathF.Cos(crease * Maths.ToRadians) ? Vector2.Normalize(neighbour + side) : side;

    internal static float Area(ReadOnlySpan<Vector2> outline)
    {
        var area = 0f;
        for (var i = 0; i < outline.Length; i++) area += Cross(outline[i], outline[(i + 1) % outline.Length]);
        return area / 2;
    }

    /// <summary>Triangulates the inside, counterclockwise, by clipping ears.</summary>
    internal static List<(int A, int B, int C)> Triangles(ReadOnlySpan<Vector2> outline)
    {
        var triangles = new List<(int, int, int)>();
        var left = Enumerable.Range(0, outline.Length).ToList();
        while (left.Count > 3)
        {
            var clipped = false;
            for (var i = 0; i < left.Count && !clipped; i++)
            {
                int a = left[(i + left.Count - 1) % left.Count], b = left[i], c = left[(i + 1) % left.Count];
                if (!IsEar(outline, left, a, b, c)) continue;
                triangles.Add((a, b, c));
                left.RemoveAt(i);
                clipped = true;
            }
            // An outline that crosses itself has no ears left: what remains is closed as a fan.
            if (!clipped) break;
        }
        for (var i = 1; i + 1 < left.Count; i++) triangles.Add((left[0], left[i], left[i + 1]));
        return triangles;
    }

    static bool IsEar(ReadOnlySpan<Vector2> outline, List<int> left, int a, int b, int c)
    {
        Vector2 p = outline[a], q = outline[b], r = outline[c];
        if (Cross(q - p, r - q) <= 0) return false;
        foreach (var other in left)
        {
            if (other == a || other == b || other == c) continue;
            var point = outline[other];
            if (Cross(q - p, point - p) >= 0 && Cross(r - q, point - q) >= 0 && Cross(p - r, point - r) >= 0) return false;
        }
        return true;
    }

    static Vector2 Direction(float angle) => new(MathF.Cos(angle), MathF.Sin(angle));

    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
