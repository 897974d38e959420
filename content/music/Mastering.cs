namespace KZ.Content.Music;

/// <summary>The last step of everything that is rendered.</summary>
static class Mastering
{
    const float Ceiling = 0.95f;

    /// <summary>Brings samples to a root mean square, and rounds the peaks off below full scale.</summary>
    public static float[] Level(float[] samples, float power)
    {
        var gain = power / Math.Max(Power(samples), 1e-9f) / Ceiling;
        // Rounding costs power, the more the peakier the sound: a trial tells how much.
        float[] Rounded() => Array.ConvertAll(samples, sample => MathF.Tanh(sample * gain) * Ceiling);
        gain *= power / Math.Max(Power(Rounded()), 1e-9f);
        return Rounded();
    }

    /// <summary>The root mean square.</summary>
    public static float Power(ReadOnlySpan<float> samples)
    {
        double sum = 0;
        foreach (var sample in samples) sum += sample * sample;
        return (float)Math.Sqrt(sum / samples.Length);
    }
}
