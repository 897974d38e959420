/*
 * Fills a Sketch with one kind of background sound for an ambience loop. Scatter is the way in: it
 * divides the loop into equal parts, picks a moment and a level in each, and calls Add once per
 * part. Add turns that moment into a small group of tones, strikes, slaps or noises, whose own
 * delays count from it. Neither method returns anything, as the result is what they have added to
 * the caller's Sketch.
 */
using Toybox.Synthesis;

namespace KZ.Content.Music;

/// <summary>An occasional sound of a place.</summary>
public enum Sprinkle { Birds, Ticks, Drips, Gulls, Crickets, Creaks, Clatter, Crackle, Bubbles, Horns, Claps }

/// <summary>Synthesises each <see cref="Sprinkle"/>.</summary>
static class Sprinkles
{
    /// <summary>
    /// Spreads the sounds over the loop, each at a random time in its own part of it. Only the ticks of a clock are regular.
    /// </summary>
    public static void Scatter(Sketch s, Sprinkle sprinkle, int times, float level)
    {
        // With zero times the body is skipped, so the division by times is not reached.
        for (var i = 0; i < times; i++)
        {
            // Four ticks fall at 1/8, 3/8, 5/8 and 7/8 of the loop, so the gap across its seam is
            // a quarter as well.
            var at = (i + (sprinkle == Sprinkle.Ticks ? 0.5f : s.Vary(0.5f, 0.9f))) * Ambience.Seconds / times;
            Add(s, sprinkle, at, level * s.Vary(1, 0.25f), even: i % 2 == 0);
        }
    }

    /// <summary>
    /// Ticks and Horns alone look at even. An even number of times keeps their alternation intact
    /// where the loop starts again.
    /// </summary>
    static void Add(Sketch s, Sprinkle sprinkle, float at, float level, bool even)
    {
        // One factor is drawn for the whole group, so its parts keep their intervals: a gull's cry
        // falls by 3:2 at whatever pitch.
        var pitch = s.Vary(1, 0.2f);
        switch (sprinkle)
        {
            case Sprinkle.Birds:
                for (var i = 0; i < 5; i++)
                    s.Tone(at + i * 0.15f, s.Vary(0.11f, 0.3f), s.Vary(2900, 0.25f), s.Vary(3200, 0.3f), 0.08f * level, attack: 0.02f,
                        hold: 0.04f, wobble: 0.8f, wobbles: 30);
                break;
            case Sprinkle.Ticks:
                s.Struck(at, even ? 1250 : 980, 0.015f, 0.22f * level, 1, 2.3f);
                break;
            case Sprinkle.Drips:
                s.Tone(at, 0.09f, 850 * pitch, 1900 * pitch, 0.22f * level);
                break;
            case Sprinkle.Gulls:
                // Each cry lasts 0.26 s of its 0.3 s, which leaves a short gap, and the levels
                // drop from 0.1 to 0.08 and 0.06.
                for (var i = 0; i < 3; i++)
                    s.Tone(at + i * 0.3f, 0.26f, 1500 * pitch, 1000 * pitch, (0.1f - i * 0.02f) * level, Shape.Saw, 0.03f, hold: 0.1f);
                break;
            case Sprinkle.Crickets:
                for (var i = 0; i < 4; i++) s.Tone(at + i * 0.04f, 0.03f, 4300, 4250, 0.06f * level, attack: 0.006f, hold: 0.012f);
                break;
            case Sprinkle.Creaks:
                // The square root makes the slaps quicken: the first gap is about 0.107 s and the
                // last about 0.012 s. The divisor must be a float, as i / 22 in whole numbers
                // would put them all at the start.
                for (var i = 0; i < 22; i++) s.Slap(at + MathF.Sqrt(i / 22f) * 0.5f, 0.012f, 0.09f * level, 480 * pitch, 1150 * pitch);
                break;
            case Sprinkle.Clatter:
                for (var i = 0; i < 3; i++) s.Struck(at + i * s.Vary(0.08f, 0.3f), s.Vary(1500 * pitch), 0.06f, 0.08f * level, 1, 1.6f, 2.9f);
                break;
            case Sprinkle.Crackle:
                for (var i = 0; i < 7; i++) s.Noise(at + s.Vary(0.2f, 1), s.Vary(0.015f, 0.5f), 1500, 8000, s.Vary(0.3f, 0.7f) * level);
                break;
            case Sprinkle.Bubbles:
                for (var i = 0; i < 6; i++)
                    s.Tone(at + i * s.Vary(0.07f, 0.2f), 0.08f, (300 + i * 50) * pitch, (600 + i * 110) * pitch, 0.14f * level, attack: 0.01f);
                break;
            case Sprinkle.Horns:
                // An even turn honks twice and an odd one once. The two tones sound together,
                // about a major third apart (655 / 520 = 1.26).
                for (var i = 0; i < (even ? 2 : 1); i++)
                    foreach (var hertz in (ReadOnlySpan<float>)[520 * pitch, 655 * pitch])
                        s.Tone(at + i * 0.2f, 0.18f, hertz, hertz, 0.035f * level, Shape.Square, 0.015f, hold: 0.11f);
                break;
            case Sprinkle.Claps:
                for (var i = 0; i < 30; i++) s.Slap(at + s.Vary(0.8f, 1), 0.02f, 0.09f * level, s.Vary(1000, 0.3f), s.Vary(2100, 0.2f));
                break;
        }
    }
}
