namespace KZ.Sounds;

/// <summary>A big wheel, its pier and its gramophone. The game plays most of these at full volume, so they are made soft.</summary>
static class Fair
{
    const int Rate = 22050;

    public static IEnumerable<Recipe> All =>
    [
        // A motor, and the tick of its cogs.
        Recipe.Loop("wheel-hum-loop", 2, Rate, static s =>
        {
            s.Add(0, 2, static (_, t) => 0.4f * MathF.Sin(t * 98 * MathF.Tau) + 0.22f * MathF.Sin(t * 197 * MathF.Tau)
                + 0.1f * MathF.Sin(t * 294 * MathF.Tau));
            for (var cog = 0; cog < 12; cog++) s.Slap(cog / 6f, 0.02f, cog % 2 == 0 ? 0.7f : 0.4f, 420, 1100);
        }, louder: -28),

        // A wavering note, with a scratch in each turn of the record.
        Recipe.Loop("record-loop", 2, Rate, static s =>
        {
            s.Add(0, 2, static (_, t) => 0.3f * MathF.Sin(t * 175 * MathF.Tau + 7 * MathF.Sin(t * MathF.Tau)));
            s.Noise(0, 2.4f, 1500, 5000, 0.12f, attack: 0.3f, hold: 1.9f);
            for (var i = 0; i < 14; i++) s.Slap(1 + s.Hiss() * 0.95f, 0.003f, i == 0 ? 1 : 0.4f, s.Vary(2600, 0.3f));
        }, louder: -30),
        Effect("wheel-bell", static s =>
        {
            for (var i = 0; i < 3; i++) s.Struck(i * 0.17f, 1047, i == 2 ? 0.3f : 0.15f, 0.8f, 1, 2.02f, 2.76f, 4.1f);
        }),
        Effect("carriage-creak", static s => Slip(s, s.Vary(0.8f, 0.2f), s.Vary(260, 0.2f), 0.99f), 3, louder: -12),
        Effect("carriage-snap", static s =>
            s.Slap(0, 0.04f, 1, 480, 1300, 2900).Noise(0, 0.15f, 900, 6000, 0.6f).Pluck(0.03f, 110, 0.3f, 0.7f)
            .Tone(0.12f, 0.75f, 1300, 330, 0.35f, attack: 0.04f, hold: 0.5f).Drive(2)),

        // A plank falls when this ends, so both takes are as long as each other.
        Recipe.Loop("pier-crack", 1.2f, Rate, static s => Slip(s.Slap(0.004f, 0.03f, 1, s.Vary(700), 2100), 1.05f, s.Vary(480), 0.93f)
            .Slap(1.06f, 0.02f, 1.6f, s.Vary(520), 1500, 3100).Noise(1.06f, 0.14f, 800, 6000, 0.8f), variants: 2),
        Effect("bulb-pop", static s =>
            s.Tone(0, 0.05f, 500, 1500, 0.8f).Noise(0, 0.09f, 3000, 9000, 0.5f).Struck(0.05f, 3900, 0.04f, 0.3f, 1, 1.4f)),
        Effect("gust", static s =>
            s.Whoosh(0, 1.5f, 250, 1100, 1).Tone(0.2f, 1.1f, 520, 700, 0.08f, attack: 0.5f, hold: 0.1f, wobble: 0.4f)),

        // A hooter, a rising whistle and a siren of two notes.
        Effect("alarm-frame", static s =>
        {
            for (var i = 0; i < 3; i++) s.Tone(i * 0.36f, 0.28f, 233, 220, 0.7f, Shape.Saw, attack: 0.02f, hold: 0.2f);
        }, louder: -8),
        Effect("alarm-speed", static s =>
            s.Tone(0, 1.3f, 300, 1500, 0.7f, Shape.Triangle, attack: 0.05f, hold: 1.1f, wobble: 1, wobbles: 11),
            louder: -8),
        Effect("alarm-carriage", static s =>
        {
            for (var i = 0; i < 6; i++)
                s.Tone(i * 0.24f, 0.25f, 784 - i % 2 * 197, 784 - i % 2 * 197, 0.7f, Shape.Triangle, attack: 0.01f, hold: 0.2f);
        }, louder: -8),
    ];

    static Recipe Effect(string name, Action<Sketch> add, int variants = 1, float louder = 0) =>
        Recipe.Effect(name, add, variants, louder) with { Rate = Rate };

    /// <summary>Wood that sticks and slips; each gap is so much of the one before.</summary>
    static Sketch Slip(Sketch sketch, float seconds, float pitch, float hurry)
    {
        for (var (at, gap) = (0.02f, hurry > 0.95f ? 0.024f : 0.07f); at < seconds; at += sketch.Vary(gap =
            Math.Max(gap * hurry, 0.01f), 0.2f))
            sketch.Slap(at, 0.014f, 0.25f + 0.4f * MathF.Sin(at / seconds * 2.6f), pitch * (1 + at * 0.4f), pitch * 3.1f);
        return sketch;
    }
}
