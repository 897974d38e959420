/*
 * Makes the recipes for trains, sleeper and vacuum cleaner. Whirr lays the two seconds of motor
 * that both the train and the cleaner loop rest on, and Clacking adds rail joints to the train's.
 */
using static KZ.Sounds.Factory;

namespace KZ.Sounds;

/// <summary>Under the bed: electric trains with their signals, the sleeper above, and the vacuum cleaner.</summary>
static class Underground
{
    /// <summary>
    /// Whirr counts its waves with this rate and not with the sketch's own, so the two have to
    /// agree or the motor is out of tune.
    /// </summary>
    const int Rate = 24000;

    /// <summary>
    /// The cleaner's start slides up to 330 Hz, the pitch at which its loop runs.
    /// </summary>
    public static IEnumerable<Recipe> All =>
    [
        Loop("subway-loop", static s => Clacking(Whirr(s, 220, 150, 900))),
        Once("subway-bell", Bell),
        Once("rails-singing", static s => s.Tone(0, 3.1f, 1150, 1750, 0.4f, attack: 2.2f, hold: 0.6f, wobble: 0.2f, wobbles: 9)
            .Tone(0, 3.1f, 1740, 2610, 0.2f, attack: 2.4f, hold: 0.4f).Noise(0, 3.1f, 90, 380, 0.8f, attack: 2.5f, hold: 0.4f)),
        Once("subway-brakes", static s =>
            s.Tone(0, 1.1f, 2300, 1750, 0.4f, Shape.Triangle, attack: 0.1f, hold: 0.6f, wobble: 0.5f, wobbles: 23)
            .Noise(0.9f, 0.6f, 2000, 7000, 0.5f, attack: 0.03f)),
        Recipe.Loop("snoring-loop", 5, Rate, Snore),
        Once("cleaner-start", static s => s.Slap(0, 0.03f, 1, 400, 1400).Tone(0.05f, 3.1f, 60, 330, 0.4f, Shape.Saw, attack: 1, hold: 1.9f)
            .Noise(0.05f, 3.1f, 500, 4000, 0.5f, attack: 2.2f, hold: 0.7f)),
        Loop("cleaner-loop", static s => Whirr(s, 330, 500, 4500)),
    ];

    /// <summary>Two seconds of a motor in a rush of air. Its whole number of hertz lets the ends meet.</summary>
    static Sketch Whirr(Sketch s, int hertz, float low, float high)
    {
        Bed(s, low, high, 0.5f);
        for (var partial = 1; partial <= 4; partial++)
        {
            var turn = MathF.Tau * hertz * partial / Rate;
            var level = 0.16f / partial;
            // Added as a bare wave, because Tone would fade it out. At 220 Hz the first partial
            // makes 440 whole turns in two seconds and ends where it began.
            s.Add(0, 2, (sample, _) => MathF.Sin(turn * sample) * level);
        }
        return s;
    }

    static Sketch Clacking(Sketch s)
    {
        // Eight joints a quarter of a second apart fill Whirr's two seconds.
        for (var joint = 0; joint < 8; joint++) s.Slap(joint * 0.25f, 0.03f, 0.9f, 260, 900)
            .Slap(joint * 0.25f + 0.07f, 0.03f, 0.7f, 220, 760);
        return s;
    }

    static Sketch Bell(Sketch s)
    {
        // Each stroke lasts 0.35 seconds at most and so ends before the next.
        for (var stroke = 0; stroke < 7; stroke++) s.Struck(stroke * 0.4f, stroke % 2 == 0 ? 988 : 784, 0.14f, 0.8f, 1, 2.02f, 2.76f, 4.1f);
        return s;
    }

    /// <summary>A rattle in, and a whistle out.</summary>
    static void Snore(Sketch s)
    {
        // The level follows half a sine, from nothing up to full at flap 19 and down again.
        for (var flap = 0; flap < 38; flap++) s.Slap(flap / 27f, 0.03f, MathF.Sin(flap / 38f * MathF.PI), 130 + flap, 420 + flap * 4);
        s.Noise(0, 1.4f, 300, 1100, 0.1f, attack: 0.6f, hold: 0.4f).Noise(1.9f, 1.5f, 700, 2400, 0.1f, attack: 0.2f, hold: 0.5f)
            .Tone(1.95f, 1.2f, 1100, 620, 0.07f, attack: 0.15f, hold: 0.6f, wobble: 0.5f, wobbles: 7);
    }
}
