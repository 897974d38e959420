namespace Skein.StateSync.Parameters;

public static class SyncParams
{
    /// <summary>
    /// The interpolation delay: clients show moving things so many seconds late. It is longer than the interval between two samples, so
    /// that the next state usually arrives before the last one is reached.
    /// </summary>
    public const float SyncClockLag = 0.08f;

    /// <summary>Subtracted from the time between two states when the smoothing is calculated.</summary>
    public const float SyncTweenLag = 0.005f;

    /// <summary>The interval between two samples of a moving thing, in seconds.</summary>
    public const double SyncUpdateRate = 0.05;

    /// <summary>Differences below this are rounding errors.</summary>
    public const float SyncDeltaThreshold = 0.00001f;

    /// <summary>
    /// The next sample's time on a fixed grid. Counted from the last sample, the intervals would be uneven, as frames are.
    /// </summary>
    internal static double NextSampleTime(double now) => (Math.Floor(now / SyncUpdateRate + 1e-6) + 1) * SyncUpdateRate;
}
