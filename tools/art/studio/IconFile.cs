/*
 * Builds an ICO file in memory: a header, a table with one entry per size, then the PNG pictures
 * that the entries point to.
 */
namespace KZ.Art;

/// <summary>Writes the icon of a program: one picture in each size that Windows asks for.</summary>
static class IconFile
{
    static ReadOnlySpan<int> Sizes => [16, 24, 32, 48, 64, 256];

    public static byte[] Write(Sheet sheet)
    {
        // The type matters: BinaryWriter writes a short as the two bytes that each of these fields
        // takes.
        const short Icon = 1, Planes = 1, BitsOfPixel = 32;
        using var file = new MemoryStream();
        using var to = new BinaryWriter(file);
        var pictures = Array.ConvertAll(Sizes.ToArray(), size => (Size: size, Png: SmallPng.Write(sheet.Scaled(size).ToPicture())));
        to.Write([0, 0]);
        to.Write(Icon);
        to.Write((short)pictures.Length);
        // The first picture follows the 6-byte header and the 16-byte entries: 6 + 16 * 6 = 102.
        var at = 6 + 16 * pictures.Length;
        foreach (var (size, png) in pictures)
        {
            // 256 is written as 0.
            to.Write([(byte)size, (byte)size, 0, 0]);
            to.Write(Planes);
            to.Write(BitsOfPixel);
            to.Write(png.Length);
            to.Write(at);
            at += png.Length;
        }
        // Must keep the order of the table, whose offsets add up the lengths before.
        foreach (var (_, png) in pictures) to.Write(png);
        return file.ToArray();
    }
}
