using System.Runtime.InteropServices;

namespace Toybox;

/// <summary>
/// The first step of a build: fills a grid with the solids. Each cell holds the solid spans above it, from the lowest up.
/// </summary>
sealed class SolidColumns
{
    const int MostCells = 16_000_000;

    // Tops closer together than this are one surface.
    const float SameTop = 0.02f;

    /// <summary>A solid span of one column. <see cref="Rise"/> is the slope of its top along x and z.</summary>
    public record struct Span(float Bottom, float Top, Vector2 Rise, bool Flat, int Area, int Next = -1);

    /// <summary>A face that bounds a solid from above or below: y = Height + Rise · (x, z).</summary>
    readonly record struct Face(Vector2 Rise, float Height, bool Above, bool Flat);

    readonly List<Span> spans = [];
    readonly Dictionary<int, Span> hull = [];
    int[] first = [];
    Vector3 least, most;
    float steepestRise;

    public float Cell { get; private set; }
    public int Width { get; private set; }
    public int Depth { get; private set; }

    /// <summary>The x and z of the grid's first corner.</summary>
    public Vector2 Origin => new(least.X, least.Z);

    public float Highest => most.Y;

    /// <summary>The lowest span of a cell, or -1.</summary>
    public int First(int cell) => first[cell];

    public ref readonly Span this[int index] => ref CollectionsMarshal.AsSpan(spans)[index];

    public void Fill(IEnumerable<NavSource> sources, Bounds bounds, NavSettings settings)
    {
        (least, most) = (bounds.Min, bounds.Max);
        var size = most - least;
        Cell = settings.Cell ?? (Math.Max(size.X, size.Z) > 40 ? 0.2f : 0.1f);
        var usable = Maths.IsFinite(least) && Cell > 0 && size is { X: > 0, Y: > 0, Z: > 0 } && size.X * size.Z / (Cell * Cell) <= MostCells;
        (Width, Depth) = usable ? ((int)MathF.Ceiling(size.X / Cell), (int)MathF.Ceiling(size.Z / Cell)) : (0, 0);
        steepestRise = MathF.Tan(Math.Min(settings.Slope, 89) * Maths.ToRadians) + 1e-4f;
        if (first.Length < Width * Depth) first = new int[Width * Depth];
        Array.Fill(first, -1);
        spans.Clear();
        if (!usable) return;

        foreach (var source in sources)
        {
            if (source.Mesh is null) AddBox(source);
            else AddMesh(source);
        }
    }

    void AddBox(NavSource box)
    {
        Span<Vector3> corners = stackalloc Vector3[8];
        for (var i = 0; i < 8; i++) corners[i] = Vector3.Transform(new Vector3(i & 1, i >> 1 & 1, i >> 2) - new Vector3(0.5f), box.Matrix);
        ReadOnlySpan<Vector3> edges = [corners[1] - corners[0], corners[2] - corners[0], corners[4] - corners[0]];

        Span<Face> faces = stackalloc Face[6];
        var count = 0;
        for (var axis = 0; axis < 3; axis++)
        {
            var normal = Vector3.Cross(edges[(axis + 1) % 3], edges[(axis + 2) % 3]);
            if (Vector3.Dot(normal, edges[axis]) < 0) normal = -normal;
            if (FaceOf(corners[7], normal) is { } far) faces[count++] = far;
            if (FaceOf(corners[0], -normal) is { } near) faces[count++] = near;
        }
        Stamp(corners, edges, faces[..count], box.Area, intoHull: false);
    }

    void AddMesh(NavSource source)
    {
        hull.Clear();
        foreach (var indices in source.Mesh!.SubMeshes)
        {
            for (var i = 0; i + 2 < indices.Length; i += 3)
            {
                var (a, b, c) = (Vertex(indices[i]), Vertex(indices[i + 1]), Vertex(indices[i + 2]));
                var normal = Vector3.Cross(b - a, c - a);
                ReadOnlySpan<Face> faces = FaceOf(a, normal) is { } face ? [face, face with { Above = !face.Above }] : [];
                Stamp([a, b, c], [b - a, c - b, a - c], faces, source.Area, intoHull: source.Convex);
            }
        }
        foreach (var (cell, span) in hull) Insert(cell, span);

        Vector3 Vertex(int index) => Vector3.Transform(source.Mesh.Positions[index], source.Matrix);
    }

    /// <summary>Null for a vertical face, where the outline bounds the solid.</summary>
    Face? FaceOf(Vector3 point, Vector3 normal)
    {
        if (!(Math.Abs(normal.Y) > 1e-3f * normal.Length())) return null;
        var rise = new Vector2(normal.X, normal.Z) / -normal.Y;
        return new Face(rise, point.Y - Vector2.Dot(rise, new Vector2(point.X, point.Z)), normal.Y > 0, rise.Length() <= steepestRise);
    }

    /// <summary>Adds a span to every cell that a convex solid touches, so that thin walls count and small gaps close.</summary>
    void Stamp(ReadOnlySpan<Vector3> corners, ReadOnlySpan<Vector3> edges, ReadOnlySpan<Face> faces, int area, bool intoHull)
    {
        var box = Bounds.Around(corners);
        if (!Maths.IsFinite(box.Centre) || box.Max.Y < least.Y || box.Min.Y > most.Y) return;

        // Seen from above, a cell misses the solid if the normal of one of the solid's edges separates them.
        Span<(Vector2 Axis, float From, float To)> outline = stackalloc (Vector2, float, float)[3];
        var axes = 0;
        foreach (var edge in edges)
        {
            var axis = new Vector2(edge.Z, -edge.X);
            if (Math.Abs(axis.X) < 1e-5f || Math.Abs(axis.Y) < 1e-5f) continue;
            var (from, to) = (float.MaxValue, float.MinValue);
            foreach (var corner in corners)
            {
                var along = axis.X * corner.X + axis.Y * corner.Z;
                (from, to) = (Math.Min(from, along), Math.Max(to, along));
            }
            outline[axes++] = (axis, from - HalfSpread(axis), to + HalfSpread(axis));
        }

        var (firstX, lastX) = Cells(box.Min.X - least.X, box.Max.X - least.X, Width);
        var (firstZ, lastZ) = Cells(box.Min.Z - least.Z, box.Max.Z - least.Z, Depth);
        for (var z = firstZ; z <= lastZ; z++)
        {
            for (var x = firstX; x <= lastX; x++)
            {
                var centre = Origin + new Vector2(x + 0.5f, z + 0.5f) * Cell;
                if (!Touches(outline[..axes], centre)) continue;
                var span = SpanAt(centre, faces, box.Min.Y, box.Max.Y, area);
                var cell = z * Width + x;
                if (intoHull) hull[cell] = hull.TryGetValue(cell, out var other) ? Join(other, span) : span;
                else Insert(cell, span);
            }
        }
    }

    static bool Touches(ReadOnlySpan<(Vector2 Axis, float From, float To)> outline, Vector2 centre)
    {
        foreach (var (axis, from, to) in outline)
            if (Vector2.Dot(axis, centre) is var along && (along < from || along > to)) return false;
        return true;
    }

    Span SpanAt(Vector2 centre, ReadOnlySpan<Face> faces, float lowest, float highest, int area)
    {
        var span = new Span(lowest, float.MaxValue, default, false, area);
        foreach (var face in faces)
        {
            var height = face.Height + Vector2.Dot(face.Rise, centre);
            if (!face.Above) span.Bottom = Math.Max(span.Bottom, height - HalfSpread(face.Rise));
            // A floor's height is taken in the middle of its cell, a wall's at its highest point.
            else if ((face.Flat ? height : height + HalfSpread(face.Rise)) is var top && top < span.Top)
            {
                span.Top = top;
                span.Rise = face.Rise;
                span.Flat = face.Flat;
            }
        }
        span.Top = Math.Clamp(span.Top, lowest, highest);
        span.Bottom = Math.Min(span.Bottom, span.Top);
        return span;
    }

    /// <summary>How much a linear function changes from the middle of a cell to its farthest corner.</summary>
    float HalfSpread(Vector2 gradient) => (Math.Abs(gradient.X) + Math.Abs(gradient.Y)) * Cell / 2;

    // A solid that ends on a grid line does not touch the cell beyond it.
    (int First, int Last) Cells(float from, float to, int count)
    {
        var start = MathF.Floor(from / Cell + 1e-3f);
        return ((int)Math.Clamp(start, 0, count), (int)Math.Clamp(Math.Max(MathF.Floor(to / Cell - 1e-3f), start), -1, count - 1));
    }

    void Insert(int cell, Span span)
    {
        var before = -1;
        var at = first[cell];
        for (; at >= 0 && spans[at].Bottom <= span.Top; at = spans[at].Next)
        {
            if (spans[at].Top < span.Bottom) before = at;
            else span = Join(spans[at], span);
        }
        spans.Add(span with { Next = at });
        if (before < 0) first[cell] = spans.Count - 1;
        else CollectionsMarshal.AsSpan(spans)[before].Next = spans.Count - 1;
    }

    /// <summary>
    /// Merges two spans. The higher top is the surface; of two level ones a floor wins over a wall, and then the higher area.
    /// </summary>
    static Span Join(Span one, Span other)
    {
        var otherOnTop = Math.Abs(one.Top - other.Top) > SameTop ? other.Top > one.Top
            : one.Flat != other.Flat ? other.Flat : other.Area > one.Area;
        return (otherOnTop ? other : one) with { Bottom = Math.Min(one.Bottom, other.Bottom) };
    }
}
