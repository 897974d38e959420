namespace Toybox;

/// <summary>Computes the spectrum of what a voice plays, by a fast Fourier transform.</summary>
static class Spectrum
{
    const int Size = 1024;

    static readonly float[] Window = [.. Enumerable.Range(0, Size).Select(static i =>
        0.42f - 0.5f * MathF.Cos(MathF.Tau * i / (Size - 1)) + 0.08f * MathF.Cos(2 * MathF.Tau * i / (Size - 1)))];

    /// <summary>The index at which the transform needs each sample: its own with the bits reversed.</summary>
    static readonly int[] Places = [.. Enumerable.Range(0, Size).Select(Reversed)];

    /// <summary>The complex roots of unity for the transform.</summary>
    static readonly Complex32[] Turns = [.. Enumerable.Range(0, Size / 2).Select(static i =>
        new Complex32(MathF.Cos(MathF.Tau * i / Size), -MathF.Sin(MathF.Tau * i / Size)))];

    static readonly Complex32[] Work = new Complex32[Size];

    record struct Complex32(float Re, float Im);

    /// <summary>Reads the last samples from the clip again, so that a voice need not store what it has played.</summary>
    public static void Of(Voice voice, Span<float> bands)
    {
        var clip = voice.Clip;
        var count = clip.Samples.Length / clip.Channels;
        var advance = voice.Pitch * clip.Rate / (double)Sound.Rate;
        var samples = clip.Samples;
        var at = (voice.Position - advance * Size) % count;
        if (at < 0) at += count;
        for (var i = 0; i < Size; i++, at += advance)
        {
            if (at >= count) at %= count;
            Work[Places[i]] = new Complex32(samples[(int)at * clip.Channels] * Window[i], 0);
        }
        for (var half = 1; half < Size; half *= 2)
            for (var first = 0; first < Size; first += half * 2)
            {
                Span<Complex32> near = Work.AsSpan(first, half), far = Work.AsSpan(first + half, half);
                for (var k = 0; k < near.Length; k++)
                {
                    var (cos, sin) = Turns[k * (Size / 2 / half)];
                    var (re, im) = far[k];
                    float tr = re * cos - im * sin, ti = re * sin + im * cos;
                    far[k] = new Complex32(near[k].Re - tr, near[k].Im - ti);
                    near[k] = new Complex32(near[k].Re + tr, near[k].Im + ti);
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
