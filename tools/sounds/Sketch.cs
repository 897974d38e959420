namespace KZ.Sounds;

enum Shape { Sine, Triangle, Saw, Square }

/// <summary>A sound in the making: layers are added one over the other, then it is finished and written.</summary>
sealed class Sketch(int rate, int seed)
{
    readonly Random random = new(seed);
    float[] samples = new float[rate / 4];
    int length;

    public int Rate => rate;

    /// <summary>A number around a middle, different in each variant.</summary>
    public float Vary(float middle, float share = 0.08f) => middle * (1 + share * (random.NextSingle() * 2 - 1));

    /// <summary>A tone that slides from one frequency to another and dies away.</summary>
    /// <param name="wobble">Semitones of vibrato, <paramref name="wobbles"/> times a second.</param>
    public Sketch Tone(float at, float seconds, float from, float to, float level, Shape shape = Shape.Sine, float attack = 0.003f,
        float hold = 0, float wobble = 0, float wobbles = 6)
    {
        double phase = 0;
        return Add(at, seconds, (i, t) =>
        {
            var share = t / seconds;
            var frequency = from * MathF.Pow(to / from, MathF.Sqrt(share)) * MathF.Pow(2, wobble / 12 * MathF.Sin(MathF.Tau * wobbles * t));
            phase += frequency / rate;
            phase -= Math.Floor(phase);
            return Wave(shape, (float)phase) * level * Shell(t, seconds, attack, hold);
        });
    }

    /// <summary>A breath of noise between two frequencies.</summary>
    public Sketch Noise(float at, float seconds, float low, float high, float level, float attack = 0.002f, float hold = 0)
    {
        float slow = 0, fast = 0, fast2 = 0;
        float lowPass = 1 - MathF.Exp(-MathF.Tau * high / rate), highPass = 1 - MathF.Exp(-MathF.Tau * low / rate);
        return Add(at, seconds, (i, t) =>
        {
            var raw = random.NextSingle() * 2 - 1;
            fast += (raw - fast) * lowPass;
            fast2 += (fast - fast2) * lowPass;
            slow += (fast2 - slow) * highPass;
            return (fast2 - slow) * level * Shell(t, seconds, attack, hold);
        });
    }

    /// <summary>Something solid that is struck: partials that ring on for as long as the material lets them.</summary>
    public Sketch Struck(float at, float frequency, float ring, float level, params ReadOnlySpan<float> partials)
    {
        for (var i = 0; i < partials.Length; i++)
        {
            var fade = 1 / (1 + i * 0.6f);
            Tone(at, ring * fade * 2.5f, Vary(frequency * partials[i], 0.01f), frequency * partials[i], level * fade, attack: 0.001f);
        }
        return this;
    }

    /// <summary>Adds another sound.</summary>
    public Sketch Over(float at, ReadOnlySpan<float> sound, float level = 1)
    {
        var start = (int)(at * rate);
        Reach(start + sound.Length);
        for (var i = 0; i < sound.Length; i++) samples[start + i] += sound[i] * level;
        return this;
    }

    /// <summary>Adds any wave, given as a function of sample and second.</summary>
    public Sketch Add(float at, float seconds, Func<int, float, float> wave)
    {
        var start = (int)(at * rate);
        var count = (int)(seconds * rate);
        Reach(start + count);
        for (var i = 0; i < count; i++) samples[start + i] += wave(i, i / (float)rate);
        return this;
    }

    /// <summary>Cuts the silent end, takes away any offset and step at the ends, and brings the loudest sample to full scale.</summary>
    public float[] Finish(float peak = 0.95f)
    {
        var loudest = 0f;
        for (var i = 0; i < length; i++) loudest = Math.Max(loudest, MathF.Abs(samples[i]));
        if (loudest == 0) return [];
        var end = length;
        while (end > 1 && MathF.Abs(samples[end - 1]) < loudest * 0.002f) end--;
        var result = samples[..end];
        var fade = Math.Min(end / 4, (int)(0.006f * rate));
        for (var i = 0; i < end; i++)
        {
            result[i] *= peak / loudest;
            if (i < fade / 6) result[i] *= i / (fade / 6f);
            if (end - 1 - i < fade) result[i] *= (end - 1 - i) / (float)fade;
        }
        return result;
    }

    /// <summary>Exactly so many samples; what rings past the end is added to the beginning, so that the sound can go round.</summary>
    public float[] Round(int count, float peak)
    {
        var result = new float[count];
        for (var i = 0; i < length; i++) result[i % count] += samples[i];
        var loudest = result.Max(MathF.Abs);
        for (var i = 0; i < count; i++) result[i] *= peak / loudest;
        return result;
    }

    static float Shell(float t, float seconds, float attack, float hold)
    {
        if (t < attack) return t / attack;
        var fading = seconds - attack - hold;
        var share = (t - attack - hold) / Math.Max(fading, 0.001f);
        return share <= 0 ? 1 : MathF.Exp(-5 * share) * (1 - share);
    }

    static float Wave(Shape shape, float phase) => shape switch
    {
        Shape.Triangle => 1 - 4 * MathF.Abs(phase - 0.5f),
        // Rounded corners: a toy never sounds sharp.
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
