namespace KZ.Content;

/// <summary>The paints of the toy zoo: a step calmer than the crews' colours.</summary>
static class Paints
{
    public static readonly Colour
        Cream = new(0.80f, 0.76f, 0.68f), Butter = new(0.79f, 0.67f, 0.40f), Rose = new(0.73f, 0.46f, 0.45f), Sage =
            new(0.47f, 0.63f, 0.44f),
        Slate = new(0.38f, 0.51f, 0.67f), Lilac = new(0.53f, 0.46f, 0.67f), Teal = new(0.27f, 0.52f, 0.54f), Brick =
            new(0.73f, 0.49f, 0.35f),
        Beech = new(0.70f, 0.59f, 0.46f), Walnut = new(0.46f, 0.34f, 0.27f), Leaf = new(0.33f, 0.54f, 0.35f), Ink = new(0.17f, 0.13f, 0.2f);

    /// <summary>The bright ones in turn, for rows of blocks, flags and books.</summary>
    public static Colour Bright(int number) =>
        (number % 6) switch { 0 => Rose, 1 => Slate, 2 => Butter, 3 => Teal, 4 => Brick, _ => Lilac };

    /// <summary>The same paint, lighter above 1 and darker below.</summary>
    public static Colour Shade(this Colour colour, float by) => (colour * by).WithAlpha(1);
}
