namespace KZ.Content.Music;

/// <summary>Sets the loudness of everything that is rendered.</summary>
static class Mastering
{
    const float Ceiling = 0.95f;

    /// <summary>Scales samples to a root mean square, and limits the peaks below full scale.</summary>
    public static float[] Level(float[] samples, float power)
    {
        var gain = power / Math.Max(Power(samples), 1e-9f) / Ceiling;
        // Limiting costs loudness, and more for a sound with higher peaks, so a trial measures how much.
        float[] Rounded() => Array.ConvertAll(samples, sample => MathF.Tanh(sample * gain) * Ceiling);
        gain *= power / Math.Max(Power(Rounded()), 1e-9f);
        return Rounded();
    }

    /// <summary>The root mean square of samples.</summary>
    public static float Power(ReadOnlySpan<float> samples)
    {
        double sum = 0;
        foreach (var sample in samples) sum += sample * sample;
        return (float)Math.Sqrt(sum / samples.Length);
    }
}
