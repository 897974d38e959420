/*
 * Describes the sounds of the kitchen, the bakery and the lift, as single effects through Once and
 * as two-second loops through Loop. The layered ones use Bed for an even noise and Times for a
 * stroke repeated at a steady pace. Both give back the sketch they were handed, so calls can be
 * nested and chained. These helpers are internal, so a change to one reaches its callers elsewhere
 * in the assembly too.
 */
namespace KZ.Sounds;

/// <summary>The feeding kitchen and the bakery: hatches, dough and steam; belts, oven, sparks and a lift.</summary>
static class Factory
{
    const int Rate = 24000;

    /// <summary>
    /// In a loop, strokes times spacing must come to two seconds, or the beat stumbles where the
    /// end meets the start: the belt has 12 at 1/6, the oven 22 at 1/11, the lift 28 at 1/14. The
    /// time of a beat can also shape it: the buzz of the sparks has level 0.3 + at * 0.5, from 0.3
    /// at first to 0.725 at the sixth, 0.85 seconds in.
    /// </summary>
    public static IEnumerable<Recipe> All =>
    [
        Once("kitchen-bell", static s => Times(s, 5, 0.27f, static (s, at) => s.Struck(at, 1480, 0.16f, 0.8f, 1, 2.02f, 2.76f, 4.1f))),
        Once("big-button", static s => s.Slap(0, 0.03f, 1, 380, 1500).Tone(0.03f, 0.2f, 520, 780, 0.4f, Shape.Triangle, hold: 0.1f)),
        Once("hatch-open", static s => s.Struck(0, 190, 0.07f, 0.8f, 1, 1.7f, 2.9f, 5.2f)
            .Tone(0.03f, 0.35f, 620, 260, 0.25f, Shape.Saw, attack: 0.03f, hold: 0.15f, wobble: 1.2f, wobbles: 31)),
        Once("hatch-shut", static s => s.Slap(0, 0.06f, 1, 160, 520).Struck(0, 240, 0.1f, 0.7f, 1, 1.6f, 2.7f, 4.4f)
            .Tone(0.02f, 0.3f, 170, 190, 0.4f, wobble: 2.5f, wobbles: 17).Drive(1.6f)),
        Once("door-swing", static s => s.Whoosh(0, 0.3f, 250, 900, 0.6f)
            .Tone(0, 0.3f, 760, 1150, 0.2f, Shape.Saw, attack: 0.04f, hold: 0.15f, wobble: 0.8f, wobbles: 27)),
        Once("door-flap", static s => s.Slap(0, 0.04f, 1, 240, 640).Slap(0.13f, 0.03f, 0.4f, 260, 700)),
        Once("dough-plop", static s => s.Noise(0, 0.08f, 300, 1200, 0.4f, attack: 0.03f).Tone(0.04f, 0.16f, 170, 620, 1).Drive(1.5f)),
        Once("press-squelch", static s => Times(s.Tone(0, 1.3f, 130, 75, 0.5f, Shape.Saw, attack: 0.04f, hold: 0.9f, wobble: 2.5f, wobbles: 19),
                9, 0.14f, static (s, at) => s.Tone(at, 0.09f, s.Vary(260, 0.3f), s.Vary(700, 0.3f), 0.5f))
            .Tone(1.35f, 0.14f, 300, 1100, 0.9f)),
        Once("steam-hiss", static s => s.Noise(0, 1.4f, 2500, 8000, 0.7f, attack: 0.05f, hold: 0.8f)
            .Tone(0.1f, 1.3f, 1500, 2100, 0.25f, attack: 0.3f, hold: 0.8f, wobble: 0.3f, wobbles: 11)),
        Loop("steam-loop", static s => Bed(s, 900, 6500, 0.7f)),
        Loop("belt-loop", static s => Times(Bed(s, 90, 320, 0.5f), 12, 1 / 6f, static (s, at) => s.Slap(at, 0.02f, s.Vary(0.4f, 0.4f), 420, 1150))),
        Loop("oven-loop", static s => Times(Bed(s, 70, 480, 1), 22, 1 / 11f, static (s, at) =>
            s.Noise(at + s.Vary(0.04f, 1), 0.02f, 1800, 6000, s.Vary(0.2f, 0.9f)))),
        Once("oven-gulp", static s => s.Whoosh(0, 0.4f, 150, 900, 0.8f).Tone(0.1f, 0.16f, 260, 90, 1).Tone(0.27f, 0.18f, 110, 330, 0.9f).Drive(1.6f)),
        Once("oven-breath", static s => s.Whoosh(0, 2.2f, 120, 1800, 1).Tone(0, 2.1f, 70, 190, 0.3f, Shape.Saw, attack: 0.8f, hold: 1.1f)),
        Once("catch-fire", static s => s.Whoosh(0, 0.35f, 200, 2400, 1).Noise(0.1f, 0.4f, 1500, 5000, 0.25f)),
        Once("spark-buzz", static s => Times(s, 6, 0.17f, static (s, at) => s
            .Tone(at, s.Vary(0.12f, 0.3f), 118, 122, 0.3f + at * 0.5f, Shape.Saw, hold: 0.07f).Noise(at, 0.03f, 3000, 8000, 0.3f))),
        Once("spark-zap", static s => s.Tone(0, 0.16f, 2600, 240, 0.7f, Shape.Saw, wobble: 5, wobbles: 70).Noise(0, 0.09f, 2000, 9000, 0.7f).Drive(2)),
        Loop("lift-loop", static s => Times(Bed(s, 140, 260, 0.6f), 28, 1 / 14f, static (s, at) => s.Struck(at, 880, 0.012f, 0.15f, 1, 2.3f))),
        Once("lift-ding", static s => s.Struck(0, 1175, 0.22f, 0.8f, 1, 2.01f, 3.9f)),
        Once("belt-hooter", static s => Times(s, 2, 0.45f, static (s, at) => s
            .Tone(at, 0.36f, 330, 350, 0.5f, Shape.Square, attack: 0.02f, hold: 0.26f).Tone(at, 0.36f, 415, 440, 0.4f, Shape.Saw, hold: 0.26f))),
    ];

    /// <summary>
    /// What add returns is dropped here, so a sound counts only as far as it is drawn into the
    /// sketch handed in.
    /// </summary>
    internal static Recipe Once(string name, Func<Sketch, Sketch> add) => Recipe.Effect(name, sketch => add(sketch), 1) with { Rate = Rate };

    /// <summary>Two seconds that go round.</summary>
    internal static Recipe Loop(string name, Func<Sketch, Sketch> add) => Recipe.Loop(name, 2, Rate, sketch => add(sketch));

    /// <summary>An even noise, from breaths that overlap.</summary>
    internal static Sketch Bed(Sketch sketch, float low, float high, float level) =>
        Times(sketch, 8, 0.25f, (s, at) => s.Noise(at, 1, low, high, level, attack: 0.25f, hold: 0.3f));

    /// <summary>
    /// Calls add at 0, every, 2 * every and so on: the kitchen bell's 5 strokes at 0.27 end with
    /// one at 1.08. Bed rests on this as well: its 8 breaths last a second each and start 0.25
    /// apart, so that up to four overlap.
    /// </summary>
    internal static Sketch Times(Sketch sketch, int count, float every, Func<Sketch, float, Sketch> add)
    {
        // Each time is multiplied out and not summed up, so rounding does not pile up over many
        // strokes. A count of 0 draws nothing.
        for (var i = 0; i < count; i++) add(sketch, i * every);
        // The sketch that came in, not what add gave back, so a chain goes on with the same one.
        return sketch;
    }
}
