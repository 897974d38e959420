namespace KZ.Content.Interface;

/// <summary>Paints small pictures from signed distance functions, in pixels: below 0 is inside a shape.</summary>
static class FlatShapes
{
    /// <summary>Makes a texture from a function that gives the colour of each pixel, by its place relative to the middle.</summary>
    public static Texture Paint(string name, int width, int height, Func<Vector2, Colour> colourAt)
    {
        var pixels = new byte[width * height * 4];
        // A headless host shows no pictures, and starts sooner without painting them.
        if (!Application.Headless) Fill();
        return new Texture(width, height, pixels, mips: true) { Name = name, Wrap = Wrap.Clamp };

        void Fill()
        {
            for (var y = 0; y < height; y++)
                for (var x = 0; x < width; x++)
                {
                    var colour = colourAt(new Vector2(x + 0.5f, y + 0.5f) - new Vector2(width, height) / 2);
                    var at = (y * width + x) * 4;
                    pixels[at] = Byte(colour.R);
                    pixels[at + 1] = Byte(colour.G);
                    pixels[at + 2] = Byte(colour.B);
                    pixels[at + 3] = Byte(colour.A);
                }
        }

        static byte Byte(float part) => (byte)MathF.Round(Math.Clamp(part, 0, 1) * 255);
    }

    /// <summary>The signed distance to a rounded rectangle about the origin.</summary>
    public static float Rounded(Vector2 at, Vector2 half, float radius)
    {
        radius = Math.Min(radius, Math.Min(half.X, half.Y));
        var corner = Vector2.Abs(at) - half + new Vector2(radius);
        return Vector2.Max(corner, Vector2.Zero).Length() + Math.Min(Math.Max(corner.X, corner.Y), 0) - radius;
    }

    public static float Segment(Vector2 at, Vector2 from, Vector2 to)
    {
        var (side, way) = (to - from, at - from);
        return (way - side * Math.Clamp(Vector2.Dot(way, side) / side.LengthSquared(), 0, 1)).Length();
    }

    /// <summary>The signed distance to a triangle whose corners run clockwise.</summary>
    public static float Triangle(Vector2 at, Vector2 a, Vector2 b, Vector2 c)
    {
        var nearest = Math.Min(Segment(at, a, b), Math.Min(Segment(at, b, c), Segment(at, c, a)));
        return Right(a, b) && Right(b, c) && Right(c, a) ? -nearest : nearest;

        bool Right(Vector2 from, Vector2 to) => (to.X - from.X) * (at.Y - from.Y) - (to.Y - from.Y) * (at.X - from.X) <= 0;
    }

    /// <summary>The coverage at a distance: solid inside, with an edge as soft as a pixel.</summary>
    public static float Edge(float distance) => Math.Clamp(0.5f - distance, 0, 1);

    public static float Mix(float from, float to, float amount) => from + (to - from) * amount;

    public static float Smooth(float from, float to, float value)
    {
        var part = Math.Clamp((value - from) / (to - from), 0, 1);
        return part * part * (3 - 2 * part);
    }
}
