using Toybox.Synthesis;

namespace KZ.Content.Music;

/// <summary>The percussion of the toy band.</summary>
public enum Drum { Bass, Snare, Roll, Tom, Brush, Shaker, Clap, Snap, Block, Tin, Cymbal, Triangle, Ratchet, Spring, Duck, Bubble }

/// <summary>Synthesises each <see cref="Drum"/>.</summary>
static class Drums
{
    /// <param name="hertz">The root of the chord, to which pitched drums are tuned.</param>
    /// <param name="onBeat">Whether the hit is on a beat. Pairs, such as the two blocks, answer each other between the beats.</param>
    public static void Hit(this Sketch s, Drum drum, float at, float hertz, float level, bool onBeat)
    {
        var tuned = onBeat ? hertz : hertz * 1.5f;
        _ = drum switch
        {
            Drum.Bass => s.Tone(at, 0.16f, 240, 72, 1.1f * level).Slap(at, 0.02f, 0.25f * level, 900),
            Drum.Snare => Snare(s, at, level),
            Drum.Roll => Repeat(s, 4, i => Snare(s, at + i * 0.045f, level * (0.4f + i * 0.08f))),
            Drum.Tom => s.Tone(at, 0.26f, tuned * 0.75f, tuned * 0.5f, 0.8f * level).Slap(at, 0.03f, 0.2f * level, 1100),
            Drum.Brush => s.Noise(at, 0.16f, 1500, 6500, 0.5f * level, attack: 0.025f),
            Drum.Shaker => s.Noise(at, 0.045f, 5000, 11000, 0.55f * level, attack: 0.01f),
            Drum.Clap => Repeat(s, 3, i => s.Slap(at + i * 0.011f, 0.035f, 0.6f * level, 1100, 1900, 3400)),
            Drum.Snap => s.Slap(at, 0.03f, 0.7f * level, 1500, 2700),
            Drum.Block => s.Ring(at, tuned * 2, 0.035f, 0.5f * level, 1, 2.7f),
            Drum.Tin => s.Ring(at, tuned * 2, 0.09f, 0.3f * level, 1, 1.51f, 2.44f, 3.9f),
            Drum.Cymbal => s.Noise(at, 0.7f, 3500, 11000, 0.6f * level).Ring(at, 2130, 0.2f, 0.06f * level, 1, 1.47f, 2.09f, 2.83f),
            Drum.Triangle => s.Ring(at, hertz * 8, 0.45f, 0.2f * level, 1, 2.01f, 2.76f),
            Drum.Ratchet => Repeat(s, 6, i => s.Slap(at + i * 0.03f, 0.01f, 0.45f * level, 1700 + i * 90, 3300)),
            Drum.Spring => s.Tone(at, 0.4f, hertz * 0.7f, hertz, 0.45f * level, Shape.Triangle, wobble: 2.5f, wobbles: 17),
            Drum.Duck => s.Tone(at, 0.13f, 700, onBeat ? 980 : 1250, 0.3f * level, Shape.Saw, 0.02f, hold: 0.04f, wobble: 0.8f, wobbles: 30),
            _ => s.Tone(at, 0.14f, tuned, tuned * 2.2f, 0.6f * level, attack: 0.012f, hold: 0.03f),
        };
    }

    static Sketch Snare(Sketch s, float at, float level) => s.Noise(at, 0.12f, 900, 7500, 0.85f * level).Slap(at, 0.07f, 0.5f * level, 230, 420);

    static Sketch Repeat(Sketch s, int times, Action<int> add)
    {
        for (var i = 0; i < times; i++) add(i);
        return s;
    }
}
