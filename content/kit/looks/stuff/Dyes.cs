namespace KZ.Content;

/// <summary>The palette of the toys. Its colours are less saturated than those of the crews.</summary>
public static class Dyes
{
    public static readonly Colour
        White = new(0.84f, 0.83f, 0.80f), Cream = new(0.82f, 0.76f, 0.64f), Butter = new(0.84f, 0.73f, 0.42f),
        Ochre = new(0.78f, 0.59f, 0.27f), Honey = new(0.79f, 0.62f, 0.38f), Apricot = new(0.85f, 0.62f, 0.44f),
        Coral = new(0.80f, 0.43f, 0.36f), Brick = new(0.66f, 0.36f, 0.28f), Cherry = new(0.64f, 0.25f, 0.27f),
        Rose = new(0.75f, 0.47f, 0.48f), Pink = new(0.85f, 0.64f, 0.65f), Lilac = new(0.58f, 0.50f, 0.70f),
        Plum = new(0.29f, 0.14f, 0.29f), Navy = new(0.21f, 0.27f, 0.44f), Slate = new(0.39f, 0.50f, 0.65f),
        Sky = new(0.55f, 0.70f, 0.81f), Frost = new(0.66f, 0.80f, 0.87f), Teal = new(0.25f, 0.53f, 0.55f),
        Mint = new(0.58f, 0.75f, 0.68f), Sage = new(0.52f, 0.64f, 0.50f), Moss = new(0.42f, 0.56f, 0.33f),
        Pine = new(0.24f, 0.42f, 0.32f), Sand = new(0.80f, 0.69f, 0.50f), Beech = new(0.77f, 0.63f, 0.46f),
        Kraft = new(0.69f, 0.54f, 0.37f), Cocoa = new(0.53f, 0.38f, 0.29f), Walnut = new(0.41f, 0.29f, 0.22f),
        Silver = new(0.74f, 0.76f, 0.79f), Pebble = new(0.54f, 0.55f, 0.60f), Ink = new(0.15f, 0.13f, 0.18f);

    /// <summary>Cycles through six colours that go together: for rows of blocks, flags and books.</summary>
    public static Colour InTurn(int number) =>
        ((number % 6 + 6) % 6) switch { 0 => Coral, 1 => Slate, 2 => Butter, 3 => Teal, 4 => Apricot, _ => Lilac };

    /// <summary>The same dye, lighter above 1 and darker below.</summary>
    public static Colour Toned(this Colour dye, float by) => (dye * by).WithAlpha(dye.A);
}
