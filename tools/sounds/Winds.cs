namespace KZ.Sounds;

/// <summary>Fans, sliding doors, and a bridge of lolly sticks.</summary>
static class Winds
{
    const int Rate = 22050;

    public static IEnumerable<Recipe> All =>
    [
        // Rushing air, a motor's drone, and the flap of paper blades. It is played at any pitch up to its own.
        Recipe.Loop("fan-loop", 2, Rate, static s =>
        {
            s.Noise(0, 2.4f, 180, 1500, 1, attack: 0.3f, hold: 1.9f).Noise(0, 2.4f, 1100, 1500, 0.3f, attack: 0.3f, hold: 1.9f);
            s.Add(0, 2, static (_, t) => 0.1f * MathF.Sin(t * 110 * MathF.Tau) + 0.06f * MathF.Sin(t * 221 * MathF.Tau));
            for (var flap = 0; flap < 26; flap++) s.Noise(flap / 13f, 0.06f, 250, 900, 0.8f, attack: 0.015f);
            s.Drive(1.6f);
        }),
        // A pawl lets go, and the spring takes over.
        Effect("fan-start", static s => Ratchet(s.Struck(0, 196, 0.12f, 0.9f, 1, 1.51f, 2.48f), 0.1f, 0.16f, 0.86f, 16)
            .Tone(0.1f, 1.3f, 90, 420, 0.45f, Shape.Triangle, attack: 0.4f, hold: 0.5f).Drive(2)),
        Effect("fan-stop", static s => Ratchet(s, 0, 0.04f, 1.25f, 8)
            .Tone(0, 0.8f, 330, 80, 0.5f, Shape.Triangle, hold: 0.3f).Struck(0.8f, 165, 0.12f, 0.9f, 1, 1.51f, 2.48f).Drive(2)),
        // The big rotor is heard from everywhere, so it is made soft.
        Recipe.Loop("rotor-loop", 2, Rate, static s => s
            .Noise(0, 2.4f, 90, 700, 1, attack: 0.3f, hold: 1.9f)
            .Add(0, 2, static (_, t) => 0.12f * MathF.Sin(t * 620 * MathF.Tau + 40 * MathF.Sin(t * MathF.Tau)))
            .Add(0, 2, static (_, t) => 0.25f * MathF.Sin(t * 82 * MathF.Tau) * MathF.Sin(t * 2 * MathF.Tau)), louder: -12),
        Effect("rotor-start", static s => s
            .Struck(0, 110, 0.3f, 0.9f, 1, 1.51f, 2.48f, 3.2f)
            .Tone(0.1f, 0.9f, 330, 660, 0.5f, Shape.Triangle, attack: 0.1f, hold: 0.6f)
            .Tone(1, 1, 330, 740, 0.5f, Shape.Triangle, attack: 0.1f, hold: 0.6f), louder: -14),
        Effect("fan-flip", static s => s
            .Whoosh(0, 0.1f, 500, 2200, 0.5f).Struck(0.07f, s.Vary(420), 0.06f, 0.8f, 1, 1.5f, 2.7f).Slap(0.07f, 0.03f, 0.8f, 700, 2100),
                2),
        // A playing card in the spokes, and a cork.
        Effect("fan-rattle", static s =>
        {
            for (var i = 0; i < 16; i++) s.Slap(i * 0.034f, 0.012f, 1 - i * 0.035f, s.Vary(520 + i * 25), s.Vary(1900));
            s.Tone(0.5f, 0.07f, 300, 1000, 0.7f).Noise(0.54f, 0.3f, 2500, 8000, 0.2f);
        }),
        Effect("door-slide", static s => s
            .Noise(0, 0.42f, 300, 1600, 0.5f, attack: 0.08f, hold: 0.25f)
            .Tone(0, 0.42f, 140, 260, 0.25f, Shape.Saw, attack: 0.05f, hold: 0.3f, wobble: 1, wobbles: 30)
            .Struck(0.42f, 310, 0.08f, 0.7f, 1, 1.02f, 1.51f, 2.48f)),
        // Wood that sticks and slips, ever faster.
        Effect("plank-creak", static s =>
        {
            for (var (at, gap) = (0f, s.Vary(0.05f)); at < 1.1f; at += s.Vary(gap = Math.Max(gap * 0.94f, 0.008f), 0.15f))
                s.Slap(at, 0.012f, 0.4f + at / 2, 380 + at * 240, 1150 + at * 500);
        }, 2),
    ];

    static Recipe Effect(string name, Action<Sketch> add, int variants = 1, float louder = 0) =>
        Recipe.Effect(name, add, variants, louder) with { Rate = Rate };

    static Sketch Ratchet(Sketch sketch, float at, float gap, float change, int clicks)
    {
        for (var i = 0; i < clicks; i++, at += gap, gap *= change) sketch.Struck(at, sketch.Vary(1100), 0.012f, 0.5f, 1, 2.3f);
        return sketch;
    }
}
