using static KZ.Content.Interface.FlatShapes;

namespace KZ.Content.Interface;

/// <summary>
/// Draws the soft shapes of the interface. They are grey, so that a tint gives them their colour; two pixels make a unit.
/// </summary>
static class ToyShapes
{
    const float Detail = 2;

    /// <summary>The transparent pixels round each shape, which keep its edge soft when it is drawn small.</summary>
    const int Rim = 8;

    /// <summary>A puffy button: lit from above, with a darker lip below.</summary>
    public static Sprite Pill() => Draw("Pill", 97, Rim, static at =>
    {
        var body = Rounded(at, new Vector2(97), 96);
        var face = Rounded(at - new Vector2(0, 6), new Vector2(97, 91), 91);
        var light = 0.9f + 0.1f * Smooth(-70, 90, at.Y);
        // A soft gleam runs along the upper edge.
        var gleam = Smooth(-26, -12, face) * (1 - Smooth(-12, -5, face)) * Smooth(20, 80, at.Y);
        var shade = Mix(0.7f, Mix(light, 1, gleam), Edge(face));
        return new Colour(shade, shade, shade, Edge(body));
    });

    /// <summary>The background of a page: a puffy rim round a calm face, and a soft shadow.</summary>
    public static Sprite Panel() => Draw("Panel", 114, 30, static at =>
    {
        var body = Rounded(at, new Vector2(114), 96);
        var top = Rounded(at - new Vector2(0, 5), new Vector2(114, 109), 92);
        var face = Rounded(at - new Vector2(0, 4), new Vector2(102, 98), 84);
        var shadow = Rounded(at + new Vector2(0, 8), new Vector2(112), 96);
        var rim = Mix(0.86f, 1, Smooth(-80, 110, at.Y));
        var shade = Mix(0.6f, Mix(rim, 0.72f, Edge(face)), Edge(top));
        var dark = 0.45f * MathF.Pow(1 - Smooth(-4, 29, shadow), 2);
        var inside = Edge(body);
        return new Colour(shade * inside, shade * inside, shade * inside, Mix(dark, 1, inside));
    });

    /// <summary>A hollow for lists: darker above, lit below.</summary>
    public static Sprite Well() => Hollow("Well", 61, 56);

    /// <summary>A hollow with round ends, for fields and tracks.</summary>
    public static Sprite Slot() => Hollow("Slot", 97, 96);

    /// <summary>A thick line round whatever is selected.</summary>
    public static Sprite Ring() => Draw("Ring", 107, Rim, static at =>
    {
        var outer = Rounded(at, new Vector2(107), 106);
        return new Colour(1, 1, 1, Edge(outer) * Edge(-outer - 12));
    });

    /// <summary>The round handle of a slider.</summary>
    public static Sprite Knob() => Draw("Knob", 61, Rim, static at =>
    {
        var face = (at - new Vector2(0, 5)).Length() - 54;
        var gleam = 1 - Smooth(8, 26, (at - new Vector2(-16, 24)).Length());
        var shade = Mix(0.68f, Mix(0.92f, 1, gleam), Edge(face));
        return new Colour(shade, shade, shade, Edge(at.Length() - 61));
    });

    public static Sprite Circle() => Draw("Circle", 125, 3, static at => new Colour(1, 1, 1, Edge(at.Length() - 125)));

    /// <summary>A rounded triangle that points to the right.</summary>
    public static Sprite Arrow() =>
        Draw("Arrow", 40, Rim, static at => new Colour(1, 1, 1, Edge(Triangle(at, new(-18, -24), new(-18, 24), new(22, 0)) - 14)));

    /// <summary>A small plate with a dark edge, which stands out over any stage.</summary>
    public static Sprite Tag() => Draw("Tag", 57, Rim, static at => Edged(Rounded(at, new Vector2(57), 56), 8));

    /// <summary>The point below a tag. It is open at the top, where it joins the tag.</summary>
    public static Sprite Tip() => new(Paint("Tip", 78, 51, static at => Edged(Triangle(at, new(-46, 48), new(46, 48), new(0, -14)) - 9, 8.5f)));

    static Colour Edged(float distance, float edge)
    {
        var shade = Mix(0.22f, 1, Edge(distance + edge));
        return new Colour(shade, shade, shade, Edge(distance));
    }

    static Sprite Hollow(string name, int half, float radius) => Draw(name, half, Rim, at =>
    {
        var body = Rounded(at, new Vector2(half), radius);
        var shade = Mix(1, 0.72f, (1 - Smooth(-16, 0, -body - 2)) * Smooth(-10, 50, at.Y));
        return new Colour(shade, shade, shade, Edge(body));
    });

    /// <summary>
    /// Makes a sprite from a function that gives the colour of each point, by its place relative to the middle. Only the very middle is
    /// stretched.
    /// </summary>
    static Sprite Draw(string name, int half, int rim, Func<Vector2, Colour> colourAt)
    {
        var size = (half + rim) * 2;
        return new Sprite(Paint(name, size, size, colourAt), border: new Padding(half + rim - 2), pixelsPerUnit: Detail) { Rim = rim };
    }
}
