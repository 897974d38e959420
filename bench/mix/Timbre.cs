namespace Bench.Mix;

/// <summary>The spectrum of a short sound over time: the strength of sixteen bands in ten slices from its beginning on.</summary>
sealed class Timbre
{
    const int Slices = 10, Bands = 16, Window = 2048;
    const double SliceSeconds = 0.04, Lowest = 100, BandWidth = 0.42;

    /// <summary>Decibels below the loudest band at which one hears nothing of it.</summary>
    const double Silent = 40;

    readonly double[] strengths = new double[Slices * Bands];

    public Timbre(AudioClip clip)
    {
        var hop = (int)(SliceSeconds * clip.Rate);
        for (var slice = 0; slice < Slices; slice++)
        {
            // A window fades each slice in and out, so that it has nothing of its neighbours. The first keeps its hard beginning, which is
            // the stroke.
            var samples = clip.Samples.Skip(slice * hop).Take(Window).Select((sample, i) => sample * (slice == 0 ? 1 : Math.Sin(Math.PI * i / (hop * 2)))).ToArray();
            for (var band = 0; band < Bands; band++)
            {
                var (from, to) = (Bin(band), Bin(band + 1));
                var power = 1e-12;
                for (var bin = (int)from; bin <= to; bin++) power += Power(samples, bin);
                strengths[slice * Bands + band] = 10 * Math.Log10(power);
            }
        }
        var floor = strengths.Max() - Silent;
        for (var i = 0; i < strengths.Length; i++) strengths[i] = Math.Max(0, strengths[i] - floor);

        double Bin(int band) => Lowest * Math.Pow(2, band * BandWidth) * Window / clip.Rate;
    }

    /// <summary>How different two sounds are, in decibels.</summary>
    public double To(Timbre other) => Math.Sqrt(strengths.Zip(other.strengths, static (a, b) => (a - b) * (a - b)).Average());

    static double Power(double[] samples, int bin)
    {
        var turn = Complex.FromPolarCoordinates(1, Math.Tau * bin / Window);
        var vector = Complex.One;
        var sum = Complex.Zero;
        foreach (var sample in samples)
        {
            sum += vector * sample;
            vector *= turn;
        }
        return sum.Real * sum.Real + sum.Imaginary * sum.Imaginary;
    }
}
