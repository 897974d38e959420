namespace Toybox;

/// <summary>
/// The visible part of a canvas for everything below a <see cref="Toybox.Clip"/>: inside its rectangle and those of all clips
/// above.
/// </summary>
sealed class ClipRegion(Clip source, ClipRegion? above)
{
    /// <summary>The most vertices of a quad that has been cut by nested rectangles.</summary>
    public const int MostVertices = 4 + 4 * 8;

    // The edges as lines: a point is inside where x * X + y * Y + Z is not below 0.
    readonly Vector3[] edges = new Vector3[4];
    int aboveVersion;

    public Clip Source => source;
    public ClipRegion? Above => above;

    /// <summary>Grows whenever the edges change.</summary>
    public int Version { get; private set; } = 1;

    /// <summary>The material that masks by a picture, from this clip or one above.</summary>
    public Material? Material { get; private set; } = above?.Material;

    /// <summary>Updates the edges to the rectangle's place on the canvas.</summary>
    public void Update()
    {
        var area = source.Area!;
        if (source.ByPicture)
        {
            if (source.Update(area.ToCanvas)) Version++;
            Material = source.Material ?? above?.Material;
            if (above is not null && above.Version != aboveVersion) Version++;
            aboveVersion = above?.Version ?? 0;
            return;
        }
        var rect = area.Rect;
        Span<Vector2> corners = [rect.Min, new(rect.X, rect.Y + rect.Height), rect.Max, new(rect.X + rect.Width, rect.Y)];
        var centre = Vector2.Zero;
        for (var i = 0; i < 4; i++)
        {
            var on = Vector3.Transform(new Vector3(corners[i], 0), area.ToCanvas);
            corners[i] = new Vector2(on.X, on.Y);
            centre += corners[i] / 4;
        }
        var changed = above is not null && above.Version != aboveVersion;
        aboveVersion = above?.Version ?? 0;
        for (var i = 0; i < 4; i++)
        {
            var way = corners[(i + 1) % 4] - corners[i];
            var across = new Vector2(way.Y, -way.X);
            var edge = new Vector3(across, -Vector2.Dot(across, corners[i]));
            if (Side(edge, centre) < 0) edge = -edge;
            changed |= edges[i] != edge;
            edges[i] = edge;
        }
        if (changed) Version++;
    }

    /// <summary>Whether a point of the canvas is visible.</summary>
    public bool Contains(Vector2 point)
    {
        for (var at = this; at is not null; at = at.Above)
        {
            if (at.Source.ByPicture)
            {
                if (!at.Source.Contains(point)) return false;
                continue;
            }
            foreach (var edge in at.edges)
                if (Side(edge, point) < 0) return false;
        }
        return true;
    }

    /// <summary>Whether a whole quad is visible.</summary>
    public bool Contains(ReadOnlySpan<QuadVertex> corners)
    {
        for (var at = this; at is not null; at = at.Above)
        {
            if (at.Source.ByPicture) continue;
            foreach (var edge in at.edges)
                foreach (ref readonly var corner in corners)
                    if (Side(edge, new Vector2(corner.Position.X, corner.Position.Y)) < 0) return false;
        }
        return true;
    }

    /// <summary>Clips a quad; gives the number of vertices that are left.</summary>
    public int Cut(Span<QuadVertex> corners)
    {
        Span<QuadVertex> next = stackalloc QuadVertex[MostVertices];
        var count = 4;
        for (var at = this; at is not null; at = at.Above)
        {
            if (at.Source.ByPicture) continue;
            foreach (var edge in at.edges)
            {
                var kept = 0;
                for (var i = 0; i < count; i++)
                {
                    ref var from = ref corners[i];
                    ref var to = ref corners[(i + 1) % count];
                    float a = Side(edge, new Vector2(from.Position.X, from.Position.Y)), b = Side(edge, new Vector2(to.Position.X, to.Position.Y));
                    if (a >= 0 && kept < MostVertices) next[kept++] = from;
                    if (a >= 0 != b >= 0 && kept < MostVertices) next[kept++] = Between(from, to, a / (a - b));
                }
                count = kept;
                next[..count].CopyTo(corners);
                if (count < 3) return 0;
            }
        }
        return count;
    }

    static float Side(Vector3 edge, Vector2 point) => edge.X * point.X + edge.Y * point.Y + edge.Z;

    static QuadVertex Between(in QuadVertex a, in QuadVertex b, float part) => new(
        Vector3.Lerp(a.Position, b.Position, part), Vector2.Lerp(a.Coordinates, b.Coordinates, part), a.Colour + (b.Colour - a.Colour) * part);
}
