namespace Skein.StateSync.Parameters;

public static class SyncParams
{
    /// <summary>
    /// Clients show moving things so many seconds late: more than one sample's worth, so that the next state is there before the
    /// last is reached.
    /// </summary>
    public const float SyncClockLag = 0.08f;

    /// <summary>Taken off the span between two states when the smoothing is worked out.</summary>
    public const float SyncTweenLag = 0.005f;

    /// <summary>The seconds between two samples of a moving thing.</summary>
    public const double SyncUpdateRate = 0.05;

    /// <summary>Differences below this are rounding errors.</summary>
    public const float SyncDeltaThreshold = 0.00001f;

    /// <summary>Samples lie on a fixed grid: counted from the last one, frames would make the gaps uneven.</summary>
    internal static double NextSampleTime(double now) => (Math.Floor(now / SyncUpdateRate + 1e-6) + 1) * SyncUpdateRate;
}
