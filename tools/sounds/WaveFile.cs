/*
 * Turns samples between -1 and 1 into a whole mono RIFF file in memory, and replaces the one on
 * disk only if the bytes differ. Write rounds the samples to 16 bits, has Pack shrink them if
 * asked, and sets the header before the result. Pack follows the value that a decoder will reach,
 * so that rounding errors do not pile up.
 */
using Toybox;

namespace KZ.Sounds;

/// <summary>Writes mono files: with 16 bits a sample, or packed to 4 with IMA ADPCM.</summary>
static class WaveFile
{
    const short Pcm = 1, ImaAdpcm = 0x11;

    /// <summary>A block begins with one whole sample and the size of the step, in four bytes.</summary>
    const short BlockBytes = 256, BlockSamples = (BlockBytes - 4) * 2 + 1;

    static readonly short[] Steps =
    [
        7, 8, 9, 10, 11, 12, 13, 14, 16, 17, 19, 21, 23, 25, 28, 31, 34, 37, 41, 45, 50, 55, 60, 66, 73, 80, 88, 97, 107, 118, 130, 143,
        157, 173, 190, 209, 230, 253, 279, 307, 337, 371, 408, 449, 494, 544, 598, 658, 724, 796, 876, 963, 1060, 1166, 1282, 1411, 1552,
        1707, 1878, 2066, 2272, 2499, 2749, 3024, 3327, 3660, 4026, 4428, 4871, 5358, 5894, 6484, 7132, 7845, 8630, 9493, 10442, 11487,
        12635, 13899, 15289, 16818, 18500, 20350, 22385, 24623, 27086, 29794, 32767,
    ];

    /// <summary>Gives the size of the file.</summary>
    public static int Write(string path, float[] samples, int rate, bool packed)
    {
        var whole = Array.ConvertAll(samples, static sample => (short)MathF.Round(Math.Clamp(sample, -1, 1) * 32767));
        var data = packed ? Pack(whole) : [.. whole.SelectMany(static sample => (byte[])[(byte)sample, (byte)(sample >> 8)])];

        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write("RIFF"u8);
        // Counts the bytes after this field, samples aside: 36 of header, or 52 with 4 more of
        // format and the 12 of "fact".
        writer.Write((packed ? 52 : 36) + data.Length);
        writer.Write("WAVEfmt "u8);
        writer.Write(packed ? 20 : 16);
        writer.Write(packed ? ImaAdpcm : Pcm);
        writer.Write((short)1);
        writer.Write(rate);
        writer.Write(packed ? rate * BlockBytes / BlockSamples : rate * 2);
        writer.Write(packed ? BlockBytes : (short)2);
        writer.Write((short)(packed ? 4 : 16));
        if (packed)
        {
            writer.Write((short)2);
            writer.Write(BlockSamples);
            writer.Write("fact"u8);
            writer.Write(4);
            // The true count, by which a reader can tell the silence that fills the last block.
            writer.Write(samples.Length);
        }
        writer.Write("data"u8);
        writer.Write(data.Length);
        writer.Write(data);

        var file = stream.ToArray();
        // A second run leaves the files alone.
        if (!File.Exists(path) || !File.ReadAllBytes(path).AsSpan().SequenceEqual(file)) Files.Replace(path, file);
        return file.Length;
    }

    // The last block is filled with silence.
    static byte[] Pack(short[] samples)
    {
        // Rounded up to whole blocks of 505 samples: 506 samples take two blocks, or 512 bytes,
        // and no samples take none.
        var data = new byte[(samples.Length + BlockSamples - 1) / BlockSamples * BlockBytes];
        // Carried on from block to block; each header stores it, so that a block can be decoded by
        // itself.
        var index = 0;
        for (var block = 0; block * BlockBytes < data.Length; block++)
        {
            var bytes = data.AsSpan(block * BlockBytes, BlockBytes);
            int heard = samples[block * BlockSamples];
            bytes[0] = (byte)heard;
            bytes[1] = (byte)(heard >> 8);
            bytes[2] = (byte)index;
            for (var i = 0; i < BlockSamples - 1; i++)
            {
                var step = Steps[index];
                var miss = samples.ElementAtOrDefault(block * BlockSamples + 1 + i) - heard;
                // With a step of 16 and a miss of 20, size is 5, move is 2 + 4 + 16 = 22, and
                // index rises by 4.
                var size = Math.Min(Math.Abs(miss) * 4 / step, 7);
                var move = (step >> 3) + (size & 1) * (step >> 2) + (size >> 1 & 1) * (step >> 1) + (size >> 2) * step;
                heard = Math.Clamp(heard + (miss < 0 ? -move : move), short.MinValue, short.MaxValue);
                index = Math.Clamp(index + (size < 4 ? -1 : size * 2 - 6), 0, Steps.Length - 1);
                // The earlier sample takes the low half of the byte, and 8 marks a downward move.
                bytes[4 + i / 2] |= (byte)((miss < 0 ? size | 8 : size) << i % 2 * 4);
            }
        }
        return data;
    }
}
