namespace KZ.Content;

/// <summary>The paints of the toy zoo: a step calmer than the crews' colours.</summary>
static class Paints
{
    public static readonly Colour
        Cream = new(0.86f, 0.80f, 0.69f), Butter = new(0.86f, 0.72f, 0.42f), Rose = new(0.80f, 0.51f, 0.48f), Sage = new(0.48f, 0.65f, 0.52f),
        Slate = new(0.42f, 0.55f, 0.70f), Lilac = new(0.59f, 0.51f, 0.71f), Teal = new(0.31f, 0.56f, 0.58f), Clay = new(0.80f, 0.53f, 0.36f),
        Beech = new(0.78f, 0.63f, 0.46f), Walnut = new(0.50f, 0.36f, 0.27f), Leaf = new(0.36f, 0.56f, 0.38f), Ink = new(0.17f, 0.13f, 0.2f);

    /// <summary>The bright ones in turn, for rows of blocks, flags and books.</summary>
    public static Colour Bright(int number) => (number % 6) switch { 0 => Rose, 1 => Slate, 2 => Butter, 3 => Teal, 4 => Clay, _ => Lilac };

    /// <summary>The same paint, lighter above 1 and darker below.</summary>
    public static Colour Shade(this Colour colour, float by) => (colour * by).WithAlpha(1);
}
