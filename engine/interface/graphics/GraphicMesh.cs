namespace Toybox;

/// <summary>The vertices of a graphic: as it drew them, and as they are on the canvas, tinted and clipped.</summary>
sealed class GraphicMesh
{
    [KeptOnReset("numbers that never change")] static int[] pattern = [];

    QuadVertex[] shape = [], placed = [];
    Pen.Stretch[] stretches = [], placedStretches = [];
    int count, stacked, stretchCount, placedCount, placedStretchCount;

    /// <summary>The pixels in a unit for which the shape was drawn.</summary>
    public float Density { get; private set; }

    /// <summary>The pixels in a unit at the last check.</summary>
    public float SeenDensity;

    public Matrix4x4 Matrix { get; private set; }
    public float Opacity { get; private set; }
    public int ClipVersion { get; private set; }

    public void Take(Pen pen)
    {
        Density = pen.Density;
        count = pen.Count;
        stacked = pen.Stacked;
        stretchCount = pen.Stretches.Count;
        if (shape.Length < count) shape = new QuadVertex[Math.Max(count, shape.Length * 2)];
        if (stretches.Length < stretchCount) stretches = new Pen.Stretch[stretchCount];
        Array.Copy(pen.Vertices, shape, count);
        pen.Stretches.CopyTo(stretches);
    }

    /// <summary>Converts the shape to the canvas.</summary>
    /// <param name="shift">Aligns the shape with whole pixels.</param>
    public void Place(in Matrix4x4 matrix, Colour tint, float opacity, ClipRegion? clip, Vector3 shift)
    {
        Matrix = matrix;
        Opacity = opacity;
        ClipVersion = clip?.Version ?? 0;
        placedCount = placedStretchCount = 0;
        if (placedStretches.Length < stretchCount) placedStretches = new Pen.Stretch[stretchCount];
        if (opacity <= 0 || tint.A <= 0) return;

        tint = tint.WithAlpha(tint.A * opacity);
        // An outline's copies overlap and would show through the faded graphic as a dark blot, so they fade much faster. An outline
        // keeps its own colour, whatever that of the graphic.
        var faint = Colour.White.WithAlpha(MathF.Pow(tint.A, 7));
        var at = 0;
        Span<QuadVertex> room = stackalloc QuadVertex[ClipRegion.MostVertices];
        for (var i = 0; i < stretchCount; i++)
        {
            for (; at < stretches[i].End; at += 4)
            {
                if (placedCount + ClipRegion.MostVertices > placed.Length) Array.Resize(ref placed, Math.Max(placed.Length * 2, Math.Max(count, ClipRegion.MostVertices)));
                var shade = at < stacked ? faint : tint;
                var four = placed.AsSpan(placedCount, 4);
                for (var corner = 0; corner < 4; corner++)
                {
                    ref readonly var from = ref shape[at + corner];
                    four[corner] = new QuadVertex(Vector3.Transform(from.Position, matrix) + shift, from.Coordinates, from.Colour * shade);
                }
                if (clip is null || clip.Contains(four))
                {
                    placedCount += 4;
                    continue;
                }
                four.CopyTo(room);
                var left = clip.Cut(room);
                // The clipped polygon is a fan, passed on as quads whose last two vertices may coincide.
                for (var corner = 1; corner + 1 < left; corner += 2)
                {
                    placed[placedCount++] = room[0];
                    placed[placedCount++] = room[corner];
                    placed[placedCount++] = room[corner + 1];
                    placed[placedCount++] = room[Math.Min(corner + 2, left - 1)];
                }
            }
            placedStretches[placedStretchCount++] = stretches[i] with { End = placedCount };
        }
    }

    public void AddTo(QuadBatch batch, Material? material)
    {
        if (pattern.Length < placedCount / 4 * 6) Extend(placedCount / 4);
        var start = 0;
        for (var i = 0; i < placedStretchCount; i++)
        {
            var length = placedStretches[i].End - start;
            batch.Add(placed.AsSpan(start, length), pattern.AsSpan(0, length / 4 * 6), placedStretches[i].Texture, material);
            start += length;
        }
    }

    static void Extend(int quads)
    {
        pattern = new int[Math.Max(quads, 64) * 12];
        for (var i = 0; i < pattern.Length / 6; i++)
        {
            pattern[i * 6] = pattern[i * 6 + 3] = i * 4;
            pattern[i * 6 + 1] = i * 4 + 1;
            pattern[i * 6 + 2] = pattern[i * 6 + 4] = i * 4 + 2;
            pattern[i * 6 + 5] = i * 4 + 3;
        }
    }
}
