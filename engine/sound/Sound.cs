using SoundFlow.Abstracts;
using SoundFlow.Abstracts.Devices;
using SoundFlow.Backends.MiniAudio;

namespace Toybox;

/// <summary>The mix of everything that is heard.</summary>
/// <remarks>A sound card pulls it on a thread of its own. Without a card the game's clock does, so that sounds still end in time.</remarks>
public static class Sound
{
    /// <summary>The sample rate of the mix in Hz.</summary>
    public const int Rate = 48000;

    static readonly Lock MixLock = new();
    static readonly List<Voice> Voices = [];

    static float[] pulled = [];
    static int pulledCount;
    static double owed;
    static SoundCard? card;
    static AudioEngine? library;
    static float gain = 1;

    /// <summary>The gain between the mix and the sound card, before a soft limiter; 1 for none.</summary>
    public static float Gain
    {
        get => gain;
        set => gain = Math.Max(0, value);
    }

    /// <summary>The samples of the last frame, left and right alternating, before gain and limiter; empty while a card plays.</summary>
    public static ReadOnlySpan<float> LastFrame => pulled.AsSpan(0, pulledCount);

    /// <summary>Receives each clip's part of the mix, left and right alternating. For measurements: this allocates memory.</summary>
    internal static Action<AudioClip, ReadOnlySpan<float>>? Tap { get; set; }

    /// <summary>The library's engine, for devices and decoders.</summary>
    internal static AudioEngine Library
    {
        get
        {
            if (library is null) DriverMessages.Silence();
            return library ??= new MiniAudioEngine();
        }
    }

    /// <summary>Plays through the default device; without a sound card the game is silent.</summary>
    internal static void Open()
    {
        try
        {
            Open(Library.InitializePlaybackDevice(null, SoundCard.PlaybackFormat));
        }
        catch (Exception error)
        {
            Log.Info($"No sound card was found; the game is silent. ({error.Message})");
        }
    }

    internal static void Open(AudioPlaybackDevice device) => card = new SoundCard(device);

    /// <summary>Plays a clip on a free voice. It is heard from the end of this frame on.</summary>
    internal static Voice Begin(AudioClip clip, int delaySamples)
    {
        lock (MixLock)
        {
            var voice = Voices.Find(static voice => voice.Free);
            if (voice is null) Voices.Add(voice = new Voice());
            voice.Begin(clip, delaySamples);
            return voice;
        }
    }

    /// <summary>Passes all changes of this frame to the mix at once, and pulls the mix when no card does.</summary>
    internal static void Update()
    {
        AudioMixer.Update();
        lock (MixLock)
        {
            AudioSource.UpdateAll();
            foreach (var voice in Voices) voice.EndFrame();
        }
        if (card is { RunsWild: true })
        {
            card.Dispose();
            card = null;
            Log.Warning("The sound device does not keep time; the game goes on silently.");
        }
        pulledCount = 0;
        if (card is not null) return;

        owed += Math.Min(Clock.RealDelta, 1) * Rate;
        var count = (int)owed;
        owed -= count;
        if (pulled.Length < count * 2) pulled = new float[Math.Max(count * 2, 4096)];
        pulledCount = count * 2;
        Mix(pulled.AsSpan(0, pulledCount));
    }

    /// <summary>Writes the next block of the mix, left and right alternating.</summary>
    internal static void Mix(Span<float> block)
    {
        block.Clear();
        lock (MixLock)
            foreach (var voice in Voices)
                if (Tap is null || voice.Free) voice.Mix(block);
                else MixTapped(voice, block, Tap);
    }

    static void MixTapped(Voice voice, Span<float> block, Action<AudioClip, ReadOnlySpan<float>> tap)
    {
        var own = new float[block.Length];
        voice.Mix(own);
        tap(voice.Clip, own);
        for (var i = 0; i < own.Length; i++) block[i] += own[i];
    }

    internal static void Reset()
    {
        card?.Dispose();
        card = null;
        library?.Dispose();
        library = null;
        AudioSource.Reset();
        AudioListener.Reset();
        AudioMixer.Reset();
        Voices.Clear();
        pulled = [];
        pulledCount = 0;
        owed = 0;
        gain = 1;
        Tap = null;
    }
}
