namespace KZ.Sounds;

/// <summary>The circus train: its engine, its couplings, and the wall that comes down on it.</summary>
static class Railway
{
    const int Rate = 22050;

    public static IEnumerable<Recipe> All =>
    [
        // Eight chuffs, the first of each four the strongest, and two bogies going over a joint.
        Recipe.Loop("chuff-loop", 1.6f, Rate, static s =>
        {
            for (var i = 0; i < 8; i++) s.Noise(i * 0.2f, 0.19f, 350, i % 2 == 0 ? 2200 : 3400, i % 4 == 0 ? 1 : 0.55f, attack: 0.012f);
            foreach (var at in (float[])[0.3f, 0.4f, 1.1f, 1.2f]) s.Struck(at, s.Vary(310), 0.03f, 0.4f, 1, 2.3f, 3.9f);
        }),
        // A wooden whistle of three pipes, short and long.
        Effect("train-whistle", static s =>
        {
            foreach (var (at, seconds) in ((float, float)[])[(0, 0.22f), (0.3f, 0.75f)])
            {
                foreach (var pipe in (float[])[587, 740, 880]) s.Tone(at, seconds, pipe * 0.96f, pipe, 0.3f, attack: 0.04f, hold: seconds * 0.7f);
                s.Noise(at, seconds, 1200, 3000, 0.12f, attack: 0.03f, hold: seconds * 0.6f);
            }
            s.Room(0.4f, 0.2f);
        }),
        // Ever faster and higher, for as long as the coupling still holds.
        Effect("coupling-rattle", static s =>
        {
            for (var at = 0f; at < 4.9f; at += 0.17f - at * 0.024f)
                s.Struck(at, s.Vary(520 + at * 110), 0.035f, 0.45f + at * 0.1f, 1, 1.51f, 2.48f).Noise(at, 0.05f, 3000, 8000, 0.2f);
        }) with { Packed = true },
        Effect("coupling-pop", static s => s
            .Tone(0, 0.08f, 220, 900, 1).Slap(0, 0.04f, 0.8f, 480, 1300).Struck(0.03f, 390, 0.25f, 0.4f, 1, 1.51f, 2.48f)
            .Tone(0.25f, 1.1f, 1100, 330, 0.3f, attack: 0.05f, hold: 0.7f, wobble: 0.4f, wobbles: 7), louder: -16),
        Effect("landslide-rumble", static s =>
        {
            for (var i = 0; i < 22; i++) s.Struck(s.Vary(1.2f, 0.85f), s.Vary(1900, 0.3f), 0.015f, 0.16f, 1, 2.7f);
            s.Noise(0, 2.6f, 70, 320, 1, attack: 0.4f, hold: 1.2f).Drive(1.8f);
        }) with { Packed = true },
    ];

    static Recipe Effect(string name, Action<Sketch> add, float louder = 0) => Recipe.Effect(name, add, 1, louder) with { Rate = Rate };
}
