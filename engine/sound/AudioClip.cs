using SoundFlow.Enums;
using SoundFlow.Structs;

namespace Toybox;

/// <summary>A sound in memory: mono or stereo, at any rate.</summary>
public sealed class AudioClip : Asset
{
    /// <summary>From samples between -1 and 1; of stereo left and right take turns.</summary>
    public AudioClip(string name, float[] samples, int channels = 1, int rate = Sound.Rate)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(channels, 1);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(channels, 2);
        ArgumentOutOfRangeException.ThrowIfLessThan(rate, 1);
        Name = name;
        Samples = samples;
        Channels = channels;
        Rate = rate;
    }

    /// <summary>The samples; they are never written to once the clip plays.</summary>
    public float[] Samples { get; }

    public int Channels { get; }

    /// <summary>Samples a second.</summary>
    public int Rate { get; }

    /// <summary>Samples of one channel.</summary>
    public int Count => Samples.Length / Channels;

    /// <summary>Seconds at pitch 1.</summary>
    public float Length => Count / (float)Rate;

    /// <summary>Another clip over the same samples.</summary>
    public AudioClip Copy() => new(Name, Samples, Channels, Rate);

    /// <summary>Reads a WAV, FLAC or MP3 file as it is. A damaged one throws <see cref="InvalidDataException"/>.</summary>
    public static AudioClip Load(string path)
    {
        var name = Path.GetFileNameWithoutExtension(path);
        using var stream = File.OpenRead(path);
        try
        {
            if (AudioFormat.GetFormatFromStream(stream) is not { } format) throw new InvalidDataException($"{name} holds no sound.");
            stream.Position = 0;
            format.Format = SampleFormat.F32;
            format.Channels = Math.Clamp(format.Channels, 1, 2);
            using var decoder = Sound.Library.CreateDecoder(stream, Path.GetExtension(path)[1..].ToLowerInvariant(), format);
            var samples = new float[Math.Max(decoder.Length, 4096)];
            var filled = 0;
            for (int read; (read = decoder.Decode(samples.AsSpan(filled))) > 0;)
            {
                filled += read;
                if (filled == samples.Length) Array.Resize(ref samples, samples.Length * 2);
            }
            if (filled < format.Channels) throw new InvalidDataException($"{name} holds no sound.");
            Array.Resize(ref samples, filled - filled % format.Channels);
            return new AudioClip(name, samples, format.Channels, format.SampleRate);
        }
        catch (Exception error) when (error is not (InvalidDataException or IOException))
        {
            throw new InvalidDataException($"{name} cannot be read as sound: {error.Message}", error);
        }
    }
}
