using Toybox.Synthesis;
using static KZ.Content.Music.Notation;

namespace KZ.Content.Music;

/// <summary>Renders one layer of a tune.</summary>
sealed class LayerRenderer(Tune tune, Layer layer)
{
    /// <summary>The loudness of every layer, so that the volume does not change with the layer or the stage.</summary>
    const float Power = 0.16f;

    /// <summary>
    /// The lowest notes of bass and harmony, each of which stays within an octave. The bass begins at an F that small speakers can still
    /// play.
    /// </summary>
    const int LowestBass = -19, LowestHarmony = -5;

    readonly Sketch sketch = new(Tune.Rate, seed: tune.Tempo * 3 + (int)layer);
    readonly Score score = tune.Score;
    readonly string[] chords = tune.Score.Chords.Split(' ');

    public float[] Render()
    {
        if (layer == Layer.Drums)
        {
            Beat(score.Drums, 1);
            sketch.Drive(2.5f).Room(score.Room * 0.7f, 0.12f);
        }
        else
        {
            var side = layer == Layer.ASide ? score.ASide : score.BSide;
            var (first, joining) = layer == Layer.ASide ? (tune.Lead, tune.Second) : (tune.Second, tune.Lead);
            Melody(side.Melody, first, 1, fromStep: 0);
            Melody(side.Melody, joining, 0.4f, fromStep: score.Steps / 2);
            Harmony(side);
            Beat(side.Beats, 0.35f);
            // The bass gets no reverb, which would blur it.
            sketch.Room(score.Room, 0.1f + score.Room * 0.15f);
            Bass(side);
        }
        return Mastering.Level(sketch.Round(tune.Count, 1), Power);
    }

    void Melody(string line, Instrument instrument, float level, int fromStep)
    {
        float? before = null;
        foreach (var note in Read(line, score.Steps).Where(note => note.Step >= fromStep))
        {
            var hertz = Hertz(Pitch(note) + (int)tune.Tonic + Instruments.Register(instrument));
            sketch.Play(instrument, new Note(Time(note.Step), Length(note), hertz, level * Accent(note.Step), before ?? hertz));
            before = hertz;
        }
    }

    void Harmony(Side side)
    {
        foreach (var mark in Read(side.Harmony, score.Steps))
        {
            var chord = ChordAt(mark.Step);
            var root = Root(chord) + (int)tune.Tonic;
            if (char.IsDigit(mark.Sign))
            {
                Play(side.HarmonyOn, mark, Within(root, LowestHarmony) + Interval(chord, mark.Sign), 0.36f);
                continue;
            }
            // Chords are strummed down on the beat, and up between beats.
            var pitches = "1358".Select(tone => Within(root + Interval(chord, tone), LowestHarmony + 2)).Distinct().Order().ToList();
            if (!OnBeat(mark.Step)) pitches.Reverse();
            for (var i = 0; i < pitches.Count; i++) Play(side.HarmonyOn, mark, pitches[i], mark.Sign == 'X' ? 0.3f : 0.17f, late: i * 0.009f);
        }
    }

    void Bass(Side side)
    {
        foreach (var mark in Read(side.Bass, score.Steps))
        {
            var chord = ChordAt(mark.Step);
            var pitch = Within(Root(chord) + (int)tune.Tonic, LowestBass) + Interval(chord, mark.Sign);
            Play(side.BassOn, mark, pitch > LowestBass + 16 ? pitch - 12 : pitch, 0.75f * Accent(mark.Step));
        }
    }

    void Beat(Beat[] beats, float level)
    {
        foreach (var (drum, pattern) in beats)
            foreach (var hit in Read(pattern, score.Steps))
            {
                var hertz = Hertz(Within(Root(ChordAt(hit.Step)) + (int)tune.Tonic, LowestHarmony));
                sketch.Hit(drum, Time(hit.Step), hertz, level * (hit.Sign == 'X' ? 1 : 0.55f), OnBeat(hit.Step));
            }
    }

    void Play(Instrument instrument, Mark mark, int pitch, float level, float late = 0) =>
        sketch.Play(instrument, new Note(Time(mark.Step) + late, Length(mark), Hertz(pitch), level, Hertz(pitch)));

    string ChordAt(int step) => chords[step * score.Bars / score.Steps];
    bool OnBeat(int step) => step % score.Metre.StepsPerBeat == 0;
    float Accent(int step) => sketch.Vary(OnBeat(step) ? 1 : 0.8f, 0.06f);
    float Time(int step) => score.Metre.BeatOf(step) * 60 / tune.Tempo;
    float Length(Mark mark) => Time(mark.Step + mark.Held) - Time(mark.Step);
}
