/*
 * Makes the recipes for props, interface, countdown and knock-outs: each pairs a name with a
 * function that lays its layers on a sketch. Drum, Bonk and Brass hand the sketch back, so their
 * calls can be nested or chained, while Steps and Countdown cover sounds that differ only in notes
 * or name. Noise, Struck and Vary draw from the one random series of the sketch, so a layer put in
 * early changes the chance in all that follow it.
 */
namespace KZ.Sounds;

/// <summary>Sounds of props and of the interface, whose notes belong to the key of the tune.</summary>
static class Things
{
    /// <summary>
    /// The numbers after the level in Struck are partials, as multiples of the frequency. In
    /// "highlight", 784 Hz lasts 0.025 * 2.5 = 0.0625 seconds at level 0.7; its partial 3.9, about
    /// 3058 Hz, is divided by 1.6 in both and gets 0.039 seconds at 0.44.
    /// </summary>
    public static IEnumerable<Recipe> All =>
    [
        Recipe.Effect("wood-soft", static s => s
            .Struck(0, s.Vary(330), 0.04f, 0.8f, 1, 2.6f, 4.1f)
            .Slap(0, 0.03f, 0.5f, s.Vary(700), 1900)),
        Recipe.Effect("wood-hard", static s => s
            .Struck(0, s.Vary(250), 0.06f, 0.9f, 1, 2.7f, 4.4f)
            .Slap(0, 0.07f, 1.1f, s.Vary(330), s.Vary(820), s.Vary(2100))
            .Tone(0, 0.1f, 210, 100, 0.7f)
            .Drive(1.8f)),
        // Two sheets of tin that don't quite agree.
        Recipe.Effect("metal-soft", static s => s
            .Struck(0, s.Vary(740), 0.13f, 0.7f, 1, 1.02f, 1.51f, 2.48f, 3.2f)
            .Slap(0, 0.015f, 0.3f, 2400, 5200)),
        Recipe.Effect("metal-hard", static s => s
            .Struck(0, s.Vary(560), 0.22f, 0.8f, 1, 1.025f, 1.48f, 2.31f, 3.07f, 4.6f)
            .Slap(0, 0.06f, 1.1f, s.Vary(400), s.Vary(1500), 3900)
            .Drive(1.4f)),
        Recipe.Effect("cloth-soft", static s => s.Noise(0, 0.1f, 250, s.Vary(1300), 1, attack: 0.01f)),
        Recipe.Effect("cloth-hard", static s => s
            .Noise(0, 0.14f, 220, s.Vary(1700), 1.2f, attack: 0.004f)
            .Tone(0, 0.12f, 200, 95, 0.5f)
            .Drive(1.6f)),

        // A seam gives way stitch by stitch, ever faster, and the stuffing pops out.
        Recipe.Effect("rip", static s =>
        {
            // The gap shrinks by a tenth before each step: about 0.020, 0.018, 0.016 seconds, each
            // varied by up to 30 percent. Such gaps alone add up to 0.198 at the middle and could
            // stay below 0.17 when chance makes them short, so the fixed 0.003 is what makes sure
            // the loop ends. Pitch and level climb with the time.
            for (var (at, gap) = (0f, 0.022f); at < 0.17f; at += s.Vary(gap *= 0.9f, 0.3f) + 0.003f)
                s.Noise(at, 0.014f, 600 + at * 5000, 3000 + at * 14000, 0.5f + at * 2, attack: 0.001f);
            // The last stitch starts before 0.17, so the pop at 0.18 comes after them all.
            s.Tone(0.18f, 0.08f, 240, 760, 1).Slap(0.18f, 0.02f, 0.5f, 900, 2400).Noise(0.2f, 0.22f, 200, 1100, 0.3f, attack: 0.02f);
        }, 1),

        Recipe.Effect("highlight", static s => s.Struck(0, 784, 0.025f, 0.7f, 1, 3.9f), 1),
        Recipe.Effect("click", static s => s.Tone(0, 0.05f, 520, 784, 0.6f, Shape.Triangle).Struck(0.035f, 1046.5f, 0.05f, 0.6f, 1, 3.9f), 1),
        Recipe.Effect("value", static s => s.Struck(0, 1046.5f, 0.03f, 0.8f, 1, 2.7f), 1),
        // Going on rises, going back falls.
        Recipe.Effect("page-forward", static s => s.Whoosh(0, 0.2f, 500, 2400, 0.5f).Struck(0.1f, 1318.5f, 0.05f, 0.35f, 1, 3.9f), 1),
        Recipe.Effect("page-back", static s => s
            .Tone(0, 0.06f, 784, 520, 0.5f, Shape.Triangle).Whoosh(0, 0.2f, 400, 1500, 0.4f).Struck(0.07f, 392, 0.06f, 0.6f, 1, 3.9f), 1),
        Recipe.Effect("dialog", static s => s
            .Tone(0, 0.07f, 330, 660, 0.5f).Struck(0.05f, 659.26f, 0.12f, 0.6f, 1, 3.9f).Struck(0.16f, 880, 0.18f, 0.6f, 1, 3.9f), 1),
        Recipe.Effect("pause", static s => Steps(s, 1046.5f, 784, 523.25f), 1),
        Recipe.Effect("resume", static s => Steps(s, 523.25f, 784, 1046.5f), 1),
        Recipe.Effect("fanfare", static s => s
            .Tone(0, 0.11f, 392, 392, 0.5f, Shape.Triangle).Tone(0.11f, 0.11f, 523.25f, 523.25f, 0.5f, Shape.Triangle)
            .Tone(0.22f, 0.11f, 659.26f, 659.26f, 0.5f, Shape.Triangle).Tone(0.33f, 0.5f, 784, 784, 0.5f, Shape.Triangle)
            .Struck(0.33f, 1046.5f, 0.25f, 0.4f, 1, 3.9f), 1),
        Recipe.Effect("level-test", static s => s.Struck(0, 523.25f, 0.2f, 0.6f, 1, 3.9f).Struck(0.09f, 784, 0.25f, 0.6f, 1, 3.9f), 1),

        // A cork pops and two bars rise; leaving is the same way down.
        Recipe.Effect("join", static s => s.Tone(0, 0.06f, 300, 900, 0.9f).Slap(0, 0.015f, 0.4f, 1300, 3400)
            .Struck(0.07f, 784, 0.1f, 0.55f, 1, 3.9f).Struck(0.15f, 1174.7f, 0.16f, 0.55f, 1, 3.9f), 1),
        Recipe.Effect("leave", static s => s
            .Struck(0, 587.3f, 0.07f, 0.5f, 1, 3.9f).Tone(0.05f, 0.2f, 620, 240, 0.7f, Shape.Triangle, hold: 0.08f), 1),
        Recipe.Effect("ready", static s => Brass(Brass(s, 0, 0.09f, 523.25f, 523.25f, 0.5f), 0.1f, 0.26f, 784, 784, 0.6f)
            .Struck(0.1f, 1568, 0.14f, 0.35f, 1, 3.9f).Room(0.25f, 0.15f), 1),
        Recipe.Effect("costume", static s => s.Whoosh(0, 0.13f, 700, 2800, 0.8f).Tone(0.08f, 0.06f, 240, 150, 0.6f), 1),
        Recipe.Effect("colour", static s => s.Tone(0, 0.07f, 620, 1400, 0.8f).Struck(0.05f, 1760, 0.04f, 0.25f, 1, 2.7f), 1),

        // No tune knows when a round begins, so nothing here has a note that could be foreign to it.
        Countdown(4), Countdown(3), Countdown(2), Countdown(1),
        // A tin tray for a gong, and all the drums.
        Recipe.Effect("COUNTDOWN_0", static s => Drum(Drum(s, 0, 1), 0.09f, 0.7f)
            .Struck(0, 148, 0.8f, 0.8f, 1, 1.13f, 1.47f, 1.83f, 2.41f, 2.72f, 3.37f, 4.19f, 5.43f, 6.79f)
            .Noise(0, 0.9f, 1200, 7000, 0.8f, attack: 0.05f, hold: 0.1f).Room(0.45f, 0.25f), 1),

        Recipe.Effect("pop", static s => s.Tone(0, 0.06f, s.Vary(330), 980, 1).Slap(0, 0.015f, 0.5f, 1300, 3400)),
        // Air between two lips of rubber: it flaps, and at the end it squeaks.
        Recipe.Effect("rasp", static s => s
            .Tone(0, 0.45f, s.Vary(135), 84, 0.8f, Shape.Square, attack: 0.02f, hold: 0.35f, wobble: 6, wobbles: s.Vary(33, 0.15f))
            .Noise(0, 0.5f, 250, 1700, 0.5f, attack: 0.03f, hold: 0.35f)
            .Drive(2)
            .Tone(0.4f, 0.15f, s.Vary(170), s.Vary(420, 0.2f), 0.6f, Shape.Saw, attack: 0.02f, hold: 0.05f, wobble: 3, wobbles: 38)),
        // A balloon takes one good breath.
        Recipe.Effect("inflate", static s => s
            .Whoosh(0, 0.42f, 600, s.Vary(2600), 0.8f)
            .Tone(0.03f, 0.38f, s.Vary(230), s.Vary(620), 0.5f, Shape.Triangle, attack: 0.08f, hold: 0.2f, wobble: 0.8f, wobbles: 28)),

        // Knock-out stings. The tune goes on below, so these slide and hold no note.
        Recipe.Effect("sting-1", static s => Bonk(s, 520).Tone(0.09f, 0.5f, 900, 210, 0.5f, Shape.Triangle, attack: 0.03f, hold: 0.1f, wobble: 3, wobbles: 15), 1),
        Recipe.Effect("sting-2", static s => Bonk(Bonk(s, 640), 410, at: 0.13f).Noise(0.13f, 0.3f, 1500, 6000, 0.5f), 1),
        Recipe.Effect("sting-3", static s => Bonk(s, 450).Tone(0.07f, 0.4f, 240, 1250, 0.45f, Shape.Triangle, attack: 0.03f, hold: 0.15f).Slap(0.46f, 0.03f, 0.9f, 900, 2300), 1),
        // A band of toys runs up to three blasts, each a slide, and the crowd goes wild.
        Recipe.Effect("final-sting", static s =>
        {
            // The blasts start 0.02 seconds after the one before has ended, and the last is held
            // to 1.19.
            foreach (var (at, seconds, pitch) in ((float, float, float)[])[(0, 0.15f, 330), (0.17f, 0.15f, 392), (0.34f, 0.85f, 494)])
            {
                // The four horns are the octave below, the root, the major third and the fifth.
                // Each slides from about three semitones under its note to one above: the root of
                // the first blast goes from 277 to 350 Hz.
                foreach (var horn in (float[])[0.5f, 1, 1.26f, 1.5f]) Brass(s, at, seconds, pitch * horn * 0.84f, pitch * horn * 1.06f, 0.4f, wobble: 0.5f);
                Drum(s, at, 1);
            }
            s.Noise(0.34f, 1.1f, 3000, 10000, 1).Drive(1.8f);
            // The cheer gets a sketch of its own so that Finish can level it apart from the brass.
            // It needs the same rate, because Over adds sample to sample without converting. The
            // fixed seed gives it the same random series each time.
            var cheer = new Sketch(s.Rate, seed: 1);
            Kitchen.Cheer(cheer);
            // Finish brings the cheer to a peak of 0.95, so here it adds at most 1.43. It comes in
            // while the last blast still sounds, and Over lengthens the sketch if the cheer runs
            // on.
            s.Over(0.55f, cheer.Finish(), 1.5f);
        }, 1, louder: 9),
        // A bang, a hoot, and the paper that comes down.
        Recipe.Effect("party-popper", static s =>
        {
            s.Noise(0, 0.16f, 300, 5000, 4, attack: 0.001f, hold: 0.015f).Tone(0, 0.14f, 420, 70, 1).Drive(2.4f)
                .Tone(0.12f, 0.5f, 480, 860, 0.35f, Shape.Saw, attack: 0.04f, hold: 0.3f, wobble: 1.5f, wobbles: 27);
            // Scraps start every 0.03 seconds, each 0 to 0.04 late, so they overlap unevenly.
            // Dividing by 45 and not by the count of 40 leaves the last one 13 percent of its
            // level instead of almost nothing.
            for (var scrap = 0; scrap < 40; scrap++) s.Noise(0.25f + scrap * 0.03f + s.Vary(0.02f, 1), 0.03f, 2500, 7000, s.Vary(2.5f, 0.6f) * (1 - scrap / 45f));
            s.Room(0.35f, 0.2f);
        }, 1, louder: 6),
    ];

    static void Steps(Sketch sketch, params ReadOnlySpan<float> notes)
    {
        // Each bar rings longer than the one before, with 0.09, 0.13 and 0.17 for three notes.
        // They start 0.07 seconds apart and so ring into each other; without notes nothing is
        // added.
        for (var i = 0; i < notes.Length; i++) sketch.Struck(i * 0.07f, notes[i], 0.09f + i * 0.04f, 0.6f, 1, 3.9f);
    }

    /// <summary>
    /// The number goes into the name alone. The static lambda can't see it, so all four counts
    /// share one recipe.
    /// </summary>
    static Recipe Countdown(int number) => Recipe.Effect($"COUNTDOWN_{number}", static s => Drum(s, 0, 1).Struck(0, 1900, 0.012f, 0.4f, 1, 1.6f, 2.7f).Room(0.3f, 0.15f), 1);

    /// <summary>
    /// The tone falls fastest at the start, since Tone bends its slide by a square root: after a
    /// quarter of the time it is already halfway in pitch, at about 143 Hz. The level scales all
    /// three layers, so a weaker stroke keeps its character.
    /// </summary>
    static Sketch Drum(Sketch s, float at, float level) =>
        s.Tone(at, 0.26f, 240, 85, level * 0.7f).Slap(at, 0.06f, level, 430, 1170, 2300).Noise(at, 0.08f, 700, 4500, level * 2);

    /// <summary>An empty head meets a wooden spoon.</summary>
    static Sketch Bonk(Sketch s, float pitch, float at = 0) =>
        s.Tone(at, 0.13f, pitch * 1.5f, pitch * 0.6f, 1).Slap(at, 0.035f, 0.9f, pitch * 1.7f, pitch * 4.1f).Noise(at, 0.03f, 800, 5000, 0.8f);

    /// <summary>
    /// Two saws play each note, the second half a percent higher and with a slower attack and
    /// vibrato, so they beat against each other: about 2.6 times a second at 523 Hz. The holds are
    /// shares of the length, which leaves even the shortest note here, 0.09 seconds, some time to
    /// fade.
    /// </summary>
    static Sketch Brass(Sketch s, float at, float seconds, float from, float to, float level, float wobble = 0.15f) => s
        .Tone(at, seconds, from, to, level * 0.7f, Shape.Saw, attack: 0.018f, hold: seconds * 0.45f, wobble: wobble, wobbles: 6.5f)
        .Tone(at, seconds, from * 1.005f, to * 1.005f, level * 0.4f, Shape.Saw, attack: 0.03f, hold: seconds * 0.4f, wobble: wobble, wobbles: 6);
}
