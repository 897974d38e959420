using SoundFlow.Enums;
using SoundFlow.Structs;

namespace Toybox;

/// <summary>A sound in memory: mono or stereo, at any rate.</summary>
public sealed class AudioClip : Asset
{
    /// <summary>The block size of a streamed clip in samples: small, so that a voice has little latency.</summary>
    internal const int StreamBlock = 256;

    volatile float[] samples;
    Func<float[]>? render;

    /// <summary>Makes a clip from samples between -1 and 1; in stereo, left and right alternate.</summary>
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

    /// <summary>The samples, which are never changed once the clip has played. Empty until a rendered clip is ready.</summary>
    public float[] Samples => samples;

    public int Channels { get; }

    /// <summary>The sample rate in Hz.</summary>
    public int Rate { get; }

    /// <summary>The number of samples in each channel.</summary>
    public int Count { get; private init; }

    /// <summary>The length in seconds at pitch 1.</summary>
    public float Length => Count / (float)Rate;

    /// <summary>A mono clip that a worker thread renders when it is first played or prepared; never in a headless game.</summary>
    /// <remarks>Until then it plays silence and keeps time, so that clips which began together stay together.</remarks>
    public static AudioClip Rendered(string name, int count, int rate, Func<float[]> render) =>
        new(name, [], rate: rate) { Count = count, render = render };

    /// <summary>An endless mono clip for a single source. The mix asks for its samples, on its own thread.</summary>
    /// <param name="count">The nominal length in samples.</param>
    public static AudioClip Streamed(string name, int count, int rate, Action<float[]> read)
    {
        // The last sample of a block is put before the next one, so that both join smoothly.
        float[] block = new float[StreamBlock], joined = new float[StreamBlock + 1];
        return new AudioClip(name, joined, rate: rate) { Count = Math.Max(count, 1), PullBlock = Pull };

        void Pull()
        {
            read(block);
            joined[0] = joined[^1];
            block.CopyTo(joined, 1);
        }
    }

    /// <summary>For a streamed clip: replaces the samples by the next block.</summary>
    internal Action? PullBlock { get; private init; }

    /// <summary>Starts to render the clip ahead of its first play, if it is a rendered one.</summary>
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

    /// <summary>Another clip with the same samples. At half the speed it is an octave lower and twice as long.</summary>
    public AudioClip Copy(float speed = 1) => new(Name, Samples, Channels, Math.Max((int)(Rate * speed), 1));

    /// <summary>Reads a WAV, FLAC or MP3 file. A damaged one throws <see cref="InvalidDataException"/>.</summary>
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
