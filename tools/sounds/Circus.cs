namespace KZ.Sounds;

/// <summary>The circus ring: its springboard, its shutter and its band.</summary>
static class Circus
{
    public static IEnumerable<Recipe> All =>
    [
        Recipe.Effect("boing", static s => s
            .Slap(0, 0.04f, 0.6f, 260, 700)
            .Tone(0, 0.55f, 130, 420, 0.9f, Shape.Triangle, hold: 0.15f, wobble: 3, wobbles: 19), 1),
        Recipe.Effect("shutter", Shutter, 1),
        Recipe.Effect("drum-roll", Roll, 1) with { Rate = 24000 },
    ];

    static void Shutter(Sketch s)
    {
        for (var slat = 0; slat < 8; slat++) s.Struck(slat * 0.04f, s.Vary(520 + slat * 45), 0.04f, 0.5f, 1, 1.51f, 2.44f, 3.9f);
    }

    // The drum roll swells for three seconds, and ends on the cymbal.
    static void Roll(Sketch s)
    {
        for (var beat = 0; beat < 60; beat++)
        {
            var at = beat * 0.05f;
            var level = s.Vary(0.2f + beat / 110f, 0.15f);
            s.Noise(at, 0.1f, 900, 7500, level).Slap(at, 0.06f, level * 0.6f, 230, 420);
        }
        s.Tone(3, 0.25f, 220, 70, 1).Noise(3, 1.1f, 3500, 11000, 1).Struck(3, 2130, 0.3f, 0.1f, 1, 1.47f, 2.09f, 2.83f);
    }
}
