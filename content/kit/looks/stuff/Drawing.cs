namespace KZ.Content;

/// <summary>
/// A small clear canvas for the picture of a <see cref="Print"/>. It reaches from -1 to 1, with y up; later marks cover earlier ones.
/// </summary>
public sealed class Drawing
{
    const int Size = 256;
    const float Pixel = 2f / Size;

    // The colours are multiplied by their alpha, or the clear pixels would darken the picture's edges from afar.
    readonly Vector4[] pixels = new Vector4[Size * Size];

    Vector2 middle;

    /// <summary>Makes the canvas show the part of a larger picture round a point, for a picture that spans several pieces.</summary>
    public Drawing CentredOn(Vector2 point)
    {
        middle = point;
        return this;
    }

    /// <summary>Covers the whole canvas.</summary>
    public Drawing Ground(Colour colour) => Mark(middle - Vector2.One, middle + Vector2.One, colour, static _ => -1);

    public Drawing Disc(Vector2 centre, float radius, Colour colour) => Oval(centre, new Vector2(radius), colour);

    public Drawing Oval(Vector2 centre, Vector2 radii, Colour colour) =>
        Mark(centre - radii, centre + radii, colour, point => (((point - centre) / radii).Length() - 1) * Math.Min(radii.X, radii.Y));

    public Drawing Box(Vector2 centre, Vector2 size, Colour colour, float round = 0) =>
        Mark(centre - size / 2, centre + size / 2, colour, point =>
    {
        var over = Vector2.Abs(point - centre) - size / 2 + new Vector2(round);
        return Vector2.Max(over, Vector2.Zero).Length() + Math.Min(Math.Max(over.X, over.Y), 0) - round;
    });

    /// <summary>Fills a closed outline, scaled and then moved.</summary>
    public Drawing Fill(Vector2[] outline, Colour colour, Vector2 at = default, float scale = 1)
    {
        Vector2[] points = [.. outline.Append(outline[0]).Select(point => at + point * scale)];
        return Mark(points.Aggregate(Vector2.Min), points.Aggregate(Vector2.Max), colour,
            point => Distance(points, point) * (Encloses(points, point) ? -1 : 1));
    }

    /// <summary>Draws a stroke with round ends through some points.</summary>
    public Drawing Line(Vector2[] points, float width, Colour colour) =>
        Mark(points.Aggregate(Vector2.Min) - new Vector2(width), points.Aggregate(Vector2.Max) + new Vector2(width), colour,
            point => Distance(points, point) - width / 2);

    /// <summary>Draws a stroke along a circle between two angles, in degrees anticlockwise from the right.</summary>
    public Drawing Arc(Vector2 centre, float radius, float from, float to, float width, Colour colour) => Line(
    [
        .. Enumerable.Range(0, 21).Select(i => MathF.SinCos(float.Lerp(from, to, i / 20f) * Maths.ToRadians))
            .Select(way => centre + new Vector2(way.Cos, way.Sin) * radius),
    ], width, colour);

    internal Texture ToTexture(string name)
    {
        var bytes = new byte[pixels.Length * 4];
        for (var i = 0; i < bytes.Length; i++) bytes[i] = (byte)(Math.Clamp(pixels[i / 4][i % 4], 0, 1) * 255 + 0.5f);
        return new Texture(Size, Size, bytes, mips: true) { Name = name };
    }

    Drawing Mark(Vector2 least, Vector2 most, Colour colour, Func<Vector2, float> outside)
    {
        (least, most) = (least - middle, most - middle);
        for (var y = Index(least.Y - Pixel); y <= Index(most.Y + Pixel); y++)
        {
            for (var x = Index(least.X - Pixel); x <= Index(most.X + Pixel); x++)
            {
                var cover = Math.Clamp(0.5f - outside(new Vector2(x + 0.5f, y + 0.5f) * Pixel - Vector2.One + middle) / Pixel, 0, 1);
                pixels[y * Size + x] = Vector4.Lerp(pixels[y * Size + x], colour.WithAlpha(1), cover * colour.A);
            }
        }
        return this;

        static int Index(float place) => Math.Clamp((int)((place + 1) / Pixel), 0, Size - 1);
    }

    static float Distance(Vector2[] line, Vector2 point)
    {
        var least = float.MaxValue;
        for (var i = 1; i < line.Length; i++)
        {
            Vector2 way = line[i] - line[i - 1], off = point - line[i - 1];
            least = Math.Min(least, (off - way * Math.Clamp(Vector2.Dot(off, way) / Math.Max(way.LengthSquared(), 1e-9f), 0, 1))
                .LengthSquared());
        }
        return MathF.Sqrt(least);
    }

    static bool Encloses(Vector2[] line, Vector2 point)
    {
        var inside = false;
        for (var i = 1; i < line.Length; i++)
        {
            var (a, b) = (line[i - 1], line[i]);
            inside ^= a.Y > point.Y != b.Y > point.Y && point.X < float.Lerp(a.X, b.X, (point.Y - a.Y) / (b.Y - a.Y));
        }
        return inside;
    }
}
