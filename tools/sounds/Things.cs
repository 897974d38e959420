namespace KZ.Sounds;

/// <summary>What props sound like, and the interface.</summary>
static class Things
{
    public static IEnumerable<Recipe> All =>
    [
        Recipe.Effect("wood-soft", static s => s
            .Struck(0, s.Vary(260), 0.05f, 0.8f, 1, 2.6f, 4.1f)
            .Noise(0, 0.02f, 400, 2500, 0.4f)),
        Recipe.Effect("wood-hard", static s => s
            .Struck(0, s.Vary(210), 0.08f, 1, 1, 2.7f, 4.4f, 6.1f)
            .Tone(0, 0.12f, 130, 70, 0.9f)
            .Noise(0, 0.04f, 300, 5000, 1)),
        Recipe.Effect("metal-soft", static s => s
            .Struck(0, s.Vary(610), 0.16f, 0.7f, 1, 1.51f, 2.48f, 3.2f)
            .Noise(0, 0.01f, 1500, 8000, 0.4f)),
        Recipe.Effect("metal-hard", static s => s
            .Struck(0, s.Vary(470), 0.3f, 0.9f, 1, 1.48f, 2.31f, 3.07f, 4.6f)
            .Tone(0, 0.1f, 150, 80, 0.8f)
            .Noise(0, 0.03f, 800, 9000, 1)),
        Recipe.Effect("cloth-soft", static s => s.Noise(0, 0.1f, 150, s.Vary(900), 1, attack: 0.01f)),
        Recipe.Effect("cloth-hard", static s => s
            .Noise(0, 0.16f, 90, s.Vary(1300), 1.2f, attack: 0.004f)
            .Tone(0, 0.14f, 110, 55, 0.8f)),

        Recipe.Effect("highlight", static s => s.Tone(0, 0.07f, 660, 740, 0.7f).Tone(0, 0.05f, 1320, 1480, 0.15f), 1),
        Recipe.Effect("click", static s => s.Tone(0, 0.1f, 520, 880, 0.8f, Shape.Triangle).Tone(0.03f, 0.09f, 1040, 1060, 0.25f), 1),
        Recipe.Effect("value", static s => s.Struck(0, 780, 0.05f, 0.8f, 1, 2.7f), 1),
        Recipe.Effect("level-test", static s => s.Struck(0, 523, 0.2f, 0.6f, 1, 3.9f).Struck(0.09f, 784, 0.25f, 0.6f, 1, 3.9f), 1),

        Countdown(4, 392), Countdown(3, 392), Countdown(2, 392), Countdown(1, 392),
        Recipe.Effect("COUNTDOWN_0", static s =>
        {
            foreach (var note in new[] { 523.25f, 659.26f, 784f, 1046.5f }) s.Tone(0, 0.9f, note, note, 0.4f, Shape.Saw, attack: 0.01f, hold: 0.2f, wobble: 0.15f);
            s.Noise(0, 0.25f, 2000, 9000, 0.3f);
        }, 1),

        Recipe.Effect("pop", static s => s.Tone(0, 0.06f, s.Vary(330), 980, 1).Noise(0, 0.015f, 900, 6000, 0.7f)),
        // Air that squeezes out between two lips of rubber.
        Recipe.Effect("rasp", static s =>
        {
            var flaps = s.Vary(62, 0.15f);
            s.Tone(0, 0.6f, s.Vary(150), 88, 0.7f, Shape.Square, attack: 0.02f, hold: 0.3f, wobble: 5, wobbles: flaps / 2)
                .Noise(0, 0.6f, 200, 1500, 0.45f, attack: 0.03f, hold: 0.3f);
        }),
        Recipe.Effect("inflate", static s =>
        {
            for (var i = 0; i < 4; i++)
                s.Noise(i * 0.19f, 0.2f, 700 + i * 200, 3000 + i * 500, 0.5f, attack: 0.05f)
                    .Tone(i * 0.19f, 0.19f, s.Vary(170 + i * 60), 230 + i * 80, 0.4f, Shape.Triangle, attack: 0.03f);
        }),

        Sting("sting-1", 392, 523.25f, 466.16f),
        Sting("sting-2", 440, 587.33f, 554.37f),
        Sting("sting-3", 349.23f, 523.25f, 493.88f),
        Recipe.Effect("final-sting", static s =>
        {
            foreach (var (at, note) in new[] { (0f, 261.63f), (0.12f, 329.63f), (0.24f, 392f), (0.36f, 523.25f), (0.36f, 659.26f), (0.36f, 784f) })
                s.Tone(at, 1.1f, note, note, 0.45f, Shape.Saw, attack: 0.008f, hold: 0.15f, wobble: 0.2f).Struck(at, note * 2, 0.2f, 0.2f, 1, 3.9f);
            s.Noise(0.36f, 0.5f, 3000, 10000, 0.25f);
        }, 1),
    ];

    static Recipe Countdown(int number, float note) => Recipe.Effect($"COUNTDOWN_{number}", s => s
        .Struck(0, note, 0.16f, 0.8f, 1, 3.9f, 9.2f)
        .Tone(0, 0.3f, note, note, 0.4f, Shape.Triangle, attack: 0.004f, hold: 0.05f), 1);

    // Three notes of a brass band in a matchbox: up, and then it thinks better of it.
    static Recipe Sting(string name, float first, float second, float third) => Recipe.Effect(name, s =>
    {
        s.Tone(0, 0.22f, first, first, 0.6f, Shape.Saw, attack: 0.01f, hold: 0.08f);
        s.Tone(0.14f, 0.24f, second, second, 0.7f, Shape.Saw, attack: 0.01f, hold: 0.08f);
        s.Tone(0.3f, 0.65f, third, third * 0.94f, 0.8f, Shape.Saw, attack: 0.012f, hold: 0.2f, wobble: 0.5f, wobbles: 7);
        s.Tone(0, 0.16f, 120, 60, 0.8f);
    }, 1);
}
