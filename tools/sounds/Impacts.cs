namespace KZ.Sounds;

/// <summary>Materials that hit something, beyond wood, tin and cloth; and the wind of a fall.</summary>
static class Impacts
{
    public static IEnumerable<Recipe> All =>
    [
        // Hollow, and over at once.
        Recipe.Effect("plastic-soft", static s => s.Struck(0, s.Vary(620), 0.018f, 0.7f, 1, 1.9f, 3.3f).Slap(0, 0.02f, 0.6f, s.Vary(1300), 3100)),
        Recipe.Effect("plastic-hard", static s => s
            .Struck(0, s.Vary(430), 0.03f, 0.8f, 1, 2.1f, 3.7f).Slap(0, 0.045f, 1.1f, s.Vary(600), s.Vary(1500), 3600).Drive(1.5f)),
        // A ball's air rings, and bends up as it springs back.
        Recipe.Effect("rubber-soft", static s => s.Tone(0, 0.11f, s.Vary(170), 260, 0.8f).Slap(0, 0.015f, 0.25f, 700)),
        Recipe.Effect("rubber-hard", static s => s
            .Tone(0, 0.2f, s.Vary(130), 300, 0.9f).Struck(0, s.Vary(520), 0.05f, 0.25f, 1, 1.6f).Slap(0, 0.025f, 0.7f, 420, 1100).Drive(1.4f)),
        Recipe.Effect("cardboard-soft", static s => s.Slap(0, 0.04f, 0.9f, s.Vary(260), s.Vary(640)).Noise(0, 0.06f, 500, 2600, 0.35f)),
        Recipe.Effect("cardboard-hard", static s => s
            .Slap(0, 0.08f, 1.2f, s.Vary(190), s.Vary(470), 1100).Noise(0, 0.11f, 400, 3400, 0.6f).Tone(0, 0.08f, 170, 110, 0.5f).Drive(1.5f)),
        Recipe.Effect("glass-soft", static s => s.Struck(0, s.Vary(1900), 0.045f, 0.6f, 1, 2.32f, 4.25f)),
        Recipe.Effect("glass-hard", static s => s.Struck(0, s.Vary(1450), 0.06f, 0.7f, 1, 1.43f, 2.32f, 4.25f).Slap(0, 0.02f, 0.7f, 900, 4200)),
        Recipe.Effect("ice-soft", static s => s.Struck(0, s.Vary(1150), 0.016f, 0.7f, 1, 2.8f).Noise(0, 0.04f, 2500, 7000, 0.25f)),
        Recipe.Effect("ice-hard", static s => s
            .Struck(0, s.Vary(760), 0.03f, 0.8f, 1, 2.8f, 5.1f).Noise(0, 0.12f, 1800, 7000, 0.5f).Slap(0, 0.04f, 0.8f, s.Vary(380), 1700)),

        // Fibres give one after the other; when the thing bursts, its boards clatter after them.
        Recipe.Effect("crack", static s => Splinter(s, 0, 5).Struck(0, s.Vary(310), 0.04f, 0.6f, 1, 2.7f).Drive(1.6f)),
        Recipe.Effect("burst", static s => Scatter(Splinter(s, 0, 8).Tone(0, 0.13f, 190, 80, 0.9f).Drive(2), 7, 460, 0.03f, 1, 2.6f, 4.1f)),
        Recipe.Effect("shatter", static s => Scatter(
            s.Slap(0, 0.04f, 1, s.Vary(620), 1900, 4400).Noise(0, 0.3f, 2600, 11000, 0.7f), 16, 2700, 0.035f, 1, 1.43f, 2.32f)),
        // A nail squeaks out, and the piece springs free.
        Recipe.Effect("snap", static s => Splinter(s.Tone(0, 0.05f, s.Vary(700), 1500, 0.3f, Shape.Saw), 0.04f, 3)
            .Tone(0.05f, 0.26f, s.Vary(260), 150, 0.55f, Shape.Triangle, wobble: 2.5f, wobbles: 26).Drive(1.4f)),
        Recipe.Effect("twang", static s => s
            .Pluck(0, s.Vary(165), 0.3f, 0.9f).Tone(0, 0.28f, s.Vary(330), 300, 0.3f, Shape.Triangle, wobble: 1.2f, wobbles: 19)),

        // High and level, since the loop is played at half speed for the first four seconds of a fall.
        Recipe.Loop("falling-wind-loop", 2, 22050, static s => s
            .Noise(0, 2.4f, 900, 4200, 0.8f, attack: 0.3f, hold: 1.9f).Noise(0, 2.4f, 1900, 2200, 0.6f, attack: 0.3f, hold: 1.9f)),
    ];

    static Sketch Splinter(Sketch s, float at, int fibres)
    {
        for (var i = 0; i < fibres; i++) s.Slap(at + i * s.Vary(0.016f, 0.3f), 0.012f, 1.1f / (1 + i * 0.3f), s.Vary(1100, 0.4f), s.Vary(2900, 0.3f));
        return s;
    }

    /// <summary>Pieces that land one after the other, ever softer.</summary>
    static Sketch Scatter(Sketch s, int pieces, float pitch, float ring, params ReadOnlySpan<float> partials)
    {
        for (var i = 0; i < pieces; i++) s.Struck(s.Vary(0.03f + 0.26f * i / pieces, 0.15f), s.Vary(pitch, 0.45f), ring, 0.5f - 0.35f * i / pieces, partials);
        return s;
    }
}
