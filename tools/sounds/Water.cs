namespace KZ.Sounds;

/// <summary>Bath water, and the pot lid that serves as a shield.</summary>
static class Water
{
    public static IEnumerable<Recipe> All =>
    [
        // The hole closes with a rising plop, and the drops come down.
        Recipe.Effect("splash-small", static s => Drops(s
            .Noise(0, 0.12f, 900, s.Vary(5000), 0.5f)
            .Tone(0.02f, 0.12f, s.Vary(380, 0.15f), s.Vary(900), 0.9f), 0.09f, 0.2f, 5, 0.22f)),
        Recipe.Effect("splash-big", static s => Drops(s
            .Slap(0, 0.05f, 0.7f, s.Vary(300), s.Vary(900), 2300)
            .Noise(0, 0.5f, 500, s.Vary(4800), 1.2f, attack: 0.015f, hold: 0.08f)
            .Tone(0.05f, 0.22f, s.Vary(140), s.Vary(380), 0.9f, attack: 0.015f)
            .Drive(1.4f), 0.14f, 0.3f, 14, 0.2f)),
        Recipe.Effect("swim-stroke", static s => Drops(s.Whoosh(0, 0.26f, 450, s.Vary(1500, 0.2f), 1), 0.08f, 0.16f, 4, 0.1f), louder: -6),

        Recipe.Effect("shield-whoosh", static s => s
            .Whoosh(0, 0.3f, 260, s.Vary(1500), 1)
            .Tone(0.03f, 0.26f, s.Vary(620), 470, 0.07f, attack: 0.09f, wobble: 0.7f, wobbles: 22)),
        // Enamel on tin: a bright edge, and a pan's uneven partials that wobble as it rings.
        Recipe.Effect("shield-clang", static s => s
            .Struck(0, s.Vary(440, 0.05f), 0.19f, 0.8f, 1, 1.03f, 1.73f, 2.33f, 3.91f, 4.11f, 6.3f)
            .Tone(0, 0.42f, s.Vary(700, 0.05f), 620, 0.4f, wobble: 0.8f, wobbles: 15)
            .Slap(0, 0.04f, 1.2f, s.Vary(320), s.Vary(1900), 4600)
            .Drive(1.7f)),
    ];

    /// <summary>Little bubbles, each a short rising tone, fewer and fainter towards the end.</summary>
    static void Drops(Sketch sketch, float from, float seconds, int count, float level)
    {
        for (var i = 0; i < count; i++)
        {
            var share = (i + 0.5f + sketch.Hiss() * 0.5f) / count;
            var pitch = sketch.Vary(1250, 0.45f);
            sketch.Tone(from + seconds * share * share, 0.05f, pitch, pitch * 1.6f, level * (1 - share * 0.6f));
        }
    }
}
