namespace Toybox;

/// <summary>The coverage of a line of text, cut to its visible part: for letters that are painted into textures.</summary>
public sealed class TextMask(int width, int height)
{
    readonly byte[] coverage = new byte[width * height];

    public int Width => width;
    public int Height => height;

    /// <summary>The coverage of a pixel from 0 to 1, counted from the upper left; 0 outside.</summary>
    public float this[int x, int y] => (uint)x < width && (uint)y < height ? coverage[y * width + x] / 255f : 0;

    internal void Add(byte[] glyph, int glyphWidth, int left, int top)
    {
        for (var i = 0; i < glyph.Length; i++)
        {
            ref var pixel = ref coverage[(top + i / glyphWidth) * width + left + i % glyphWidth];
            pixel = Math.Max(pixel, glyph[i]);
        }
    }
}
