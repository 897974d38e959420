/*
 * Describes the sounds of the animals as recipes, each a function that draws tones, noise and
 * knocks into a Sketch at given seconds. Small turns such a function into an effect at the common
 * Rate. Squawk and Bubbles are the shared building blocks, and return the sketch so that more can
 * be chained on.
 */
namespace KZ.Sounds;

/// <summary>Gulls, mice and fish, and the knitted octopus with its tank.</summary>
static class Critters
{
    const int Rate = 24000;

    public static IEnumerable<Recipe> All =>
    [
        Small("gull-call", 3, static s => Squawk(Squawk(s, 0, 0.26f, s.Vary(1150, 0.15f), 1), 0.3f, s.Vary(0.17f, 0.3f), s.Vary(1000),
            0.7f)),
        Small("gull-scold", 2, static s =>
        {
            // With its upstroke a squawk takes 0.135 seconds, so at steps of 0.115 each runs a
            // little into the next.
            for (var i = 0; i < 3; i++) Squawk(s, i * 0.115f, 0.1f, s.Vary(1400), 1);
            s.Drive(2.2f);
        }),
        Small("gull-squeak", 2, static s => s.Slap(0, 0.03f, 0.6f, 500, 1200)
            .Tone(0.01f, 0.07f, 1200, s.Vary(2300), 0.8f, Shape.Triangle, hold: 0.05f)
            .Tone(0.07f, 0.35f, 2200, 600, 0.8f, Shape.Triangle, hold: 0.12f, wobble: 1.5f, wobbles: 18)),
        Small("gull-flap", 2, static s => s.Whoosh(0, 0.09f, 400, s.Vary(1700), 1).Noise(0.05f, 0.03f, 1500, 5000, 0.3f)),
        Small("critter-squeak", 1, static s => s
            .Tone(0, 0.08f, 2300, 3200, 0.8f, attack: 0.008f, hold: 0.04f)
                .Tone(0.1f, 0.12f, 3300, 2500, 0.8f, attack: 0.008f, hold: 0.05f)),

        // Bubbles come first, and ever faster.
        Small("wool-swish", 1, static s => Bubbles(s, 0, 0.9f, 14, 330, 0.5f).Whoosh(0.45f, 0.75f, 160, 900, 1)),
        Small("sucker-pop", 3, static s => s.Noise(0, 0.05f, 700, 2200, 0.2f, attack: 0.03f)
            .Tone(0.045f, 0.09f, s.Vary(260), s.Vary(820), 1).Slap(0.045f, 0.025f, 0.8f, s.Vary(600), 1500).Drive(1.5f)),
        Small("glug", 1, static s =>
        {
            // Each gulp is lower than the last: the first rises from 170 to 400, the fourth from
            // 104 to 235. Being 0.17 long in steps of 0.19, they stay apart.
            for (var i = 0; i < 4; i++) s.Tone(i * 0.19f, 0.17f, 170 - i * 22, 400 - i * 55, 1, attack: 0.02f, hold: 0.06f);
            Bubbles(s, 0.2f, 0.8f, 8, 600, 0.15f).Drive(1.8f);
        }),
        Small("chest-creak", 2, static s => Bubbles(
            s.Tone(0, 0.6f, s.Vary(90), s.Vary(170), 0.4f, Shape.Saw, attack: 0.08f, hold: 0.35f, wobble: 2, wobbles: 23), 0.35f, 1.25f,
                16, 520, 0.6f)),
    ];

    static Recipe Small(string name, int variants, Action<Sketch> add) => Recipe.Effect(name, add, variants) with { Rate = Rate };

    /// <summary>A reed that is blown too hard: up in a flash, and down with a rasp.</summary>
    static Sketch Squawk(Sketch s, float at, float seconds, float pitch, float level) => s
        .Tone(at, 0.05f, pitch * 0.7f, pitch * 1.2f, level * 0.6f, Shape.Triangle, attack: 0.01f, hold: 0.03f)
        .Tone(at + 0.035f, seconds, pitch * 1.2f, pitch * 0.72f, level * 0.5f, Shape.Saw, attack: 0.01f, hold: seconds * 0.6f, wobble: 1,
            wobbles: 55);

    static Sketch Bubbles(Sketch s, float from, float seconds, int count, float pitch, float level)
    {
        for (var i = 0; i < count; i++)
        {
            // Drawn once and kept, so the rise to 1.7 times is the same interval whatever the
            // pitch.
            var own = s.Vary(pitch, 0.4f);
            // The square root crowds the bubbles towards the end: with 14 in 0.9 seconds and Hiss
            // at zero, the first two are 0.12 apart and the last two 0.03. The 0.5 must outweigh
            // the share of Hiss, or the first root could be of a negative number.
            s.Tone(from + seconds * MathF.Sqrt((i + 0.5f + s.Hiss() * 0.4f) / count), 0.07f, own, own * 1.7f, level, attack: 0.006f);
        }
        return s;
    }
}
