namespace KZ.Content;

/// <summary>Small pictures of woven and pressed stuff that repeat without a seam.</summary>
static class Cloths
{
    /// <summary>Two mown stripes of green felt.</summary>
    public static Texture Felt()
    {
        const int size = 256;
        var (dice, fibres) = (new Dice(2), new float[size * size]);
        for (var fibre = 0; fibre < 9000; fibre++)
        {
            var (place, way, shade) = (new Vector2(dice.Unit() + 1, dice.Unit() + 1) * size, dice.InCircle(), dice.Range(-0.045f, 0.05f));
            for (var i = 0; i < 9; i++, place += way) fibres[(int)place.Y % size * size + (int)place.X % size] += shade;
        }
        return Paint("Felt", size, (x, y) => new Colour(0.29f, 0.46f, 0.34f).Shade((x < size / 2 ? 1 : 1.09f) + fibres[y * size + x]));
    }

    /// <summary>One check of a table cloth, with its threads.</summary>
    public static Texture Gingham() => Paint("Gingham", 64, static (x, y) =>
        Colour.Lerp(new(0.8f, 0.79f, 0.76f), new(0.74f, 0.66f, 0.48f), (x / 32 + y / 32) / 2f)
            .Shade((x / 2 + y / 2) % 2 == 0 ? 1 : 0.965f));

    /// <summary>One mesh of a net, knotted at its corners and in its middle.</summary>
    public static Texture Net() => Paint("Net", 64, static (x, y) =>
        Colour.White.WithAlpha(Math.Clamp(3.2f - Math.Min(Math.Abs(x - y), Math.Abs(x + y - 63)), 0, 1)));

    static Texture Paint(string name, int size, Func<int, int, Colour> colourAt)
    {
        var pixels = new byte[size * size * 4];
        for (var i = 0; i < size * size; i++)
        {
            var colour = Vector4.Clamp(colourAt(i % size, i / size), Vector4.Zero, Vector4.One) * 255;
            for (var channel = 0; channel < 4; channel++) pixels[i * 4 + channel] = (byte)colour[channel];
        }
        return new Texture(size, size, pixels, mips: true) { Name = name, Wrap = Wrap.Repeat };
    }
}
