using Toybox.Synthesis;

namespace KZ.Content.Music;

/// <summary>The melodic instruments of the toy band.</summary>
public enum Instrument { MusicBox, Kazoo, Ukulele, ToyPiano, SlideWhistle, Tuba, Recorder, Xylophone }

/// <summary>One note. <paramref name="Before"/> is the frequency of the previous note, from which some instruments slide.</summary>
readonly record struct Note(float At, float Seconds, float Hertz, float Level, float Before);

/// <summary>Synthesises each <see cref="Instrument"/>. At the same level all are about equally loud.</summary>
static class Instruments
{
    /// <summary>The semitones by which the instrument transposes a written melody.</summary>
    public static int Register(Instrument instrument) => instrument switch
    {
        Instrument.MusicBox or Instrument.Xylophone => 12,
        Instrument.Tuba => -12,
        _ => 0,
    };

    public static void Play(this Sketch s, Instrument instrument, Note note)
    {
        var (at, seconds, hertz, level, _) = note;
        switch (instrument)
        {
            case Instrument.MusicBox:
                s.Ring(at, hertz, Math.Clamp(seconds * 2.4f, 0.45f, 1.1f), level * 0.6f, 1).Ring(at, hertz, 0.2f, level * 0.3f, 2.76f, 5.4f);
                break;
            case Instrument.ToyPiano:
                // The toy piano has two rods that are slightly out of tune, and the knock of the key.
                s.Ring(at, hertz, Math.Clamp(seconds * 1.6f, 0.3f, 0.8f), level * 0.5f, 1, 2.005f)
                    .Ring(at, hertz, 0.05f, level * 0.25f, 1.006f, 6.27f).Slap(at, 0.015f, level * 0.12f, 620, 1400);
                break;
            case Instrument.Xylophone:
                // The xylophone can't hold a note, so a long one is a roll.
                for (var roll = 0f; roll == 0 || (seconds > 0.6f && roll < seconds - 0.1f); roll += 0.085f)
                    s.Ring(at + roll, hertz, 0.18f, level * (roll == 0 ? 0.85f : 0.35f), 1, 3.01f);
                s.Slap(at, 0.008f, level * 0.15f, 2400);
                break;
            case Instrument.Ukulele:
                s.Pluck(at, hertz, Math.Clamp(seconds * 2.4f, 0.5f, 1.6f), level * 0.8f, softness: hertz < 200 ? 0.75f : 0.35f)
                    .Tone(at, Math.Clamp(seconds * 2, 0.4f, 1.2f), hertz, hertz, level * 0.3f);
                break;
            case Instrument.Kazoo:
                Blow(s, note with { Before = hertz * 0.93f }, slide: 0.025f, vibrato: 0.3f, breath: 0.03f, Buzz(hertz));
                break;
            case Instrument.SlideWhistle:
                Blow(s, note, slide: 0.04f, vibrato: 0.4f, breath: 0.02f, [0.32f, 0.03f]);
                break;
            case Instrument.Recorder:
                Blow(s, note with { Before = hertz * 1.01f }, slide: 0.02f, vibrato: 0.08f, breath: 0.035f, [0.3f, 0.04f, 0.09f, 0.01f, 0.02f]);
                s.Noise(at, 0.03f, hertz * 2, hertz * 6, level * 0.2f);
                break;
            case Instrument.Tuba:
                Blow(s, note with { Before = hertz * 0.95f, Seconds = seconds * 0.85f }, slide: 0.015f, vibrato: 0.05f, breath: 0.004f,
                    [0.26f, 0.24f, 0.15f, 0.08f, 0.04f, 0.02f]);
                break;
        }
    }

    /// <summary>
    /// Adds a struck rod or bar, like <see cref="Sketch.Struck"/> but at a sixth of the cost, since a tune has hundreds of them.
    /// </summary>
    public static Sketch Ring(this Sketch s, float at, float hertz, float ring, float level, params ReadOnlySpan<float> partials)
    {
        for (var i = 0; i < partials.Length; i++)
        {
            var (share, seconds) = Sketch.Partial(i, ring);
            var turn = MathF.Tau * hertz * partials[i] / s.Rate;
            if (turn > MathF.Tau * 0.45f) continue;

            // Each sample of a decaying sine follows from the two before it.
            var fall = MathF.Exp(-5 / (seconds * s.Rate));
            float last = 0, before = -MathF.Sin(turn) * level * share, next = 2 * MathF.Cos(turn) * fall;
            s.Add(at, seconds, (_, t) =>
            {
                (before, last) = (last, next * last - fall * fall * before);
                return last * Math.Min(t * 1000, 1 - t / seconds);
            });
        }
        return s;
    }

    /// <summary>The harmonics of a vibrating membrane: all of them up to some 3 kHz, and weaker ones above, whatever the note.</summary>
    static float[] Buzz(float hertz)
    {
        var harmonics = new float[(int)(9000 / hertz)];
        for (var i = 0; i < harmonics.Length; i++) harmonics[i] = 1 / (1 + MathF.Pow((i + 1) * hertz / 2500, 2));
        var power = MathF.Sqrt(harmonics.Sum(static harmonic => harmonic * harmonic));
        return Array.ConvertAll(harmonics, harmonic => 0.32f * harmonic / power);
    }

    /// <summary>Adds a held note that slides into its pitch, and has vibrato once it has arrived.</summary>
    static void Blow(Sketch s, Note note, float slide, float vibrato, float breath, float[] harmonics)
    {
        const float attack = 0.018f, release = 0.045f;
        var seconds = note.Seconds * 0.9f + release;
        var audible = Math.Min(harmonics.Length, (int)(s.Rate * 0.45f / note.Hertz));
        var off = MathF.Log2(note.Before / note.Hertz);
        float phase = 0, air = 0;
        s.Add(note.At, seconds, (_, t) =>
        {
            var waver = vibrato / 12 * Math.Min(t / 0.3f, 1) * MathF.Sin(MathF.Tau * 5.6f * t);
            phase = (phase + note.Hertz * float.Exp2(off * MathF.Exp(-t / slide) + waver) / s.Rate) % 1;
            var shell = Math.Min(Math.Min(t / attack, (seconds - t) / release), 0.75f + 0.25f * MathF.Exp(-t * 5));

            // Each harmonic follows from the two below it.
            var (sin, cos) = MathF.SinCos(MathF.Tau * phase);
            float below = 0, sum = 0;
            for (var i = 0; i < audible; i++)
            {
                sum += sin * harmonics[i];
                (below, sin) = (sin, 2 * cos * sin - below);
            }
            air += (s.Hiss() - air) * 0.4f;
            return (sum + air * breath) * shell * note.Level;
        });
    }
}
