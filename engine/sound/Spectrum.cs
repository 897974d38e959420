namespace Toybox;

/// <summary>The frequencies in what a voice plays.</summary>
static class Spectrum
{
    const int Size = 1024;

    static readonly float[] Window = [.. Enumerable.Range(0, Size).Select(static i =>
        0.42f - 0.5f * MathF.Cos(MathF.Tau * i / (Size - 1)) + 0.08f * MathF.Cos(2 * MathF.Tau * i / (Size - 1)))];

    static readonly Complex32[] Work = new Complex32[Size];

    record struct Complex32(float Re, float Im);

    /// <summary>Reads the last samples again from the clip, so a voice needs no memory of what it played.</summary>
    public static void Of(Voice voice, Span<float> bands)
    {
        var clip = voice.Clip;
        var count = clip.Samples.Length / clip.Channels;
        var advance = voice.Pitch * clip.Rate / (double)Sound.Rate;
        var from = voice.Position - advance * Size;
        for (var i = 0; i < Size; i++)
        {
            var at = from + advance * i;
            var index = (int)Math.Floor(at) % count;
            if (index < 0) index += count;
            // Reversed bits put the samples where the transform wants them.
            Work[Reversed(i)] = new Complex32(clip.Samples[index * clip.Channels] * Window[i], 0);
        }
        for (var half = 1; half < Size; half *= 2)
            for (var k = 0; k < half; k++)
            {
                var (sin, cos) = MathF.SinCos(-MathF.PI * k / half);
                for (var i = k; i < Size; i += half * 2)
                {
                    var (re, im) = Work[i + half];
                    float tr = re * cos - im * sin, ti = re * sin + im * cos;
                    Work[i + half] = new Complex32(Work[i].Re - tr, Work[i].Im - ti);
                    Work[i] = new Complex32(Work[i].Re + tr, Work[i].Im + ti);
                }
            }
        for (var i = 0; i < bands.Length; i++)
            bands[i] = i < Size / 2 ? MathF.Sqrt(Work[i].Re * Work[i].Re + Work[i].Im * Work[i].Im) * 2 / (Size * 0.42f) : 0;
    }

    static int Reversed(int index)
    {
        var reversed = 0;
        for (var bit = 1; bit < Size; bit *= 2)
        {
            reversed = reversed << 1 | index & 1;
            index >>= 1;
        }
        return reversed;
    }
}
