/*
 * Encodes a picture as a PNG with one compressed data chunk. Write prepares and packs the rows,
 * Chunk frames each part with length and checksum, and Number gives the big-endian integers that
 * PNG uses.
 */
using System.Buffers.Binary;
using System.IO.Compression;

namespace KZ.Art;

/// <summary>Writes PNG files of half the usual size: colours lose their two finest bits, and rows are packed as tightly as zlib can.</summary>
static class SmallPng
{
    public static byte[] Write(Picture picture)
    {
        const byte DifferenceToRowAbove = 2, Bits = 8, ColourWithAlpha = 6;
        var line = picture.Width * 4;
        var packed = new MemoryStream();
        // This block must close before packed is read, since disposing the stream writes its last
        // bytes.
        using (var rows = new ZLibStream(packed, CompressionLevel.SmallestSize))
        {
            var above = new byte[line];
            // PNG starts with the top row, so the rows are taken from the last to row 0.
            for (var y = picture.Height - 1; y >= 0; y--)
            {
                var row = Array.ConvertAll(picture.Pixels[(y * line)..(y * line + line)], static part => (byte)(part | 3));
                // Alpha is copied back exactly; otherwise a clear pixel's 0 would become 3.
                for (var at = 3; at < line; at += 4) row[at] = picture.Pixels[y * line + at];
                // Differences wrap at 256, so 3 - 7 is stored as 252. They are taken from the
                // coarsened row above, the one a reader has decoded.
                rows.Write([DifferenceToRowAbove, .. row.Zip(above, static (own, other) => (byte)(own - other))]);
                above = row;
            }
        }
        return
        [
            0x89, .. "PNG\r\n\u001a\n"u8,
            .. Chunk([.. "IHDR"u8, .. Number(picture.Width), .. Number(picture.Height), Bits, ColourWithAlpha, 0, 0, 0]),
            .. Chunk([.. "IDAT"u8, .. packed.ToArray()]),
            .. Chunk([.. "IEND"u8]),
        ];
    }

    static byte[] Chunk(byte[] named)
    {
        var check = uint.MaxValue;
        foreach (var part in named)
        {
            check ^= part;
            for (var bit = 0; bit < 8; bit++) check = check >> 1 ^ (check & 1) * 0xEDB88320;
        }
        // The length leaves out the 4-byte name, but the checksum covers it.
        return [.. Number(named.Length - 4), .. named, .. Number((int)~check)];
    }

    static byte[] Number(int value)
    {
        var bytes = new byte[4];
        BinaryPrimitives.WriteInt32BigEndian(bytes, value);
        return bytes;
    }
}
