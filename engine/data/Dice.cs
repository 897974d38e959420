namespace Toybox;

/// <summary>
/// A random number generator. Most code draws from the shared one; code that must repeat its numbers makes one with a seed.
/// </summary>
public sealed class Dice(int seed)
{
    static Dice? shared;
    static int runSeed;

    Random random = new(seed);

    public static Dice Shared => shared ?? StartRun(Environment.TickCount);

    /// <summary>Sets the run's seed, so that the shared generator and all <see cref="Own"/> ones repeat. Returns the shared one.</summary>
    public static Dice StartRun(int seed)
    {
        runSeed = seed;
        shared ??= new Dice(seed);
        shared.Reseed(seed);
        return shared;
    }

    /// <summary>Makes a separate generator, seeded from the run's seed and a name. Its draws leave the shared sequence alone.</summary>
    public static Dice Own(string name)
    {
        _ = Shared;
        // String.GetHashCode differs from process to process.
        var seed = runSeed;
        foreach (var letter in name) seed = unchecked(seed * 31 + letter);
        return new Dice(seed);
    }

    /// <summary>Restarts the sequence from a seed.</summary>
    public void Reseed(int newSeed) => random = new Random(newSeed);

    /// <summary>A number from 0 to 1, both included.</summary>
    public float Unit() => random.Next(1 << 24 | 1) / (float)(1 << 24);

    /// <summary>A number between two ends, both included.</summary>
    public float Range(float from, float to) => from + (to - from) * Unit();

    /// <summary>An integer without the upper end; equal ends give that number.</summary>
    public int Range(int from, int to) => from == to ? from : random.Next(Math.Min(from, to), Math.Max(from, to));

    /// <summary>An integer, both ends included.</summary>
    public int RangeIncluded(int from, int to) => (int)random.NextInt64(Math.Min(from, to), (long)Math.Max(from, to) + 1);

    public bool Chance(float likelihood) => random.NextSingle() < likelihood;

    public T Pick<T>(IReadOnlyList<T> from) => from[random.Next(from.Count)];

    /// <summary>A random unit vector, evenly distributed.</summary>
    public Vector3 Direction()
    {
        var height = Range(-1f, 1f);
        var angle = Range(0, MathF.Tau);
        var radius = MathF.Sqrt(Math.Max(0, 1 - height * height));
        return new Vector3(radius * MathF.Cos(angle), height, radius * MathF.Sin(angle));
    }

    /// <summary>A point inside a circle of radius 1.</summary>
    public Vector2 InCircle()
    {
        var angle = Range(0, MathF.Tau);
        return new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * MathF.Sqrt(Unit());
    }

    /// <summary>A point inside a sphere of radius 1.</summary>
    public Vector3 InSphere() => Direction() * MathF.Cbrt(Unit());

    /// <summary>A random rotation, evenly distributed.</summary>
    public Quaternion Rotation()
    {
        float u = Unit(), v = Range(0, MathF.Tau), w = Range(0, MathF.Tau);
        float a = MathF.Sqrt(1 - u), b = MathF.Sqrt(u);
        return new Quaternion(a * MathF.Sin(v), a * MathF.Cos(v), b * MathF.Sin(w), b * MathF.Cos(w));
    }

    /// <summary>Brings a list into a random order.</summary>
    public void Shuffle<T>(IList<T> list)
    {
        for (var i = list.Count - 1; i > 0; i--)
        {
            var j = random.Next(i + 1);
            (list[i], list[j]) = (list[j], list[i]);
        }
    }

    internal static void Reset() => (shared, runSeed) = (null, 0);
}
