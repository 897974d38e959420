namespace KZ.Content.Interface;

/// <summary>Draws the soft shapes of the interface. They are grey, so that a tint gives them their colour; two pixels make a unit.</summary>
static class ToyShapes
{
    const float Detail = 2;

    /// <summary>A puffy button: lit from above, with a darker lip below.</summary>
    public static Sprite Pill() => Draw("Pill", 200, 98, static at =>
    {
        var body = Rounded(at, new Vector2(100), new Vector2(97), 96);
        var lip = Rounded(at, new Vector2(100, 106), new Vector2(97, 91), 91);
        var light = 0.9f + 0.1f * Smooth(-70, 90, at.Y - 100);
        // A soft gleam along the upper edge.
        var gleam = Smooth(-26, -12, lip) * (1 - Smooth(-12, -5, lip)) * Smooth(20, 80, at.Y - 100);
        var shade = Mix(0.7f, Mix(light, 1, gleam), Edge(lip));
        return new Colour(shade, shade, shade, Edge(body));
    });

    /// <summary>The plate that a page lies on: a puffy rim around a calm face, and a soft shadow.</summary>
    public static Sprite Panel() => Draw("Panel", 288, 142, static at =>
    {
        var middle = new Vector2(144);
        var body = Rounded(at, middle, new Vector2(114), 96);
        var lip = Rounded(at, middle + new Vector2(0, 5), new Vector2(114, 109), 92);
        var face = Rounded(at, middle + new Vector2(0, 4), new Vector2(102, 98), 84);
        var shadow = Rounded(at, middle - new Vector2(0, 8), new Vector2(112), 96);
        var rim = Mix(0.86f, 1, Smooth(-80, 110, at.Y - 144));
        var shade = Mix(0.6f, Mix(rim, 0.72f, Edge(face)), Edge(lip));
        var dark = 0.45f * MathF.Pow(1 - Smooth(-4, 29, shadow), 2);
        var inside = Edge(body);
        return new Colour(shade * inside, shade * inside, shade * inside, Mix(dark, 1, inside));
    });

    /// <summary>A hollow for lists: darker above, lit below.</summary>
    public static Sprite Well() => Hollow("Well", 128, 56);

    /// <summary>The same with round ends, for fields and tracks.</summary>
    public static Sprite Slot() => Hollow("Slot", 200, 96);

    static Sprite Hollow(string name, int size, float radius) => Draw(name, size, size / 2 - 2, at =>
    {
        at -= new Vector2(size / 2f);
        var body = Rounded(at, Vector2.Zero, new Vector2(size / 2f - 3), radius);
        var shade = Mix(1, 0.72f, (1 - Smooth(-16, 0, -body - 2)) * Smooth(-10, 50, at.Y));
        return new Colour(shade, shade, shade, Edge(body));
    });

    /// <summary>A thick line around whatever is selected.</summary>
    public static Sprite Ring() => Draw("Ring", 220, 108, static at =>
    {
        var outer = Rounded(at, new Vector2(110), new Vector2(107), 106);
        return new Colour(1, 1, 1, Edge(outer) * Edge(-outer - 11));
    });

    public static Sprite Knob() => Draw("Knob", 128, 0, static at =>
    {
        var body = (at - new Vector2(64)).Length() - 61;
        var face = (at - new Vector2(64, 69)).Length() - 54;
        var gleam = 1 - Smooth(8, 26, (at - new Vector2(48, 88)).Length());
        var shade = Mix(0.68f, Mix(0.92f, 1, gleam), Edge(face));
        return new Colour(shade, shade, shade, Edge(body));
    });

    public static Sprite Circle() => Draw("Circle", 256, 0, static at => new Colour(1, 1, 1, Edge((at - new Vector2(128)).Length() - 126)));

    /// <summary>A rounded triangle that points to the right.</summary>
    public static Sprite Arrow() => Draw("Arrow", 96, 0, static at =>
    {
        // The distance to a triangle, made larger by a round pen.
        ReadOnlySpan<Vector2> corners = [new(30, 24), new(30, 72), new(70, 48)];
        var nearest = float.MaxValue;
        var inside = true;
        for (var i = 0; i < 3; i++)
        {
            var (from, to) = (corners[i], corners[(i + 1) % 3]);
            var (side, way) = (to - from, at - from);
            nearest = Math.Min(nearest, (way - side * Math.Clamp(Vector2.Dot(way, side) / side.LengthSquared(), 0, 1)).Length());
            inside &= side.X * way.Y - side.Y * way.X <= 0;
        }
        return new Colour(1, 1, 1, Edge((inside ? -nearest : nearest) - 14));
    });

    static Sprite Draw(string name, int size, float border, Func<Vector2, Colour> colourAt)
    {
        var pixels = new byte[size * size * 4];
        for (var y = 0; y < size; y++)
            for (var x = 0; x < size; x++)
            {
                var colour = colourAt(new Vector2(x + 0.5f, y + 0.5f));
                var at = (y * size + x) * 4;
                pixels[at] = Byte(colour.R);
                pixels[at + 1] = Byte(colour.G);
                pixels[at + 2] = Byte(colour.B);
                pixels[at + 3] = Byte(colour.A);
            }
        var texture = new Texture(size, size, pixels, mips: true) { Name = name, Wrap = Wrap.Clamp };
        return new Sprite(texture, border: new Padding(border), pixelsPerUnit: Detail);

        static byte Byte(float part) => (byte)MathF.Round(Math.Clamp(part, 0, 1) * 255);
    }

    /// <summary>How far a point lies outside a rounded rectangle; below 0 inside.</summary>
    static float Rounded(Vector2 at, Vector2 middle, Vector2 half, float radius)
    {
        radius = Math.Min(radius, Math.Min(half.X, half.Y));
        var corner = Vector2.Abs(at - middle) - half + new Vector2(radius);
        return Vector2.Max(corner, Vector2.Zero).Length() + Math.Min(Math.Max(corner.X, corner.Y), 0) - radius;
    }

    /// <summary>Solid inside, with an edge as soft as a pixel.</summary>
    static float Edge(float distance) => Math.Clamp(0.5f - distance, 0, 1);

    static float Mix(float from, float to, float amount) => from + (to - from) * amount;

    static float Smooth(float from, float to, float value)
    {
        var part = Math.Clamp((value - from) / (to - from), 0, 1);
        return part * part * (3 - 2 * part);
    }
}
