namespace Toybox.Synthesis;

/// <summary>The waveform of a tone.</summary>
public enum Shape { Sine, Triangle, Saw, Square }

/// <summary>Synthesises a sound: layers are added one over another, and then the sound is finished.</summary>
public sealed class Sketch(int rate, int seed)
{
    readonly Random random = new(seed);
    float[] samples = new float[rate / 4];
    int length;

    public int Rate => rate;

    /// <summary>A random number near a middle value, so that each take of a sound differs.</summary>
    public float Vary(float middle, float share = 0.08f) => middle * (1 + share * Hiss());

    /// <summary>A random number between -1 and 1: white noise.</summary>
    public float Hiss() => random.NextSingle() * 2 - 1;

    /// <summary>Adds a tone that slides from one frequency to another and fades out.</summary>
    /// <param name="wobble">The depth of the vibrato in semitones; <paramref name="wobbles"/> is its frequency.</param>
    public Sketch Tone(float at, float seconds, float from, float to, float level, Shape shape = Shape.Sine, float attack = 0.003f,
        float hold = 0, float wobble = 0, float wobbles = 6)
    {
        double phase = 0;
        return Add(at, seconds, (_, t) =>
        {
            var frequency = from;
            if (to != from) frequency *= MathF.Pow(to / from, MathF.Sqrt(t / seconds));
            if (wobble != 0) frequency *= MathF.Pow(2, wobble / 12 * MathF.Sin(MathF.Tau * wobbles * t));
            phase += frequency / rate;
            phase -= Math.Floor(phase);
            return Wave(shape, (float)phase) * level * Envelope(t, seconds, attack, hold);
        });
    }

    /// <summary>Adds noise between two frequencies.</summary>
    public Sketch Noise(float at, float seconds, float low, float high, float level, float attack = 0.002f, float hold = 0)
    {
        float slow = 0, fast = 0, faster = 0;
        float lowPass = 1 - MathF.Exp(-MathF.Tau * high / rate), highPass = 1 - MathF.Exp(-MathF.Tau * low / rate);
        return Add(at, seconds, (_, t) =>
        {
            faster += (Hiss() - faster) * lowPass;
            fast += (faster - fast) * lowPass;
            slow += (fast - slow) * highPass;
            return (fast - slow) * level * Envelope(t, seconds, attack, hold);
        });
    }

    /// <summary>Adds the rush of air past something: noise that swells and becomes brighter in the middle.</summary>
    public Sketch Whoosh(float at, float seconds, float low, float high, float level)
    {
        var air = new Resonance();
        return Add(at, seconds, (_, t) =>
        {
            var near = MathF.Sin(MathF.PI * MathF.Pow(t / seconds, 0.8f));
            var centre = low * MathF.Pow(high / low, near);
            return air.Through(Hiss(), centre, centre * 0.6f, rate) * level * near * near;
        });
    }

    /// <summary>Adds a blow on something solid: partials that ring for as long as the material lets them.</summary>
    public Sketch Struck(float at, float frequency, float ring, float level, params ReadOnlySpan<float> partials)
    {
        for (var i = 0; i < partials.Length; i++)
        {
            var (share, seconds) = Partial(i, ring);
            var partial = frequency * partials[i];
            if (partial < rate * 0.45f) Tone(at, seconds, partial * 1.01f, partial, level * share, attack: 0.001f);
        }
        return this;
    }

    /// <summary>The strength of a struck body's partial against the first, and the seconds for which it rings. Higher ones fade sooner.</summary>
    public static (float Share, float Seconds) Partial(int number, float ring)
    {
        var share = 1 / (1 + number * 0.6f);
        return (share, ring * share * 2.5f);
    }

    /// <summary>Adds a slap on something soft and hollow: a burst of noise that resonates in its cavities.</summary>
    public Sketch Slap(float at, float ring, float level, params ReadOnlySpan<float> cavities)
    {
        var slap = new float[(int)(ring * 1.5f * rate)];
        for (var cavity = 0; cavity < cavities.Length; cavity++)
        {
            var ringing = new Resonance();
            for (var i = 0; i < slap.Length; i++)
            {
                var burst = i < 0.004f * rate ? Hiss() : 0;
                slap[i] += ringing.Through(burst, cavities[cavity], (2 + cavity) / ring, rate) * (1 - i / (float)slap.Length);
            }
        }
        return Over(at, slap, level / slap.Max(MathF.Abs));
    }

    /// <summary>Adds a plucked string. A softer finger gives a rounder sound.</summary>
    public Sketch Pluck(float at, float frequency, float ring, float level, float softness = 0.5f)
    {
        // Karplus-Strong synthesis: a burst of noise runs round a loop as long as one wave, and loses some brightness each time.
        var wave = rate / frequency - 0.5f;
        var loop = new float[(int)wave + 2];
        float last = 0, share = wave - (int)wave, keep = MathF.Pow(0.001f, 1 / (ring * frequency));
        for (var i = 0; i < loop.Length; i++) loop[i] = last += (Hiss() - last) * (1 - softness);
        var middle = loop.Average();
        for (var i = 0; i < loop.Length; i++) loop[i] -= middle;
        int Back(int i, int by) => (i - by + loop.Length * 2) % loop.Length;
        return Add(at, ring, (i, t) =>
        {
            var now = loop[Back(i, (int)wave)] * (1 - share) + loop[Back(i, (int)wave + 1)] * share;
            var sound = loop[i % loop.Length] = (now + last) / 2 * keep;
            last = now;
            return sound * level * 2 * Math.Min(1, Math.Min(t / 0.002f, (ring - t) / 0.02f));
        });
    }

    /// <summary>Distorts everything so far with a soft limit. The overtones make low notes audible on small speakers.</summary>
    public Sketch Drive(float amount)
    {
        var loudest = Loudest();
        for (var i = 0; i < length; i++) samples[i] = MathF.Tanh(samples[i] / loudest * amount) / MathF.Tanh(amount) * loudest;
        return this;
    }

    /// <summary>Adds the reverberation of a small room to everything so far.</summary>
    public Sketch Room(float seconds, float level)
    {
        var dry = samples[..length];
        var wet = new float[length + (int)(seconds * rate)];
        foreach (var echo in new[] { 0.0297f, 0.0371f, 0.0411f, 0.0437f })
        {
            var delay = (int)(echo * rate);
            var keep = MathF.Pow(0.001f, echo / seconds);
            var line = new float[delay];
            float dull = 0;
            for (var i = 0; i < wet.Length; i++)
            {
                var heard = line[i % delay];
                dull += (heard - dull) * 0.6f;
                line[i % delay] = (i < dry.Length ? dry[i] : 0) + dull * keep;
                wet[i] += heard * 0.25f;
            }
        }
        foreach (var echo in new[] { 0.005f, 0.0017f })
        {
            var line = new float[(int)(echo * rate)];
            for (var i = 0; i < wet.Length; i++)
            {
                var held = line[i % line.Length];
                var into = wet[i] + held * 0.6f;
                line[i % line.Length] = into;
                wet[i] = held - into * 0.6f;
            }
        }
        return Over(0, wet, level);
    }

    /// <summary>Adds another sound.</summary>
    public Sketch Over(float at, ReadOnlySpan<float> sound, float level = 1)
    {
        var start = (int)(at * rate);
        Reach(start + sound.Length);
        for (var i = 0; i < sound.Length; i++) samples[start + i] += sound[i] * level;
        return this;
    }

    /// <summary>Adds any waveform, given as a function of sample and second.</summary>
    public Sketch Add(float at, float seconds, Func<int, float, float> wave)
    {
        var start = (int)(at * rate);
        var count = (int)(seconds * rate);
        Reach(start + count);
        for (var i = 0; i < count; i++) samples[start + i] += wave(i, i / (float)rate);
        return this;
    }

    /// <summary>Removes inaudible low frequencies and the silent end, fades both ends, and scales the loudest sample to the peak.</summary>
    public float[] Finish(float peak = 0.95f)
    {
        var filter = new RumbleFilter(rate);
        for (var i = 0; i < length; i++) samples[i] = filter.Through(samples[i]);
        var loudest = Loudest();
        var end = length;
        while (end > 1 && MathF.Abs(samples[end - 1]) < loudest * 0.003f) end--;
        var result = samples[..end];
        var fade = Math.Min(end / 4, (int)(0.008f * rate));
        for (var i = 0; i < end; i++)
        {
            result[i] *= peak / loudest;
            if (i < fade / 8) result[i] *= i / (fade / 8f);
            if (end - 1 - i < fade) result[i] *= (end - 1 - i) / (float)fade;
        }
        return result;
    }

    /// <summary>Gives a loop of exactly so many samples: what rings past the end is added to the beginning.</summary>
    public float[] Round(int count, float peak)
    {
        var result = new float[count];
        for (var i = 0; i < length; i++) result[i % count] += samples[i];
        // The first pass brings the filter into its steady state, or a low tone would jump at the seam.
        var filter = new RumbleFilter(rate);
        foreach (var sample in result) filter.Through(sample);
        for (var i = 0; i < count; i++) result[i] = filter.Through(result[i]);
        var loudest = result.Max(MathF.Abs);
        for (var i = 0; i < count; i++) result[i] *= peak / loudest;
        return result;
    }

    /// <summary>Removes frequencies that are too low for speakers.</summary>
    struct RumbleFilter(int rate)
    {
        readonly float cut = 1 - MathF.Exp(-MathF.Tau * 60 / rate);
        float slow, slower;

        public float Through(float sample)
        {
            slow += (sample - slow) * cut;
            var high = sample - slow;
            slower += (high - slower) * cut;
            return high - slower;
        }
    }

    float Loudest()
    {
        var loudest = 1e-9f;
        for (var i = 0; i < length; i++) loudest = Math.Max(loudest, MathF.Abs(samples[i]));
        return loudest;
    }

    static float Envelope(float t, float seconds, float attack, float hold)
    {
        if (t < attack) return t / attack;
        var share = (t - attack - hold) / Math.Max(seconds - attack - hold, 0.001f);
        return share <= 0 ? 1 : MathF.Exp(-5 * share) * (1 - share);
    }

    // The waveforms have few overtones, which sounds soft, like a toy.
    static float Wave(Shape shape, float phase) => shape switch
    {
        Shape.Triangle => 1 - 4 * MathF.Abs(phase - 0.5f),
        Shape.Saw => MathF.Sin(MathF.Tau * phase) * 0.6f + MathF.Sin(2 * MathF.Tau * phase) * 0.3f + MathF.Sin(3 * MathF.Tau * phase) * 0.18f
            + MathF.Sin(4 * MathF.Tau * phase) * 0.1f,
        Shape.Square => MathF.Sin(MathF.Tau * phase) * 0.8f + MathF.Sin(3 * MathF.Tau * phase) * 0.25f + MathF.Sin(5 * MathF.Tau * phase) * 0.12f,
        _ => MathF.Sin(MathF.Tau * phase),
    };

    void Reach(int end)
    {
        if (end > samples.Length) Array.Resize(ref samples, Math.Max(end, samples.Length * 2));
        length = Math.Max(length, end);
    }
}
