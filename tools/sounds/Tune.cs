namespace KZ.Sounds;

/// <summary>One tune in three layers over the same chords: 16 bars at 120 beats a minute.</summary>
static class Tune
{
    const int Rate = 24000, Bars = 16, Beat = Rate / 2;
    const int Length = Bars * 4 * Beat;

    // Two chords where a bar turns. Roots as notes above C.
    static readonly int[][] Chords =
    [
        [0, 4, 7], [9, 12, 16], [5, 9, 12], [7, 11, 14], [0, 4, 7], [9, 12, 16], [2, 5, 9], [7, 11, 14],
        [5, 9, 12], [7, 11, 14], [4, 7, 11], [9, 12, 16], [5, 9, 12], [7, 11, 14], [0, 4, 7], [7, 11, 17],
    ];

    // Eighths of a bar; -1 rests. Degrees count along the C major scale from c''.
    const string ASideMelody =
        "4.2.4.5. 7..5.4.2 3.3.5.4. 1...4... 4.2.4.5. 7..7.8.7 5.4.3.1. 1...-... " +
        "5.5.7.5. 6.6.8.6. 4.4.7.4. 2..3.4.. 5.7.5.3. 6.4.2.1. 0..2.4.7 7...-...";

    const string BSideMelody =
        "7.7.4.7. 9.7.5.4. 8.8.5.8. 8.6.4.1. 7.7.4.7. 9.9.11.9 8.7.5.3. 4.6.8.-. " +
        "10.9.7.5 11.9.8.6 9.7.6.4. 9.7.5.2. 10.10.9.7 11.8.6.4 7.4.2.0. 4.5.6.-.";

    public static IEnumerable<Recipe> All =>
    [
        new("tune-a", 1, Rate, static sketch => ASide(sketch).Round(Length, 0.85f)),
        new("tune-b", 1, Rate, static sketch => BSide(sketch).Round(Length, 0.85f)),
        new("tune-drums", 1, Rate, static sketch => Drums(sketch).Round(Length, 0.85f)),
    ];

    static Sketch ASide(Sketch s)
    {
        Bass(s, static (s, at, note) => s.Tone(at, 0.32f, note, note, 0.55f, Shape.Triangle, attack: 0.006f, hold: 0.05f), [0, 3, 4, 7]);
        Strum(s, [1, 3, 5, 7], 0.16f);
        Melody(s, ASideMelody, static (s, at, note, eighths) => s
            .Struck(at, note, 0.16f + 0.04f * eighths, 0.5f, 1, 3.93f)
            .Tone(at, 0.18f, note, note, 0.2f));
        return s;
    }

    static Sketch BSide(Sketch s)
    {
        Bass(s, static (s, at, note) => s.Tone(at, 0.2f, note, note, 0.6f, Shape.Saw, attack: 0.004f, hold: 0.04f), [0, 1, 2, 3, 4, 5, 6, 7]);
        Strum(s, [1, 3, 5, 7], 0.2f);
        Melody(s, BSideMelody, static (s, at, note, eighths) => s
            .Tone(at, 0.17f * eighths + 0.1f, note / 2, note / 2, 0.42f, Shape.Square, attack: 0.012f, hold: 0.1f * eighths, wobble: 0.25f)
            .Tone(at, 0.12f, note, note, 0.12f, Shape.Saw));
        return s;
    }

    static Sketch Drums(Sketch s)
    {
        for (var bar = 0; bar < Bars; bar++)
            for (var eighth = 0; eighth < 8; eighth++)
            {
                var at = Time(bar, eighth);
                var fill = bar % 8 == 7 && eighth >= 4;
                if (eighth is 0 or 3 or 4) s.Tone(at, 0.16f, 150, 48, 1.1f);
                if (eighth is 2 or 6 || fill) s.Noise(at, 0.11f, 700, 7000, fill ? 0.5f : 0.75f).Tone(at, 0.07f, 260, 170, 0.4f);
                s.Noise(at, eighth % 2 == 1 ? 0.05f : 0.025f, 5500, 11000, 0.45f);
                if ((bar * 8 + eighth) % 5 == 3) s.Struck(at, bar % 2 == 0 ? 820 : 620, 0.04f, 0.35f, 1, 2.7f);
            }
        return s;
    }

    static void Bass(Sketch s, Action<Sketch, float, float> play, int[] eighths)
    {
        for (var bar = 0; bar < Bars; bar++)
            foreach (var eighth in eighths)
            {
                // The fifth in the second half of a bar keeps it walking.
                var note = Chords[bar][eighth >= 4 ? 2 : 0];
                play(s, Time(bar, eighth), Hertz(note >= 7 ? note - 36 : note - 24));
            }
    }

    static void Strum(Sketch s, int[] eighths, float level)
    {
        for (var bar = 0; bar < Bars; bar++)
            foreach (var eighth in eighths)
                for (var string_ = 0; string_ < 3; string_++)
                {
                    var note = Hertz(Chords[bar][string_] % 12);
                    s.Struck(Time(bar, eighth) + string_ * 0.012f, note, 0.09f, level, 1, 2, 3);
                }
    }

    static void Melody(Sketch s, string melody, Action<Sketch, float, float, int> play)
    {
        int[] scale = [0, 2, 4, 5, 7, 9, 11];
        var bars = melody.Split(' ');
        for (var bar = 0; bar < Bars; bar++)
        {
            var eighth = 0;
            for (var i = 0; i < bars[bar].Length && eighth < 8;)
            {
                var start = i;
                while (i < bars[bar].Length && char.IsAsciiDigit(bars[bar][i])) i++;
                var rests = bars[bar][start] == '-';
                if (rests) i++;
                var length = 1;
                while (i < bars[bar].Length && bars[bar][i] == '.')
                {
                    length++;
                    i++;
                }
                if (!rests)
                {
                    var degree = int.Parse(bars[bar].AsSpan(start, i - start).TrimEnd('.'));
                    play(s, Time(bar, eighth), Hertz(12 + scale[degree % 7] + 12 * (degree / 7)), length);
                }
                eighth += length;
            }
        }
    }

    /// <summary>Off-beats come a little late, or it marches.</summary>
    static float Time(int bar, int eighth) => (bar * 4 + eighth / 2 + (eighth % 2 == 1 ? 0.56f : 0)) * 0.5f;

    static float Hertz(int aboveC) => 261.63f * MathF.Pow(2, aboveC / 12f);
}
