namespace KZ.Sounds;

/// <summary>Sounds of vinyl toys that run, hit and fall.</summary>
static class Bodies
{
    public static IEnumerable<Recipe> All =>
    [
        // Soft soles patter.
        Recipe.Effect("foot-light", static s => s
            .Struck(0, s.Vary(690, 0.15f), 0.016f, 0.6f, 1, 1.7f)
            .Noise(0, 0.025f, 500, s.Vary(2400, 0.3f), 1.2f, attack: 0.004f), louder: -3),
        // A rubber sole gives a little squeak when it is set down hard.
        Recipe.Effect("foot-heavy", static s => s
            .Slap(0, 0.06f, 0.8f, s.Vary(310), s.Vary(820))
            .Noise(0, 0.03f, 500, s.Vary(2800), 1, attack: 0.003f)
            .Tone(0.018f, 0.07f, s.Vary(1150), s.Vary(1700), 0.35f, attack: 0.01f), louder: -2),

        // Every blow begins with the smack of vinyl on vinyl: by that a small speaker tells it from a step.
        Recipe.Effect("limb-light", static s => s
            .Smack(s.Vary(0.045f, 0.2f), 900, 4200, 3)
            .Slap(0, 0.04f, 1, s.Vary(1000, 0.2f), s.Vary(2500, 0.2f)), louder: 7),
        Recipe.Effect("limb-heavy", static s => s
            .Slap(0, 0.06f, 1, s.Vary(420), s.Vary(1150), s.Vary(2400))
            .Tone(0, 0.12f, s.Vary(760), 170, 1.2f)
            .Drive(2)
            .Smack(0.13f, 400, 2600, 5), louder: 9),
        Recipe.Effect("body-light", static s => s
            .Tone(0, 0.16f, s.Vary(270, 0.15f), 115, 1.1f)
            .Drive(1.8f)
            .Smack(s.Vary(0.1f, 0.2f), 300, 1800, 5), louder: 4),
        // A full belly: the blow, and the wobble that runs through it.
        Recipe.Effect("body-heavy", static s => s
            .Slap(0, 0.12f, 1, s.Vary(230), s.Vary(560), s.Vary(1300))
            .Tone(0, 0.3f, s.Vary(260), 90, 1.1f, wobble: 1.5f, wobbles: 14)
            .Drive(2.4f)
            .Smack(0.16f, 350, 2200, 7)
            .Tone(0.04f, 0.26f, s.Vary(420), 760, 0.3f, Shape.Triangle, attack: 0.02f, wobble: 2, wobbles: 22), louder: 6),
        // An empty vinyl head: a hollow knock, and after a heavy one a little spring.
        Recipe.Effect("head-light", static s => s
            .Smack(0.018f, 1500, 7000, 2)
            .Struck(0, s.Vary(760, 0.1f), 0.06f, 1, 1, 2.1f, 3.4f), louder: 7),
        Recipe.Effect("head-heavy", static s => s
            .Smack(0.05f, 900, 6500, 4)
            .Struck(0, s.Vary(470), 0.09f, 1.1f, 1, 2.1f, 3.3f)
            .Tone(0, 0.12f, 300, 120, 0.7f)
            .Drive(1.8f)
            .Tone(0.05f, 0.4f, s.Vary(620), 360, 0.35f, Shape.Triangle, attack: 0.015f, wobble: 3, wobbles: 15), louder: 6),
        // A toy falls flat and the air leaves it.
        Recipe.Effect("landing", static s => s
            .Slap(0, 0.12f, 1, s.Vary(200), s.Vary(480), s.Vary(1250))
            .Tone(0, 0.16f, s.Vary(230), 95, 0.9f)
            .Drive(1.8f)
            .Noise(0.02f, 0.2f, 700, s.Vary(3000), 0.8f, attack: 0.03f)
            .Tone(0.03f, 0.2f, s.Vary(900), 430, 0.2f, Shape.Triangle, attack: 0.02f), louder: 4),
        // A suction cup goes on, and off.
        Recipe.Effect("grab", static s => s
            .Noise(0, 0.035f, 900, 4000, 0.5f, attack: 0.008f)
            .Tone(0.01f, 0.07f, s.Vary(560), 300, 0.8f, Shape.Triangle)),
        Recipe.Effect("let-go", static s => s
            .Tone(0, 0.06f, s.Vary(330), 880, 0.8f, attack: 0.006f)
            .Noise(0.025f, 0.03f, 1500, 6000, 0.5f)),
        // Rubber on a floor holds, slips, holds, slips.
        Recipe.Effect("drag", static s =>
        {
            for (var i = 0; i < 4; i++)
                s.Tone(i * 0.055f, s.Vary(0.07f, 0.2f), s.Vary(420, 0.2f), s.Vary(560, 0.2f), 0.3f, Shape.Saw, attack: 0.012f, hold: 0.01f)
                    .Noise(i * 0.055f, s.Vary(0.08f, 0.2f), 400, s.Vary(2200, 0.3f), 0.7f, attack: 0.015f, hold: 0.01f);
        }),
        // A miss must not sound like a hit.
        Recipe.Effect("swing", static s => s.Whoosh(0, s.Vary(0.22f), 380, s.Vary(1900, 0.15f), 1), louder: -3),
        Recipe.Effect("jump", static s => s
            .Tone(0, 0.18f, 250, 620, 0.9f, Shape.Triangle, attack: 0.008f, wobble: 0.6f, wobbles: 24)
            .Slap(0, 0.03f, 0.4f, 500, 1400), 1),
        // The thump, the spring that runs down, and the little birds that come flying round the head.
        Recipe.Effect("knock-out", static s =>
        {
            s.Slap(0, 0.1f, 1, s.Vary(260), s.Vary(700), s.Vary(1900))
                .Tone(0, 0.22f, s.Vary(290), 95, 1.1f)
                .Drive(2.4f)
                .Tone(0.05f, 0.5f, s.Vary(700), 210, 0.5f, Shape.Triangle, attack: 0.02f, wobble: 3, wobbles: 13);
            for (var i = 0; i < 3; i++)
            {
                var bird = s.Vary(2100, 0.12f);
                s.Tone(0.36f + i * 0.13f, 0.07f, bird, bird * 1.3f, 0.3f, attack: 0.012f)
                    .Tone(0.415f + i * 0.13f, 0.06f, bird * 1.35f, bird * 1.1f, 0.24f, attack: 0.008f);
            }
        }),
        // The air goes out of a toy, with flapping lips, and the rest drops to the floor.
        Recipe.Effect("death", static s => s
            .Tone(0, 0.62f, s.Vary(760), 150, 0.6f, Shape.Saw, attack: 0.015f, hold: 0.4f, wobble: 2.5f, wobbles: s.Vary(24))
            .Noise(0, 0.6f, 900, 4500, 0.25f, attack: 0.03f, hold: 0.4f)
            .Slap(0.58f, 0.1f, 0.9f, s.Vary(220), 560, 1300)
            .Tone(0.58f, 0.14f, 240, 100, 0.9f)),
    ];

    /// <summary>A burst of air, at once as strong as it gets.</summary>
    static Sketch Smack(this Sketch s, float seconds, float low, float high, float level) =>
        s.Noise(0, seconds, low, s.Vary(high, 0.12f), level, attack: 0.001f, hold: seconds * 0.15f);
}
