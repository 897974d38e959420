using StbImageWriteSharp;

namespace Toybox;

/// <summary>Pixels in memory, such as those of a drawn picture: four bytes each, row 0 at the bottom.</summary>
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

    /// <summary>Reads a picture file.</summary>
    public static Picture Load(string path)
    {
        var image = StbImageSharp.ImageResult.FromMemory(File.ReadAllBytes(path), StbImageSharp.ColorComponents.RedGreenBlueAlpha);
        return new Picture(image.Width, image.Height, Texture.Flip(image.Data, image.Width));
    }

    /// <summary>Puts pictures of one size side by side into one, row below row.</summary>
    public static Picture Sheet(IReadOnlyList<Picture> pictures, int mostColumns)
    {
        var (width, height) = (pictures[0].Width, pictures[0].Height);
        var columns = Math.Min(pictures.Count, mostColumns);
        var rows = (pictures.Count + columns - 1) / columns;
        var sheet = new byte[columns * width * rows * height * 4];
        for (var i = 0; i < pictures.Count; i++)
        {
            // Pictures begin at the bottom, the sheet at the top.
            var (left, bottom) = (i % columns * width, (rows - 1 - i / columns) * height);
            for (var y = 0; y < height; y++)
                Array.Copy(pictures[i].Pixels, y * width * 4, sheet, ((bottom + y) * columns * width + left) * 4, width * 4);
        }
        return new Picture(columns * width, rows * height, sheet);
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
