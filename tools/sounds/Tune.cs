namespace KZ.Sounds;

/// <summary>One tune in three layers over the same chords: 16 bars at 120 beats a minute.</summary>
/// <remarks>Each layer is heard alone, so each keeps time by itself.</remarks>
static class Tune
{
    const int Rate = 24000, Bars = 16, Beat = Rate / 2, Length = Bars * 4 * Beat;

    /// <summary>One chord a bar, by its root in C major.</summary>
    const string Chords = "cafgcadgfgeafgcg";

    // A bar is eight eighths: a letter begins a note, in capitals an octave higher; a dot holds it, a dash is silent.
    const string Whistled =
        "g.eg.C.. a.eC.a.. a.fa.C.. b.gb.D.. E.CD.C.. C.ab.a.. a.fg.a.. g.....ab " +
        "C.C.a.f. D.D.b.g. E.E.b.g. C..ba... f.a.C.a. g.b.D.b. E.DC.g.. g.b.D.F.";

    const string Hummed =
        "eee.g.e. eee.a.e. fff.a.f. ggg.b.D. C.gC.gE. C.aC.aE. D.aD.aF. D.b.g.-. " +
        "a.a.Cba. b.b.DCb. b.b.EDb. C.C.EDC. CCa.f.a. DDb.g.b. EEC.g.C. DDb.DDF.";

    public static IEnumerable<Recipe> All =>
    [
        new("tune-a", 1, Rate, static sketch => ASide(sketch).Round(Length, 0.9f)),
        new("tune-b", 1, Rate, static sketch => BSide(sketch).Round(Length, 0.75f)),
        new("tune-drums", 1, Rate, static sketch => Drums(sketch).Round(Length, 0.9f)),
    ];

    // A stroll: a little guitar, a music box, and somebody who whistles along.
    static Sketch ASide(Sketch s)
    {
        Play(Whistled, (bar, at, note, seconds) =>
        {
            s.Struck(at, Hertz(note + 12), 0.22f, 0.6f, 1, 2.76f, 5.4f);
            if (bar >= 8) s.Tone(at, seconds + 0.1f, Hertz(note) * 0.97f, Hertz(note), 0.2f, attack: 0.03f, hold: seconds * 0.6f, wobble: 0.25f);
        });
        foreach (var (bar, eighth, at) in Eighths())
        {
            if (eighth is 2 or 3 or 5 or 6 or 7) Strum(s, bar, at, eighth is 2 or 6 ? 0.3f : 0.16f, ring: 0.5f, up: eighth % 2 == 1);
            s.Noise(at, 0.04f, 5000, 11000, eighth % 2 == 1 ? 0.22f : 0.1f, attack: 0.012f);
            if (eighth is 2 or 6) s.Slap(at, 0.03f, 0.25f, 1500, 2700);
        }
        s.Room(0.4f, 0.18f);
        foreach (var (bar, eighth, at) in Eighths())
            if (eighth is 0 or 3 or 4 or 7)
                s.Pluck(at, Hertz(Low(bar, fifth: eighth >= 4)), 0.55f, eighth is 0 or 4 ? 0.9f : 0.5f, softness: 0.75f);
        return s;
    }

    // A scuffle: a brass band that can't stand still, and a comb with paper.
    static Sketch BSide(Sketch s)
    {
        Play(Hummed, (_, at, note, seconds) => s
            .Tone(at, seconds * 0.85f + 0.06f, Hertz(note) * 0.96f, Hertz(note), 0.34f, Shape.Saw, 0.015f, hold: seconds * 0.6f, wobble: 0.3f)
            .Tone(at, seconds * 0.85f + 0.05f, Hertz(note - 12), Hertz(note - 12), 0.3f, Shape.Square, attack: 0.01f, hold: seconds * 0.5f));
        foreach (var (bar, eighth, at) in Eighths())
        {
            if (eighth % 2 == 1) Strum(s, bar, at, 0.42f, ring: 0.13f, up: true);
            if (eighth is 2 or 6)
                for (var hand = 0; hand < 3; hand++) s.Slap(at + hand * 0.011f, 0.035f, 0.3f, 1100, 1900, 3400);
        }
        s.Room(0.3f, 0.14f);
        foreach (var (bar, eighth, at) in Eighths())
        {
            var note = Hertz(Low(bar, fifth: eighth is 3 or 4 or 5));
            s.Tone(at, eighth % 2 == 0 ? 0.24f : 0.14f, note, note, eighth % 2 == 0 ? 0.55f : 0.35f, Shape.Saw, attack: 0.008f, hold: 0.06f);
        }
        return s;
    }

    // Whatever the toy box holds: a drum, two wooden blocks, tins, and a duck that ends each line.
    static Sketch Drums(Sketch s)
    {
        foreach (var (bar, eighth, at) in Eighths())
        {
            var fill = bar % 4 == 3 && eighth >= 5;
            if (eighth is 0 or 4 || (eighth == 3 && bar % 2 == 0) || (eighth == 7 && bar % 2 == 1))
                s.Tone(at, 0.16f, 240, 72, 1.1f).Slap(at, 0.02f, 0.25f, 900);
            if (eighth is 2 or 6) s.Noise(at, 0.12f, 900, 7500, 0.85f).Slap(at, 0.07f, 0.5f, 230, 420);
            if (fill) s.Tone(at, 0.17f, 420 - eighth * 35, 250 - eighth * 22, 0.7f).Slap(at, 0.03f, 0.2f, 1100);
            s.Noise(at, eighth == 7 ? 0.1f : 0.03f, 5500, 11000, eighth % 2 == 1 ? 0.4f : 0.25f);
            // Three against four: the blocks come round to the start every third bar.
            if ((bar % 4 * 8 + eighth) % 3 == 0 && !fill) s.Struck(at, (bar * 8 + eighth) % 2 == 0 ? 1046.5f : 784, 0.025f, 0.32f, 1, 2.7f);
            if (bar % 8 == 7 && eighth is 5 or 6)
                s.Tone(at, 0.13f, 700, eighth == 5 ? 1250 : 980, 0.3f, Shape.Saw, attack: 0.02f, hold: 0.04f, wobble: 0.8f, wobbles: 30);
        }
        return s.Drive(3).Room(0.25f, 0.12f);
    }

    static void Play(string melody, Action<int, float, int, float> play)
    {
        var eighths = melody.Replace(" ", "");
        for (var i = 0; i < eighths.Length; i++)
        {
            if (!char.IsLetter(eighths[i])) continue;
            var held = 1;
            while (i + held < eighths.Length && eighths[i + held] == '.') held++;
            play(i / 8, Time(i), Note(char.ToLowerInvariant(eighths[i])) + (char.IsUpper(eighths[i]) ? 12 : 0), Time(i + held) - Time(i));
        }
    }

    static IEnumerable<(int Bar, int Eighth, float At)> Eighths()
    {
        for (var i = 0; i < Bars * 8; i++) yield return (i / 8, i % 8, Time(i));
    }

    static void Strum(Sketch s, int bar, float at, float level, float ring, bool up)
    {
        for (var i = 0; i < 4; i++)
        {
            var tone = up ? 3 - i : i;
            // Root, third and fifth, and the root once more, all within an octave from g.
            var note = Note(ChordTone(bar, tone % 3));
            s.Pluck(at + i * 0.009f, Hertz(note < 7 ? note + 12 : note) / (tone == 3 ? 2 : 1), ring, level, softness: 0.3f);
        }
    }

    static char ChordTone(int bar, int third) => "cdefgab"[("cdefgab".IndexOf(Chords[bar]) + third * 2) % 7];

    /// <summary>The bass stays between f and e, where a small speaker still has it.</summary>
    static int Low(int bar, bool fifth) => Note(ChordTone(bar, fifth ? 2 : 0)) is var note && note >= 5 ? note - 24 : note - 12;

    /// <summary>Semitones above c.</summary>
    static int Note(char letter) => letter switch { 'c' => 0, 'd' => 2, 'e' => 4, 'f' => 5, 'g' => 7, 'a' => 9, _ => 11 };

    /// <summary>Off-beats come a little late, or it marches.</summary>
    static float Time(int eighth) => (eighth / 2 + (eighth % 2 == 1 ? 0.56f : 0)) * 0.5f;

    static float Hertz(int aboveC) => 261.63f * MathF.Pow(2, aboveC / 12f);
}
