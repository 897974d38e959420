using Toybox.Synthesis;

namespace KZ.Content.Music;

/// <summary>A continuous sound of a place.</summary>
public enum Bed { Wind, Room, Crowd, Water, Hum, Traffic }

/// <summary>Synthesises each <see cref="Bed"/>.</summary>
static class Beds
{
    /// <summary>The seconds for which the end of a noise is cross-faded with its beginning.</summary>
    const float Overlap = 1;

    const float Power = 0.03f;

    public static void Lay(Sketch into, Bed bed, float level)
    {
        var s = new Sketch(into.Rate, seed: (int)bed);
        switch (bed)
        {
            case Bed.Wind:
                Rush(s, t => 420 + 230 * Swell(t, 2, 5), width: 0.5f, t => 0.6f + 0.4f * Swell(t, 2, 5));
                Rush(s, t => 900 + 300 * Swell(t, 3, 7), width: 0.05f, t => 0.5f + 0.5f * Swell(t, 3, 2));
                break;
            case Bed.Room:
                Rush(s, static _ => 170, width: 1.5f, static _ => 1);
                break;
            case Bed.Crowd:
                Rush(s, static _ => 600, width: 1.2f, t => 0.9f + 0.2f * Swell(t, 3, 8));
                for (var syllable = 0; syllable < 420; syllable++)
                {
                    var pitch = s.Vary(300, 0.45f);
                    s.Tone(s.Vary(Ambience.Seconds / 2f, 1), s.Vary(0.2f, 0.4f), pitch, s.Vary(pitch, 0.2f), 0.12f, Shape.Saw, 0.05f, hold: 0.05f);
                }
                break;
            case Bed.Water:
                Rush(s, t => 800 + 400 * Swell(t, 4, 7), width: 1.4f, t => 0.55f + 0.45f * Swell(t, 4, 7));
                for (var gurgle = 0; gurgle < 160; gurgle++)
                {
                    var pitch = s.Vary(650, 0.6f);
                    s.Tone(s.Vary(Ambience.Seconds / 2f, 1), 0.06f, pitch, pitch * 1.6f, s.Vary(0.16f, 0.8f), attack: 0.008f);
                }
                break;
            case Bed.Hum:
                // The loop holds a whole number of waves, so it has no seam.
                Rush(s, static _ => 330, width: 0.6f, t => 0.4f + 0.15f * MathF.Sin(MathF.Tau * 4 * t));
                s.Add(0, Ambience.Seconds, static (_, t) => 0.1f * Sine(98, t) + 0.07f * Sine(196.25f, t) + 0.03f * Sine(294, t));
                break;
            case Bed.Traffic:
                Rush(s, static _ => 150, width: 1, static _ => 1);
                for (var car = 0; car < 5; car++) s.Whoosh(s.Vary(car * 3.2f + 1, 0.2f), s.Vary(3.5f, 0.3f), 160, s.Vary(620, 0.3f), 0.5f);
                break;
        }
        var loop = s.Round(Ambience.Count, 1);
        into.Over(0, loop, level * Power / Mastering.Power(loop));
    }

    /// <summary>Adds noise round a changing frequency. Its two ends are cross-faded with equal power.</summary>
    static void Rush(Sketch s, Func<float, float> hertz, float width, Func<float, float> level)
    {
        var air = new Resonance();
        s.Add(0, Ambience.Seconds + Overlap, (_, t) =>
        {
            var centre = hertz(t);
            var fade = MathF.Sqrt(Math.Min(1, Math.Min(t, Ambience.Seconds + Overlap - t) / Overlap));
            return air.Through(s.Hiss(), centre, centre * width, s.Rate) * level(t) * fade * centre / 1000;
        });
    }

    /// <summary>A value between -1 and 1 from two slow waves, each with a whole number of cycles in the loop.</summary>
    static float Swell(float t, int slow, int fast) =>
        0.65f * Sine(slow / (float)Ambience.Seconds, t) + 0.35f * Sine(fast / (float)Ambience.Seconds, t + 1);

    static float Sine(float hertz, float t) => (float)Math.Sin(Math.Tau * hertz * t);
}
