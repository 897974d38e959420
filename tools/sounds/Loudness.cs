namespace KZ.Sounds;

/// <summary>How loud a sound is to an ear beside a small speaker.</summary>
static class Loudness
{
    /// <summary>
    /// Ends a sketch so that it is as loud as wanted. A sound that is all peaks and pauses is compressed until it can be that loud.
    /// </summary>
    public static float[] Level(Toybox.Synthesis.Sketch sketch, float decibels, Func<float[]> end)
    {
        for (var tries = 0; tries < 8; tries++, sketch.Drive(1.6f))
        {
            var sound = end();
            var share = MathF.Pow(10, (decibels - Of(sound, sketch.Rate)) / 20);
            if (share <= 1) return Array.ConvertAll(sound, sample => sample * share);
        }
        throw new InvalidOperationException($"A sound cannot be made as loud as {decibels} dB.");
    }

    /// <summary>Decibels below a full square wave, of the loudest tenth of a second; what lies below 200 Hz hardly counts.</summary>
    public static float Of(float[] samples, int rate)
    {
        var cut = 1 - MathF.Exp(-MathF.Tau * 200 / rate);
        var window = rate / 10;
        float slow = 0, slower = 0, now = 0, most = 1e-9f;
        var heard = new float[samples.Length];
        for (var i = 0; i < samples.Length; i++)
        {
            slow += (samples[i] - slow) * cut;
            var high = samples[i] - slow;
            slower += (high - slower) * cut;
            heard[i] = (high - slower) * (high - slower);
            now += heard[i] - (i >= window ? heard[i - window] : 0);
            most = Math.Max(most, now);
        }
        return 10 * MathF.Log10(most / window);
    }
}
