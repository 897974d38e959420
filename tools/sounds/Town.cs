/*
 * Makes the recipes for the town, each a name with a function that lays tones and noise on a
 * sketch and hands it on. Single sounds go through Once, repeating ones through the Loop below,
 * which adds their length and rate.
 */
using static KZ.Sounds.Factory;

namespace KZ.Sounds;

/// <summary>The play-mat town: its vehicles, its garages and its drain.</summary>
static class Town
{
    const int Rate = 24000;

    /// <summary>
    /// Counts and gaps are fitted to the lengths: 16 motor strokes of 1/16 second fill their loop
    /// of one second, and 30 door slats of 0.08 end at 2.4, just before the slap at 2.42.
    /// </summary>
    public static IEnumerable<Recipe> All =>
    [
        Loop("motor-loop", 1, static s => Times(s, 16, 1 / 16f, static (s, at) => s
            .Tone(at, 0.07f, s.Vary(150), 85, 0.8f, Shape.Saw).Slap(at, 0.015f, s.Vary(0.35f, 0.4f), 340, 910))),
        Once("honk-honk", static s => Honk(Honk(s, 0, 0.13f, 1), 0.2f, 0.36f, 1)),
        Once("traffic-jam", static s => Times(s, 9, 0.17f, static (s, at) => Honk(s, at, s.Vary(0.25f, 0.5f), s.Vary(1, 0.35f))).Room(0.4f, 0.3f)),
        Once("brake-squeal", static s => s.Tone(0, 0.6f, 2100, 1500, 0.4f, Shape.Triangle, attack: 0.04f, hold: 0.4f, wobble: 0.5f, wobbles: 37)
            .Noise(0.6f, 0.25f, 2500, 7000, 0.3f, attack: 0.02f)),
        Once("tyre-skid", static s => s.Tone(0, 0.5f, 980, 860, 0.5f, Shape.Saw, attack: 0.05f, hold: 0.3f, wobble: 1.2f, wobbles: 43)
            .Noise(0, 0.5f, 700, 2400, 0.3f, attack: 0.05f, hold: 0.3f)),
        Once("reverse-beep", static s => s.Tone(0, 0.28f, 1050, 1050, 0.5f, Shape.Triangle, attack: 0.01f, hold: 0.22f)),
        Once("tin-crash", static s => Times(s.Slap(0, 0.08f, 1, 110, 290).Noise(0, 0.2f, 600, 6000, 0.7f), 7, 0.09f,
            static (s, at) => s.Struck(at * s.Vary(1), s.Vary(620, 0.5f), 0.06f, 0.6f - at * 0.8f, 1, 1.7f, 2.9f, 4.4f)).Drive(1.8f)),
        Once("roller-door", static s => Times(s.Noise(0, 2.4f, 120, 420, 0.4f, attack: 0.3f, hold: 1.8f), 30, 0.08f,
            static (s, at) => s.Struck(at, s.Vary(380 + at * 90), 0.02f, s.Vary(0.5f, 0.4f), 1, 2.3f, 3.9f)).Slap(2.42f, 0.06f, 1, 170, 560)),
        Loop("garage-snores-loop", 3, static s => Times(s, 26, 0.04f, static (s, at) => s.Tone(at, 0.04f, 120 + at * 50, 90, 0.3f + at * 0.6f, Shape.Saw))
            .Noise(0, 1.1f, 200, 700, 0.25f, attack: 0.7f).Tone(1.4f, 0.9f, 1300, 700, 0.2f, attack: 0.1f, hold: 0.4f, wobble: 0.6f, wobbles: 7)),
        Loop("drain-gurgle-loop", 4, static s => Times(s, 17, 0.23f, static (s, at) => s
            .Tone(at + s.Vary(0.08f, 1), s.Vary(0.1f, 0.4f), s.Vary(170, 0.35f), s.Vary(480, 0.35f), s.Vary(0.5f, 0.8f))).Room(0.3f, 0.3f)),
    ];

    /// <summary>
    /// Two horns a major third apart, each sliding up about a semitone; the pitch multiplies both,
    /// so the third stays. Holding 70 percent leaves a honk of 0.13 seconds 0.024 to fade.
    /// </summary>
    static Sketch Honk(Sketch s, float at, float seconds, float pitch) => s
        .Tone(at, seconds, 370 * pitch, 392 * pitch, 0.5f, Shape.Saw, attack: 0.015f, hold: seconds * 0.7f)
        .Tone(at, seconds, 466 * pitch, 494 * pitch, 0.35f, Shape.Square, attack: 0.015f, hold: seconds * 0.7f);

    /// <summary>
    /// Being a member of the class, it comes before any Loop from the static using. The lambda
    /// drops the returned sketch, whose layers are already in place.
    /// </summary>
    static Recipe Loop(string name, int seconds, Func<Sketch, Sketch> add) => Recipe.Loop(name, seconds, Rate, sketch => add(sketch));
}
