namespace KZ.Sounds;

/// <summary>What vinyl toys sound like when they run, hit and fall.</summary>
static class Bodies
{
    public static IEnumerable<Recipe> All =>
    [
        Recipe.Effect("foot-light", static s => s
            .Slap(0, 0.05f, 0.7f, s.Vary(330), s.Vary(780), 1900)
            .Tone(0, 0.06f, s.Vary(300), 150, 0.6f)),
        // A rubber sole gives a little squeak when it is set down hard.
        Recipe.Effect("foot-heavy", static s => s
            .Slap(0, 0.09f, 0.9f, s.Vary(240), s.Vary(610), 1500)
            .Tone(0, 0.11f, s.Vary(270), 105, 0.9f)
            .Drive(1.6f)
            .Tone(0.012f, 0.055f, s.Vary(900), s.Vary(1400), 0.12f)),
        Recipe.Effect("limb-light", static s => s
            .Slap(0, 0.06f, 1, s.Vary(460), s.Vary(1150), s.Vary(2300))
            .Tone(0, 0.06f, s.Vary(430), 230, 0.4f)),
        Recipe.Effect("limb-heavy", static s => s
            .Slap(0, 0.09f, 1.2f, s.Vary(380), s.Vary(950), s.Vary(2100))
            .Tone(0, 0.12f, s.Vary(380), 130, 0.7f)
            .Drive(2)
            .Tone(0.015f, 0.1f, s.Vary(620), 1050, 0.12f)),
        Recipe.Effect("body-light", static s => s
            .Slap(0, 0.1f, 0.7f, s.Vary(210), s.Vary(520), 1100)
            .Tone(0, 0.14f, s.Vary(250), 110, 0.9f)
            .Drive(1.6f)),
        // A full belly: the blow, and the wobble that runs through it.
        Recipe.Effect("body-heavy", static s => s
            .Slap(0, 0.12f, 1, s.Vary(230), s.Vary(560), s.Vary(1300))
            .Tone(0, 0.28f, s.Vary(260), 90, 1.1f, wobble: 1.5f, wobbles: 14)
            .Drive(2.4f)
            .Tone(0.03f, 0.2f, s.Vary(420), 700, 0.16f, Shape.Triangle, attack: 0.02f, wobble: 2, wobbles: 22)),
        // An empty vinyl head: a hollow knock, and after a heavy one a little spring.
        Recipe.Effect("head-light", static s => s
            .Struck(0, s.Vary(520), 0.045f, 0.8f, 1, 2.1f, 3.4f)
            .Slap(0, 0.03f, 0.5f, s.Vary(900), 2600)),
        Recipe.Effect("head-heavy", static s => s
            .Struck(0, s.Vary(400), 0.075f, 1, 1, 2.1f, 3.3f)
            .Slap(0, 0.06f, 0.9f, s.Vary(620), s.Vary(1700))
            .Tone(0, 0.12f, 300, 120, 0.8f)
            .Drive(1.8f)
            .Tone(0.05f, 0.4f, s.Vary(560), 330, 0.22f, Shape.Triangle, attack: 0.015f, wobble: 3, wobbles: 15)),
        // A toy falls flat and the air leaves it.
        Recipe.Effect("landing", static s => s
            .Slap(0, 0.12f, 1, s.Vary(200), s.Vary(480), s.Vary(1250))
            .Tone(0, 0.16f, s.Vary(230), 95, 0.9f)
            .Drive(1.8f)
            .Tone(0.03f, 0.13f, s.Vary(760), 470, 0.16f, Shape.Triangle, attack: 0.02f)),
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
        Recipe.Effect("swing", static s => s.Whoosh(0, s.Vary(0.22f), 380, s.Vary(1900, 0.15f), 1), peak: 0.378f),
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
}
