/*
 * Starts three music tracks, each on its own mixer group, lets keys choose between them, and plays
 * sound effects flat or from the speakers. Play records the place and the pooled source; OnFrame
 * measures that source to move speakers and rings, and turns the toy's head to the place, while
 * Dance moves the pegs to the chosen track. Add must have been called before OnStarted, which
 * selects a button. Rounds run as coroutines, and a new request stops the one before it.
 */
using Audio;
using KZ.Content;
using KZ.Content.Music;
using KZ.Content.Sounds;

namespace KZ.Show;

/// <summary>Plays what is chosen on the sound board and lets the toys on the rug move with it.</summary>
sealed class SoundBoardPlayer : Component
{
    const int Flat = -1;

    static readonly (Key Key, string Layer, string Title)[] Layers =
        [(Key.Q, "ASide", "A side: a stroll"), (Key.W, "BSide", "B side: a scuffle"), (Key.E, "Drums", "Drums")];

    public FigureDoll Toy = null!;
    public Transform[] Speakers = [], Waves = [], Dancers = [];
    public Label Playing = null!, Layer = null!;

    readonly List<string> names = [];
    readonly List<Button> buttons = [];
    /// <summary>
    /// Scratch space for both spectrums of a frame: Dance overwrites what OnFrame has already
    /// summed up.
    /// </summary>
    readonly float[] bands = new float[512];
    /// <summary>
    /// Holds one height per dancer, so Dancers may have at most 64 entries.
    /// </summary>
    readonly float[] heights = new float[64];
    readonly AudioSource[] tracks = new AudioSource[3];
    readonly SceneAudioConfig stage = new Soundtrack(Tunes.Stroll).Config("board");
    PooledAudioSource? slot;
    int place = Flat, variant, layer;
    float level, gaze;

    /// <summary>Enters a sound with the button that plays it.</summary>
    public void Add(string name, Button button)
    {
        names.Add(name);
        buttons.Add(button);
    }

    /// <summary>Plays a sound flat and then from each place.</summary>
    public void GoRound(string name)
    {
        StopAll();
        Run(Round(name));
    }

    protected override void OnStarted()
    {
        var music = stage.musicData;
        AudioClip?[] clips = [music.aSide, music.bSide, music.drums];
        for (var i = 0; i < 3; i++)
        {
            var group = stage.audioMixer!.Find(Layers[i].Layer)[0];
            tracks[i] = AudioController.Instance.PlayMusic(clips[i], 0.5f, i, group, loop: true, volume: music.maxVolume)!;
        }
        Open(0, 0);
        // Nobody presses a key for a picture.
        var shown = Application.Arguments.Contains("--picture");
        // The picture needs a name that ends in "/laugh": without one FindIndex gives -1, which
        // the next line can't index.
        var first = shown ? names.FindIndex(static name => name.EndsWith("/laugh", StringComparison.Ordinal)) : 0;
        buttons[first].Select();
        if (shown) GoRound(names[first]);
    }

    protected override void OnFrame()
    {
        if (InputDevices.Keyboard is { } keyboard) Listen(keyboard);

        var loud = 0f;
        if (slot is not null && slot.audioSource.Playing)
        {
            slot.audioSource.GetSpectrum(bands);
            foreach (var band in bands) loud += band * band;
        }
        // Rises at once but falls by at most 4 a second, so a level of 1 takes a quarter of a
        // second to fade.
        level = Math.Max(MathF.Sqrt(loud), level - Clock.RealDelta * 4);
        for (var i = 0; i < Speakers.Length; i++)
        {
            var swell = place == i ? Math.Min(level, 1) * 0.3f : 0;
            Speakers[i].LocalScale = new Vector3(1 + swell, 1 + swell * 0.6f, 1 + swell);
        }
        // Spreads the rings evenly over one trip: four of them are at shares 0, 0.25, 0.5 and 0.75
        // when the first sets out.
        for (var i = 0; i < Waves.Length; i++) Travel(Waves[i], (float)((Clock.RealNow * 1.6 + i / (float)Waves.Length) % 1));
        // The toy sees the board from behind.
        var wanted = place == Flat ? 0 : (place * 45 + 360) % 360 - 180;
        // Places count 45 degrees each, and place 4 is straight ahead: place 3 gives -45, place 5
        // gives 45, and place 0 gives -180, which is held at -75. The Min keeps a long frame from
        // carrying the head past its goal.
        gaze += (Math.Clamp(wanted, -75, 75) - gaze) * Math.Min(1, Clock.RealDelta * 12);
        Toy.Bend(("head", new Vector3(0, gaze, MathF.Sin((float)Clock.RealNow * MathF.Tau) * 6)));
        Dance();
    }

    /// <summary>A ring on its way from the speaker to the ears, as thick as the sound is loud.</summary>
    void Travel(Transform wave, float share)
    {
        // The sine brings the size to 0 at both ends, so a ring doesn't pop when it starts over.
        var size = place == Flat ? 0 : Math.Min(level * 2, 1) * MathF.Sin(MathF.PI * share);
        wave.LocalScale = new Vector3(size);
        // Flat leaves here too, before -1 could index Speakers.
        if (size == 0) return;
        var mouth = Speakers[place].Position + new Vector3(0, 0.45f, 0);
        wave.Position = Vector3.Lerp(mouth, new Vector3(0, 1.2f, 0), 0.15f + share * 0.65f);
        wave.Rotation = Speakers[place].Rotation * Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2);
    }

    void Listen(Keyboard keyboard)
    {
        for (var i = 0; i < Layers.Length; i++)
            if (keyboard[Layers[i].Key].Pressed) Open(i, 1);
        if (keyboard[Key.T].Pressed)
        {
            VolumeLevels.kMusicEnabled = !VolumeLevels.kMusicEnabled;
            ShowLayer();
        }
        if (keyboard[Key.P].Pressed)
        {
            StopAll();
            Run(Everything());
        }
        for (var i = Flat; i < Speakers.Length; i++)
        {
            if (!keyboard[Key.Digit1 + i].Pressed) continue;
            StopAll();
            // With no button selected FindIndex gives -1, and Max turns that into the first sound.
            Play(names[Math.Max(0, buttons.FindIndex(static button => button.IsSelected))], i);
        }
    }

    IEnumerator<Wait> Everything()
    {
        for (var i = 0; i < names.Count; i++)
        {
            buttons[i].Select();
            yield return Wait.For(Round(names[i]));
        }
    }

    IEnumerator<Wait> Round(string name)
    {
        for (var at = Flat; at < Speakers.Length; at++) yield return Wait.RealSeconds(Play(name, at) + 0.15f);
        place = Flat;
    }

    /// <summary>Plays the next variant. Gives its length.</summary>
    float Play(string name, int from)
    {
        var clips = BuiltIn.All<AudioClip>($"sounds/{name}-");
        // One counter serves all sounds and goes on from place to place: with 3 clips and variant
        // at 4, the clip at index 1 plays. Without variants the clip of that plain name is used.
        var clip = clips.Count > 0 ? clips[variant++ % clips.Count] : SoundContent.Clip(name);
        if (clip == null) return 0;
        place = from;
        // Taken here and handed to the controller, so that OnFrame can read the spectrum of this
        // very source.
        slot = AudioController.Instance.GetSource();
        if (from == Flat) AudioController.Instance.Play2D(clip, volume: 0.3f, pooledSource: slot);
        else AudioController.Instance.Play3DAt(clip, Speakers[from].Position, volume: 0.3f, minDistance: 4, pooledSource: slot);
        Playing.Text = $"{clip.Name}  {(from == Flat ? "flat" : $"from {from + 1}")}";
        return clip.Length;
    }

    void Open(int which, float seconds)
    {
        layer = which;
        stage.audioMixer!.Go(Layers[which].Layer, seconds);
        ShowLayer();
    }

    void ShowLayer() => Layer.Text = VolumeLevels.kMusicEnabled ? Layers[layer].Title : "The tune is off";

    void Dance()
    {
        tracks[layer].GetSpectrum(bands);
        for (var i = 0; i < Dancers.Length; i++)
        {
            // Each peg has its share of the octaves from 90 Hz up.
            int from = (int)(2 * MathF.Pow(80, i / (float)Dancers.Length)), to = (int)(2 * MathF.Pow(80, (i + 1f) / Dancers.Length));
            // With 8 dancers the first covers bands 2 to 3 and the last 92 to 160. Both ends
            // count, so a range is never empty.
            var strong = 0f;
            for (var band = from; band <= to; band++) strong = Math.Max(strong, bands[band]);
            heights[i] = Math.Max(Math.Min(MathF.Sqrt(strong) * 2.2f, 1.2f), heights[i] - Clock.RealDelta * 2);
            Dancers[i].LocalScale = new Vector3(1, 0.12f + heights[i], 1);
        }
    }
}
