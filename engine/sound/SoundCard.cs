using SoundFlow.Abstracts;
using SoundFlow.Abstracts.Devices;
using SoundFlow.Enums;
using SoundFlow.Structs;

namespace Toybox;

/// <summary>A sound device, which pulls the mix on a thread of its own.</summary>
sealed class SoundCard : SoundComponent
{
    public static readonly AudioFormat PlaybackFormat =
        new() { Format = SampleFormat.F32, Channels = 2, Layout = ChannelLayout.Stereo, SampleRate = Sound.Rate };

    readonly AudioPlaybackDevice device;
    readonly double began = Clock.SinceStart;
    readonly Limiter limiter = new();
    long played;
    bool complained;

    public SoundCard(AudioPlaybackDevice device) : base(device.Engine, device.Format)
    {
        this.device = device;
        // The library plays the middle of the stereo field at 0.707, both here and in its master mixer.
        Volume = MathF.Sqrt(2);
        device.MasterMixer.Volume = MathF.Sqrt(2);
        device.MasterMixer.AddComponent(this);
        device.Start();
    }

    /// <summary>Whether the device takes samples faster than they can be heard: then there is no real one behind it.</summary>
    public bool RunsWild => Interlocked.Read(ref played) > (Clock.SinceStart - began + 2) * 1.5 * Sound.Rate;

    // An exception that leaves this method would end the process.
    protected override void GenerateAudio(Span<float> buffer, int channels)
    {
        try
        {
            // A device that runs wild must not use up a processor core until the game closes it.
            if (RunsWild) Thread.Sleep(10);
            Sound.Mix(buffer);
            Limit(buffer);
            Interlocked.Add(ref played, buffer.Length / 2);
        }
        catch (Exception error)
        {
            buffer.Clear();
            if (!complained) Log.Exception(error);
            complained = true;
        }
    }

    void Limit(Span<float> buffer)
    {
        for (var i = 0; i < buffer.Length; i += 2)
        {
            float left = buffer[i] * Sound.Gain, right = buffer[i + 1] * Sound.Gain;
            var share = limiter.Next(left, right);
            buffer[i] = left * share;
            buffer[i + 1] = right * share;
        }
    }

    public override void Dispose()
    {
        device.Stop();
        device.Dispose();
        base.Dispose();
    }
}
