namespace Bench.Mix;

/// <summary>Weighs frequencies as ears do: the power of what it lets through is the loudness (K-weighting of ITU-R BS.1770, at 48 kHz).</summary>
struct LoudnessFilter
{
    Stage shelf, rumble;

    public double Through(double sample) => rumble.Through(
        shelf.Through(sample, 1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241, 0.73248077421585),
        1, -2, 1, -1.99004745483398, 0.99007225036621);

    struct Stage
    {
        double one, two;

        public double Through(double x, double b0, double b1, double b2, double a1, double a2)
        {
            var y = b0 * x + one;
            one = b1 * x - a1 * y + two;
            two = b2 * x - a2 * y;
            return y;
        }
    }
}
