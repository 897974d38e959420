using SoundFlow.Abstracts;
using SoundFlow.Abstracts.Devices;
using SoundFlow.Backends.MiniAudio;

namespace Toybox;

/// <summary>The one mix of everything that sounds.</summary>
/// <remarks>A sound card pulls it on its own thread. Without one the game's clock does, so that sounds end just the same.</remarks>
public static class Sound
{
    /// <summary>Samples a second of the mix.</summary>
    public const int Rate = 48000;

    static readonly Lock Door = new();
    static readonly List<Voice> Voices = [];

    static float[] pulled = [];
    static int pulledCount;
    static double owed;
    static SoundCard? card;
    static AudioEngine? library;
    static float gain = 1;

    /// <summary>How much louder the card plays than the mix is, into a soft limit. 1 for as it is.</summary>
    public static float Gain
    {
        get => gain;
        set => gain = Math.Max(0, value);
    }

    /// <summary>What the last frame sounded like, left and right in turns, before gain and limit; empty while a card plays.</summary>
    public static ReadOnlySpan<float> LastFrame => pulled.AsSpan(0, pulledCount);

    /// <summary>Hears each clip by itself on its way into the mix, left and right in turns. For measurements: it costs memory.</summary>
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

    /// <summary>Gives a clip to a voice that nobody uses; it is heard from the end of this frame on.</summary>
    internal static Voice Begin(AudioClip clip, int delaySamples)
    {
        lock (Door)
        {
            var voice = Voices.Find(static voice => voice.Free);
            if (voice is null) Voices.Add(voice = new Voice());
            voice.Begin(clip, delaySamples);
            return voice;
        }
    }

    /// <summary>Hands everything that was said in this frame to the mix as one, and pulls it when nobody else does.</summary>
    internal static void Update()
    {
        AudioMixer.Update();
        lock (Door)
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

    /// <summary>Writes the next block, left and right in turns.</summary>
    internal static void Mix(Span<float> block)
    {
        block.Clear();
        lock (Door)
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
