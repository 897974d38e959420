using Toybox;

namespace KZ.Sounds;

/// <summary>Writes 16-bit mono files.</summary>
static class WaveFile
{
    public static void Write(string path, float[] samples, int rate)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        var bytes = samples.Length * 2;
        writer.Write("RIFF"u8);
        writer.Write(36 + bytes);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)1);
        writer.Write(rate);
        writer.Write(rate * 2);
        writer.Write((short)2);
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(bytes);
        foreach (var sample in samples) writer.Write((short)MathF.Round(Math.Clamp(sample, -1, 1) * 32767));

        var file = stream.ToArray();
        // A second run leaves the files alone.
        if (!File.Exists(path) || !File.ReadAllBytes(path).AsSpan().SequenceEqual(file)) Files.Replace(path, file);
    }
}
