using StbImageWriteSharp;

namespace Toybox;

/// <summary>Pixels read back from what was drawn: four bytes each, row 0 at the bottom.</summary>
public sealed class Picture(int width, int height, byte[] pixels)
{
    public int Width => width;
    public int Height => height;
    public byte[] Pixels => pixels;

    /// <summary>The colour of a pixel, counted from the lower left.</summary>
    public Colour this[int x, int y]
    {
        get
        {
            var at = (y * width + x) * 4;
            return new Colour(pixels[at] / 255f, pixels[at + 1] / 255f, pixels[at + 2] / 255f, pixels[at + 3] / 255f);
        }
    }

    /// <summary>Writes a PNG file.</summary>
    public void Save(string path) => Files.Replace(path, ToPng());

    /// <param name="quality">From 1 to 100.</param>
    public byte[] ToJpeg(int quality)
    {
        using var stream = new MemoryStream();
        new ImageWriter().WriteJpg(Texture.Flip(pixels, width), width, height, ColorComponents.RedGreenBlueAlpha, stream, quality);
        return stream.ToArray();
    }

    public byte[] ToPng()
    {
        using var stream = new MemoryStream();
        new ImageWriter().WritePng(Texture.Flip(pixels, width), width, height, ColorComponents.RedGreenBlueAlpha, stream);
        return stream.ToArray();
    }
}
