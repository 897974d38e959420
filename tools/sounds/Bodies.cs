namespace KZ.Sounds;

/// <summary>What vinyl toys sound like when they run, hit and fall.</summary>
static class Bodies
{
    public static IEnumerable<Recipe> All =>
    [
        Recipe.Effect("foot-light", static s => s
            .Tone(0, 0.07f, s.Vary(190), 90, 0.9f)
            .Noise(0, 0.03f, 500, 3000, 0.5f)),
        Recipe.Effect("foot-heavy", static s => s
            .Tone(0, 0.13f, s.Vary(150), 60, 1)
            .Noise(0, 0.05f, 300, 2200, 0.7f)
            .Tone(0.01f, 0.05f, s.Vary(900), 1300, 0.08f)),
        Recipe.Effect("limb-light", static s => s
            .Tone(0, 0.08f, s.Vary(300), 150, 0.8f, Shape.Triangle)
            .Noise(0, 0.04f, 700, 3500, 0.6f)),
        Recipe.Effect("limb-heavy", static s => s
            .Tone(0, 0.14f, s.Vary(260), 95, 1, Shape.Triangle)
            .Noise(0, 0.07f, 400, 3000, 1)
            .Tone(0.015f, 0.09f, s.Vary(620), 980, 0.12f)),
        Recipe.Effect("body-light", static s => s
            .Tone(0, 0.16f, s.Vary(170), 70, 1)
            .Noise(0, 0.07f, 200, 1500, 0.9f)),
        Recipe.Effect("body-heavy", static s => s
            .Tone(0, 0.28f, s.Vary(140), 42, 1.2f)
            .Noise(0, 0.11f, 120, 1400, 1.4f)
            .Tone(0.03f, 0.14f, s.Vary(420), 760, 0.14f, wobble: 1, wobbles: 22)),
        Recipe.Effect("head-light", static s => s
            .Struck(0, s.Vary(430), 0.07f, 0.7f, 1, 2.3f, 3.9f)
            .Noise(0, 0.02f, 800, 5000, 0.5f)),
        // An empty vinyl head: a hollow knock with a little spring behind it.
        Recipe.Effect("head-heavy", static s => s
            .Struck(0, s.Vary(330), 0.12f, 0.9f, 1, 2.2f, 3.6f)
            .Tone(0, 0.15f, 180, 70, 1)
            .Noise(0, 0.03f, 500, 4500, 1)
            .Tone(0.04f, 0.35f, s.Vary(520), 300, 0.16f, wobble: 2.5f, wobbles: 17)),
        Recipe.Effect("landing", static s => s
            .Tone(0, 0.2f, s.Vary(130), 50, 1)
            .Noise(0, 0.12f, 150, 1800, 1)
            .Tone(0.02f, 0.1f, s.Vary(700), 420, 0.12f)),
        Recipe.Effect("grab", static s => s
            .Noise(0, 0.05f, 900, 4000, 0.6f, attack: 0.01f)
            .Tone(0, 0.07f, s.Vary(320), 520, 0.7f, Shape.Triangle)),
        Recipe.Effect("let-go", static s => s
            .Tone(0, 0.07f, s.Vary(560), 300, 0.6f, Shape.Triangle)
            .Noise(0.01f, 0.04f, 1500, 6000, 0.4f)),
        Recipe.Effect("drag", static s =>
        {
            for (var i = 0; i < 5; i++) s.Noise(i * 0.045f, s.Vary(0.07f, 0.3f), 300, s.Vary(1500, 0.3f), 0.6f, attack: 0.02f);
        }),
        Recipe.Effect("swing", static s => s
            .Noise(0, 0.22f, 500, s.Vary(2600), 1, attack: 0.09f)
            .Noise(0.03f, 0.16f, 1200, 5200, 0.35f, attack: 0.07f)),
        Recipe.Effect("jump", static s => s
            .Tone(0, 0.2f, 210, 560, 0.9f, Shape.Triangle, attack: 0.008f)
            .Tone(0, 0.16f, 420, 1120, 0.2f)
            .Noise(0, 0.05f, 400, 2500, 0.25f), 1),
        // The wind is out, the stars come: a thump, then a spring that runs down.
        Recipe.Effect("knock-out", static s => s
            .Tone(0, 0.25f, s.Vary(160), 45, 1.2f)
            .Noise(0, 0.08f, 200, 2500, 1.2f)
            .Tone(0.06f, 0.75f, s.Vary(680), 170, 0.5f, Shape.Triangle, wobble: 2, wobbles: 13)),
        Recipe.Effect("death", static s => s
            .Tone(0, 0.5f, s.Vary(520), 65, 0.8f, Shape.Saw, wobble: 0.8f, wobbles: 9)
            .Noise(0.4f, 0.2f, 150, 1200, 1)
            .Tone(0.4f, 0.25f, 120, 45, 1)),
    ];
}
