/*
 * Lists the sounds of a clockwork shark, a boat, ice and a drain, mostly at a reduced rate.
 * Clicks, toots and bubbles come from helpers that add to the given sketch and return it, so they
 * chain with further layers. Variants of a recipe run the same code with another seed, so only
 * what is drawn at random, as by Vary, sets them apart.
 */
namespace KZ.Sounds;

/// <summary>The wind-up shark, the bath boat, the ice of the penguin pool, and the plug.</summary>
static class Sea
{
    /// <summary>
    /// Holds frequencies up to 11025 Hz, half the rate; the highest band asked for here, in
    /// floe-crack, ends at 9000 Hz. Check that before adding anything brighter.
    /// </summary>
    const int Rate = 22050;

    /// <summary>
    /// Recipes with one variant give a file of the plain name, the others add -1, -2 and so on;
    /// changing a count from or to one therefore renames files.
    /// </summary>
    public static IEnumerable<Recipe> All =>
    [
        Recipe.Loop("shark-tick-loop", 1, Rate, static s => Ratchet(s, 1, 8, 8)),
        Low("shark-whirr", 1, static s => Ratchet(s, 1.3f, 12, 48).Tone(0, 1.4f, 240, 900, 0.3f, Shape.Saw, attack: 0.4f, hold: 0.8f)),
        Low("shark-gape", 2, static s => s
            .Tone(0, 0.3f, s.Vary(330), s.Vary(760), 0.7f, Shape.Saw, attack: 0.05f, hold: 0.15f, wobble: 1.2f, wobbles: 34)
            .Struck(0, s.Vary(900), 0.03f, 0.5f, 1, 2.4f)),
        Low("shark-clack", 2, static s => s
            .Slap(0, 0.03f, 1, s.Vary(520), s.Vary(1500), 3300).Struck(0, s.Vary(610), 0.07f, 0.7f, 1, 1.6f, 2.7f, 4.2f)
            .Slap(0.07f, 0.02f, 0.5f, s.Vary(700), 2100).Drive(1.6f)),

        // Two toots of a toy's horn, a third apart.
        Low("boat-horn", 1, static s => Toot(Toot(s, 0, 0.4f), 0.55f, 1.1f).Room(0.5f, 0.25f)),
        Low("hull-crack", 1, static s => s
            .Slap(0, 0.08f, 1, 190, 640, 1900).Noise(0, 0.25f, 900, 6000, 0.7f).Slap(0.09f, 0.06f, 0.7f, 260, 900, 2500)
            .Tone(0.02f, 0.6f, 130, 55, 0.9f).Noise(0.15f, 0.9f, 300, 2600, 0.4f, attack: 0.1f).Drive(1.6f)),
        Low("hull-groan", 3, static s => s
            .Tone(0, 1.5f, s.Vary(120, 0.2f), s.Vary(85, 0.25f), 0.8f, Shape.Saw, attack: 0.4f, hold: 0.5f, wobble: 0.8f, wobbles: s.Vary(17))
            .Tone(0.3f, 1.1f, s.Vary(310, 0.2f), s.Vary(260, 0.2f), 0.2f, Shape.Triangle, attack: 0.4f, wobble: 1, wobbles: 6)),
        Recipe.Loop("bubbles-loop", 2, Rate, static s => Bubbles(s, 2, 46, 420)),
        Low("winch", 1, static s => Ratchet(s, 0.42f, 14, 14).Tone(0, 0.45f, 170, 180, 0.25f, Shape.Saw, attack: 0.05f, hold: 0.33f)),

        // The plug pops, and the drain gulps lower and lower.
        Low("plug-gurgle", 1, static s =>
        {
            s.Tone(0, 0.14f, 160, 520, 1).Noise(0.2f, 2.8f, 150, 900, 0.35f, attack: 0.6f, hold: 1.4f);
            // Each gulp starts about 0.17 s after the last and lies lower: from 230 to 520 Hz at
            // first, around 118 to 296 Hz for the fifteenth. The fall is linear, so beyond 28
            // steps the starting pitch would drop below zero.
            for (var i = 0; i < 15; i++) s.Tone(0.3f + i * 0.17f + s.Hiss() * 0.03f, 0.15f, s.Vary(230 - i * 8), s.Vary(520 - i * 16), 0.7f);
            Bubbles(s, 3, 30, 700);
        }),

        Low("floe-crack", 2, static s =>
        {
            // The delay is drawn anew for each crack and multiplied by its number, so the gaps are
            // uneven while the first stays at 0. Loudness falls from 1 to 0.4.
            for (var i = 0; i < 5; i++) s.Slap(i * s.Vary(0.035f, 0.3f), 0.02f, 1 - i * 0.15f, s.Vary(1400, 0.3f), s.Vary(3800, 0.2f));
            s.Tone(0, 0.3f, s.Vary(1900), 260, 0.5f).Tone(0, 0.2f, 150, 80, 0.6f).Noise(0.15f, 1.3f, 4500, 9000, 0.16f, attack: 0.2f, hold: 0.4f);
        }),
        Low("buoy-bell", 3, static s => s.Struck(0, s.Vary(640, 0.06f), 0.3f, 1, 0.5f, 1, 1.19f, 1.5f, 2.01f, 2.7f, 4.1f)),
        Low("penguin", 3, static s =>
        {
            // The pitch is drawn once, before the loop, so the three cries of a take belong to one
            // bird. The last starts at 0.32 s and is drawn out.
            for (var (i, pitch) = (0, s.Vary(430, 0.2f)); i < 3; i++)
                s.Tone(i * 0.16f, i < 2 ? 0.12f : 0.34f, pitch, pitch * 1.3f, 0.7f, Shape.Saw, attack: 0.02f, hold: 0.06f, wobble: 2, wobbles: 40);
        }),
    ];

    /// <summary>Nothing in these is high enough to need the full rate.</summary>
    static Recipe Low(string name, int variants, Action<Sketch> add) => Recipe.Effect(name, add, variants) with { Rate = Rate };

    /// <summary>The clicks of clockwork, from so many a second to so many.</summary>
    static Sketch Ratchet(Sketch s, float seconds, float from, float to)
    {
        // Each gap is one over the rate reached at that moment, so both rates must be above zero.
        // With 1 s at 8 a second, clicks fall at 0 to 0.875 s; the 0.01 s margin keeps rounding
        // from adding one at the seam, and the even count keeps the two pitches alternating.
        for (var (at, i) = (0f, 0); at < seconds - 0.01f; at += 1 / float.Lerp(from, to, at / seconds), i++)
            s.Struck(at, i % 2 == 0 ? 1900 : 1450, 0.008f, 0.7f, 1, 1.7f, 2.9f);
        return s;
    }

    /// <summary>
    /// The third lies between these two voices (242 / 192 = 1.26); both toots of the horn have the
    /// same pitch.
    /// </summary>
    static Sketch Toot(Sketch s, float at, float seconds) => s
        .Tone(at, seconds, 192, 196, 0.6f, Shape.Saw, attack: 0.04f, hold: seconds * 0.7f)
        .Tone(at, seconds, 242, 247, 0.5f, Shape.Square, attack: 0.05f, hold: seconds * 0.7f);

    static Sketch Bubbles(Sketch s, float seconds, int count, float pitch)
    {
        // Time is cut into equal slots, and each bubble is shifted at random from the middle of
        // its own. With 46 in 2 s a slot is 0.043 s, so bubbles of 0.08 s overlap.
        for (var i = 0; i < count; i++)
        {
            // Drawn once and kept, so that the glide is always up by 1.8 times, as from 420 to 756
            // Hz.
            var own = s.Vary(pitch, 0.5f);
            s.Tone(seconds * (i + 0.5f + s.Hiss() * 0.5f) / count, 0.08f, own, own * 1.8f, s.Vary(0.3f, 0.5f));
        }
        return s;
    }
}
