namespace KZ.Content;

/// <summary>Textures of netting that tile without a seam.</summary>
static class Cloths
{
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
