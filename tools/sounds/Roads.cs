/*
 * Builds the sounds of a lorry race, from engine and horn to signs and humps. The helpers below
 * add to the sketch they are given and return it, so calls nest and the innermost runs first: the
 * horn is two toots, then one Drive over both. The main program finds the list by reflection, so
 * it must stay public and be named All.
 */
using static KZ.Sounds.Factory;

namespace KZ.Sounds;

/// <summary>The race of the lorries: engines, horn, signs and humps.</summary>
static class Roads
{
    public static IEnumerable<Recipe> All =>
    [
        Loop("lorry-loop", Putting),
        Once("lorry-horn", static s => Toot(Toot(s, 0, 0.16f), 0.22f, 0.5f).Drive(1.5f)),
        Once("lorry-squeal", static s => s.Struck(0, 170, 0.12f, 1, 1, 1.6f, 2.7f, 4.4f).Noise(0, 0.45f, 2200, 6000, 0.25f, hold: 0.2f)
            .Tone(0.02f, 0.5f, 1750, 1380, 0.35f, Shape.Triangle, attack: 0.03f, hold: 0.28f, wobble: 1, wobbles: 34)),
        Once("sign-whoosh", static s => s.Whoosh(0, 1.2f, 220, 2400, 1).Tone(0.45f, 0.6f, 620, 300, 0.1f, attack: 0.2f)),
        Once("sign-bonk", static s => s.Slap(0, 0.04f, 1, 200, 620).Struck(0, 310, 0.22f, 0.8f, 1, 1.48f, 2.3f, 3.7f)
            .Tone(0.02f, 0.7f, 230, 190, 0.6f, Shape.Triangle, wobble: 2.5f, wobbles: 13)),
        Once("road-hump", static s => Thump(Thump(Thump(s, 0.05f), 0.45f), 0.56f)),
    ];

    /// <summary>Every other stroke shakes some tin.</summary>
    static Sketch Putting(Sketch s)
    {
        // 22 strokes at 11 a second fill 2 s, the last starting at 21/11 = 1.91 s. Keep the count
        // even, so that the tin still comes on every other stroke when the loop goes round.
        for (var stroke = 0; stroke < 22; stroke++)
        {
            var at = stroke / 11f;
            s.Tone(at, 0.08f, s.Vary(135), 70, s.Vary(0.8f, 0.2f), Shape.Triangle).Noise(at, 0.05f, 200, 900, 0.35f);
            // The rattle trails its stroke by 0.03 s, and its loudness varies widely, so the tin
            // doesn't tick like a clock.
            if (stroke % 2 == 1) s.Struck(at + 0.03f, s.Vary(1250, 0.2f), 0.02f, s.Vary(0.09f, 0.6f), 1, 1.7f, 2.9f);
        }
        return s;
    }

    /// <summary>
    /// Two voices about a major third apart (366 / 290 = 1.26), both sliding up slightly. The hold
    /// grows with the length, so short and long toots keep the same outline.
    /// </summary>
    static Sketch Toot(Sketch s, float at, float seconds) => s
        .Tone(at, seconds, 290, 300, 0.5f, Shape.Saw, attack: 0.015f, hold: seconds * 0.75f)
        .Tone(at, seconds, 366, 376, 0.4f, Shape.Square, attack: 0.015f, hold: seconds * 0.75f);

    /// <summary>
    /// The rattle of the load follows 0.03 s after the low thud.
    /// </summary>
    static Sketch Thump(Sketch s, float at) =>
        s.Tone(at, 0.14f, 150, 60, 1).Struck(at + 0.03f, s.Vary(640, 0.2f), 0.05f, 0.3f, 1, 1.6f, 2.7f);
}
