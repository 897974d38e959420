using KZ.UI;
using static KZ.Content.Interface.FlatShapes;

namespace KZ.Content.Interface;

/// <summary>
/// Draws the pictures of buttons, sticks, keys and the mouse, in the puffy style of the interface. Two pixels make a unit.
/// </summary>
static class Glyphs
{
    /// <summary>One control: its width in pixels, and its colour at a point relative to its middle.</summary>
    public readonly record struct Layer(int Width, Func<Vector2, Colour> ColourAt);

    const int Height = 104, Gap = 8, Rim = 4;
    const float Half = Height / 2f, Lip = 4;

    public static Colour Cream => new(0.98f, 0.95f, 0.9f);

    /// <summary>A sprite of controls side by side.</summary>
    public static Sprite Of(params Layer[] layers)
    {
        var width = layers.Sum(static layer => layer.Width + Gap) - Gap;
        return new Sprite(Paint("Glyph", width + 2 * Rim, Height + 2 * Rim, ColourAt), pixelsPerUnit: 2) { Rim = Rim };

        Colour ColourAt(Vector2 at)
        {
            var x = at.X + width / 2f;
            var index = 0;
            for (; index < layers.Length - 1 && x > layers[index].Width + Gap / 2f; index++) x -= layers[index].Width + Gap;
            return layers[index].ColourAt(at with { X = x - layers[index].Width / 2f });
        }
    }

    public static Layer Letter(string letter, Colour colour) => Face(colour, Lettering(letter, 78, out _));

    public static Layer Cross(Colour colour) =>
        Face(colour, static at => Stroke(Segment(Vector2.Abs(at), Vector2.Zero, new Vector2(18))));

    public static Layer Circle(Colour colour) => Face(colour, static at => Stroke(at.Length() - 22));

    public static Layer Square(Colour colour) => Face(colour, static at => Stroke(Rounded(at, new Vector2(19), 3)));

    public static Layer Peak(Colour colour) => Face(colour, static at => Stroke(Triangle(at, new(-22, -14), new(0, 24), new(22, -14))));

    /// <summary>The small button left of a pad's middle.</summary>
    public static Layer Select() => Cap(112, Cream, static at => Rounded(at, new Vector2(56, 34), 34),
        static at => Edge(new Vector2(MathF.Abs(MathF.Abs(at.X) - 13) - 13, at.Y).Length() - 8));

    /// <summary>A shoulder button, rounder on its outer side: -1 is the left one, 1 the right.</summary>
    public static Layer Shoulder(string name, int side) =>
        Cap(112, Cream, at => Rounded(at, new Vector2(56, 42), at.Y > 0 && at.X * side > 0 ? 42 : 14), Lettering(name, 56, out _));

    /// <summary>A stick with arrows along the axis on which it is pushed; without an axis it is pressed in.</summary>
    public static Layer Stick(string letter, Vector2 axis)
    {
        var lettering = Lettering(letter, 54, out _);
        return Face(Cream, at =>
        {
            if (axis == Vector2.Zero) return Math.Max(lettering(at), Edge(MathF.Abs(at.Length() - 34) - 3.5f));
            var along = Vector2.Abs(axis.X != 0 ? at : new Vector2(at.Y, at.X));
            return Math.Max(lettering(at), Edge(Triangle(along, new(28, -9), new(28, 9), new(38, 0)) - 3));
        });
    }

    public static Layer Key(string name)
    {
        var size = name.Length > 1 ? 54 : char.IsLetter(name[0]) ? 70 : 120;
        var lettering = Lettering(name, size, out var written);
        var width = Math.Max(96, written + 48);
        var drop = new Vector2(0, KeyCaps.Drop(name, size));
        return Cap(width, Cream, at => Rounded(at, new Vector2(width / 2f, 48), 24), at => lettering(at + drop));
    }

    /// <summary>The mouse with its left button marked.</summary>
    public static Layer Mouse() => Cap(76, Cream, static at => Rounded(at, new Vector2(38, Half), 38), static at => Math.Max(
        Edge(Math.Min(Segment(at, new(-40, 0), new(40, 0)), Segment(at, Vector2.Zero, new(0, 50))) - 2.5f),
        Edge(Math.Max(Rounded(at, new Vector2(31, 42), 31), Math.Max(at.X, -at.Y)))));

    /// <summary>A slash between the controls for two things, like that in the prompt's words.</summary>
    public static Layer Slash() => new(36, static at => Cream.WithAlpha(Edge(Segment(at, new(-9, -28), new(9, 28)) - 4)));

    static Layer Face(Colour colour, Func<Vector2, float> ink) => Cap(Height, colour, static at => at.Length() - Half, ink);

    /// <summary>The base of a control: a body with a darker lip below, and ink on its face.</summary>
    static Layer Cap(int width, Colour colour, Func<Vector2, float> body, Func<Vector2, float> ink) => new(width, at =>
    {
        var face = Edge(Math.Max(body(at), body(at - new Vector2(0, 2 * Lip))));
        var lit = colour * Mix(0.66f, Mix(0.93f, 1, Smooth(-40, 40, at.Y)), face);
        return Colour.Lerp(lit, HouseStyle.Ink, ink(at - new Vector2(0, Lip)) * face).WithAlpha(Edge(body(at)));
    });

    static float Stroke(float distance) => Edge(MathF.Abs(distance) - 5.5f);

    static Func<Vector2, float> Lettering(string text, float pixels, out int width)
    {
        var written = Fonts.Default!.Rasterise(text, pixels);
        width = written.Width;
        return at => written[(int)MathF.Floor(at.X + written.Width / 2f), (int)MathF.Floor(written.Height / 2f - at.Y)];
    }
}
