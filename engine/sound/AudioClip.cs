using SoundFlow.Enums;
using SoundFlow.Structs;

namespace Toybox;

/// <summary>A sound in memory: mono or stereo, at any rate.</summary>
public sealed class AudioClip : Asset
{
    /// <summary>Samples that a streamed clip asks for at a time: few, so that a voice is not late.</summary>
    internal const int StreamBlock = 256;

    volatile float[] samples;
    Func<float[]>? render;

    /// <summary>From samples between -1 and 1; of stereo left and right take turns.</summary>
    public AudioClip(string name, float[] samples, int channels = 1, int rate = Sound.Rate)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(channels, 1);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(channels, 2);
        ArgumentOutOfRangeException.ThrowIfLessThan(rate, 1);
        Name = name;
        this.samples = samples;
        Count = samples.Length / channels;
        Channels = channels;
        Rate = rate;
    }

    /// <summary>The samples; they are never written to once the clip plays. Empty while a rendered clip is not ready.</summary>
    public float[] Samples => samples;

    public int Channels { get; }

    /// <summary>Samples a second.</summary>
    public int Rate { get; }

    /// <summary>Samples of one channel.</summary>
    public int Count { get; private init; }

    /// <summary>Seconds at pitch 1.</summary>
    public float Length => Count / (float)Rate;

    /// <summary>A mono clip whose samples a worker thread makes when it is first played or prepared, and never in a headless game.</summary>
    /// <remarks>Until they are there it plays as silence and keeps time, so clips that began together stay together.</remarks>
    public static AudioClip Rendered(string name, int count, int rate, Func<float[]> render) =>
        new(name, [], rate: rate) { Count = count, render = render };

    /// <summary>A mono clip without an end, for one source, whose samples the mix asks for on its own thread.</summary>
    /// <param name="count">Its nominal length.</param>
    public static AudioClip Streamed(string name, int count, int rate, Action<float[]> read)
    {
        // The last sample of one block stands before the next, so that they join smoothly.
        float[] block = new float[StreamBlock], joined = new float[StreamBlock + 1];
        return new AudioClip(name, joined, rate: rate) { Count = Math.Max(count, 1), PullBlock = Pull };

        void Pull()
        {
            read(block);
            joined[0] = joined[^1];
            block.CopyTo(joined, 1);
        }
    }

    /// <summary>Of a streamed clip: replaces the samples by the next block.</summary>
    internal Action? PullBlock { get; private init; }

    /// <summary>Starts to render a clip that is made so, ahead of its first play.</summary>
    public void Prepare()
    {
        if (!Application.Headless) _ = RenderAsync();
    }

    internal async Task RenderAsync()
    {
        if (Interlocked.Exchange(ref render, null) is not { } make) return;
        try
        {
            var made = await Task.Run(make).ConfigureAwait(false);
            Array.Resize(ref made, Count);
            samples = made;
        }
        catch (Exception error)
        {
            Log.Error($"The sound \"{Name}\" could not be rendered. {error}");
        }
    }

    /// <summary>Another clip over the same samples. At half the speed it is an octave lower and twice as long.</summary>
    public AudioClip Copy(float speed = 1) => new(Name, Samples, Channels, Math.Max((int)(Rate * speed), 1));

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
