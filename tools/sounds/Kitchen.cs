namespace KZ.Sounds;

/// <summary>Football on the kitchen table: the ball, the referee and the fans.</summary>
static class Kitchen
{
    const int Rate = 24000;

    public static IEnumerable<Recipe> All =>
    [
        // A beach ball rings inside, far above its thud.
        Recipe.Effect("ball-kick", static s => s
            .Tone(0, 0.13f, s.Vary(210), 80, 1)
            .Slap(0, 0.04f, 0.7f, s.Vary(420), 1100)
            .Struck(0.004f, s.Vary(560), 0.07f, 0.25f, 1, 1.59f, 2.14f)
            .Drive(1.7f)),
        Recipe.Effect("whistle", static s => Blow(Blow(s, 0, 0.12f), 0.17f, 0.5f).Room(0.3f, 0.15f), 1),
        Recipe.Effect("final-whistle", static s => Blow(Blow(Blow(s, 0, 0.22f), 0.32f, 0.22f), 0.64f, 0.8f).Room(0.3f, 0.15f), 1),
        Recipe.Effect("cheer", Cheer, 1) with { Rate = Rate },
    ];

    // The pea rattles some forty times a second.
    static Sketch Blow(Sketch s, float at, float seconds) => s
        .Tone(at, seconds, 2350, 2450, 0.7f, attack: 0.012f, hold: seconds * 0.8f, wobble: 1.1f, wobbles: 41)
        .Noise(at, seconds, 1900, 4200, 0.18f, attack: 0.01f, hold: seconds * 0.7f);

    // Small throats whoop, each in its own time, and soft paws clap.
    internal static void Cheer(Sketch s)
    {
        for (var fan = 0; fan < 14; fan++)
        {
            var at = s.Vary(0.2f, 1) + fan / 8 * 0.8f;
            var pitch = s.Vary(480, 0.35f);
            s.Tone(at, 0.3f, pitch * 0.7f, pitch * 1.25f, 0.14f, Shape.Triangle, attack: 0.06f, hold: 0.22f)
                .Tone(at + 0.24f, 0.9f, pitch * 1.25f, pitch, 0.14f, Shape.Triangle, attack: 0.04f, hold: 0.4f, wobble: 0.5f,
                    wobbles: s.Vary(7, 0.2f));
        }
        for (var clap = 0; clap < 70; clap++) s.Slap(s.Vary(1.2f, 0.9f), 0.02f, 0.12f, s.Vary(1000, 0.3f), s.Vary(2100, 0.2f));
        s.Noise(0, 2.4f, 500, 2600, 0.3f, attack: 0.25f, hold: 0.9f).Room(0.5f, 0.25f);
    }
}
