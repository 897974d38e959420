using SoundFlow.Abstracts;
using SoundFlow.Abstracts.Devices;
using SoundFlow.Enums;
using SoundFlow.Structs;

namespace Toybox;

/// <summary>The default sound device, pulling the mix on its own thread.</summary>
sealed class SoundCard : SoundComponent
{
    readonly AudioPlaybackDevice device;
    readonly double began = Clock.SinceStart;
    long played;
    bool complained;

    SoundCard(AudioEngine engine, AudioPlaybackDevice device, AudioFormat format) : base(engine, format)
    {
        this.device = device;
        // The library passes 0.707 of a component in the middle, here and in its master mixer.
        Volume = MathF.Sqrt(2);
        device.MasterMixer.Volume = MathF.Sqrt(2);
        device.MasterMixer.AddComponent(this);
        device.Start();
    }

    /// <summary>The device swallows sound faster than it can be heard: there is no real one behind it.</summary>
    public bool RunsWild => Interlocked.Read(ref played) > (Clock.SinceStart - began + 2) * 1.5 * Sound.Rate;

    /// <summary>Opens the default device; none when there is no sound card.</summary>
    public static SoundCard? Open()
    {
        try
        {
            var format = new AudioFormat { Format = SampleFormat.F32, Channels = 2, Layout = ChannelLayout.Stereo, SampleRate = Sound.Rate };
            return new SoundCard(Sound.Library, Sound.Library.InitializePlaybackDevice(null, format), format);
        }
        catch (Exception error)
        {
            Log.Info($"No sound card was found; the game is silent. ({error.Message})");
            return null;
        }
    }

    // An exception that leaves this method would end the process.
    protected override void GenerateAudio(Span<float> buffer, int channels)
    {
        try
        {
            Sound.Mix(buffer);
            for (var i = 0; i < buffer.Length; i++) buffer[i] = Soft(buffer[i] * Sound.Gain);
            Interlocked.Add(ref played, buffer.Length / 2);
        }
        catch (Exception error)
        {
            buffer.Clear();
            if (!complained) Log.Exception(error);
            complained = true;
        }
    }

    /// <summary>Leaves quiet sounds alone and bends loud ones below full scale.</summary>
    static float Soft(float sample)
    {
        const float knee = 0.6f;
        var size = MathF.Abs(sample);
        return size <= knee ? sample : MathF.CopySign(knee + (1 - knee) * MathF.Tanh((size - knee) / (1 - knee)), sample);
    }

    public override void Dispose()
    {
        device.Stop();
        device.Dispose();
        base.Dispose();
    }
}
