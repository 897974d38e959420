using Audio;
using Toybox.Synthesis;

namespace KZ.Content.Music;

/// <summary>The music and ambience of a stage. They are rendered when the stage's data is loaded, and released with it.</summary>
public sealed record Soundtrack(Tune Tune, Ambience? Ambience = null)
{
    /// <summary>The volume of the music, which stays behind the fight.</summary>
    public const float Volume = 0.15f;

    const float Chatter = 0.7f;

    /// <summary>The volume of everything in the mixer. The blows of bruisers bypass it, and so stand out.</summary>
    public float Level { get; init; } = 0.6f;

    const int StingerCount = Tune.Rate;

    /// <summary>
    /// Makes the audio settings of a scene. Each has a mixer of its own, so that an old tune can fade out while the next begins.
    /// </summary>
    /// <param name="prepared">Whether rendering starts at once, and not when a clip is first played.</param>
    public SceneAudioConfig Config(string scene, bool prepared = false)
    {
        var music = new MusicAudioConfig
        {
            maxVolume = Volume,
            aSide = Tune.Clip(Layer.ASide),
            bSide = Tune.Clip(Layer.BSide),
            drums = Tune.Clip(Layer.Drums),
            warpA = AudioClip.Rendered("warp-up", StingerCount, Tune.Rate, () => Stinger(rising: true)),
            warpB = AudioClip.Rendered("warp-down", StingerCount, Tune.Rate, () => Stinger(rising: false)),
            ambience = Ambience is null ? null : AudioClip.Rendered("ambience", Ambience.Count, Tune.Rate, Ambience.Render),
        };
        if (prepared)
            foreach (var clip in (AudioClip?[])[music.aSide, music.bSide, music.drums, music.ambience, music.warpA, music.warpB])
                clip.Live()?.Prepare();
        return new SceneAudioConfig(scene) { audioMixer = Mixer(), musicData = music };
    }

    /// <summary>The transition between two layers: a slide whistle and a run on the lead instrument, in the tune's key.</summary>
    public float[] Stinger(bool rising)
    {
        var s = new Sketch(Tune.Rate, seed: 1);
        var tonic = Notation.Hertz((int)Tune.Tonic);
        var (from, to) = rising ? (tonic, tonic * 4) : (tonic * 4, tonic);
        s.Tone(0, 0.42f, from, to, 0.3f, attack: 0.03f, hold: 0.28f, wobble: 0.4f, wobbles: 9).Whoosh(0, 0.45f, 500, 3000, 0.25f);
        int[] run = [0, 2, 4, 7, 9, 12];
        for (var i = 0; i < run.Length; i++)
        {
            var hertz = Notation.Hertz(run[rising ? i : ^(i + 1)] + (int)Tune.Tonic + Instruments.Register(Tune.Lead));
            s.Play(Tune.Lead, new Note(i * 0.05f, 0.07f, hertz, 0.5f, hertz));
        }
        s.Hit(rising ? Drum.Triangle : Drum.Spring, 0.33f, tonic, 0.8f, onBeat: true);
        var sound = s.Room(0.3f, 0.2f).Finish(0.7f);
        Array.Resize(ref sound, StingerCount);
        for (var i = 0; i < StingerCount / 5; i++) sound[^(i + 1)] *= i * 5f / StingerCount;
        return sound;
    }

    // Each snapshot opens one layer of the tune. The drums have pauses, so the A side goes on under them.
    AudioMixer Mixer()
    {
        var mixer = new AudioMixer("Stage", "ASide", "BSide", "Drums", "Warp", "Pause", "Ambience", "Voices", "Interface", "SFX");
        mixer.AddSnapshot("ASide", Levels(1, 0, 0));
        mixer.AddSnapshot("BSide", Levels(0, 1, 0));
        mixer.AddSnapshot("Drums", Levels(0.5f, 0, 0.85f));
        return mixer;

        float[] Levels(float aSide, float bSide, float drums) =>
            Array.ConvertAll([aSide, bSide, drums, 1, 1, 1, Chatter, 1, 1], level => level * Level);
    }
}
