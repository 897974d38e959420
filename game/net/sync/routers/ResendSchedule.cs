using KZ.Online;

namespace Skein.StateSync.Routers;

/// <summary>
/// Says when a router sends its state again. Deltas travel unreliably: without resends a lost one would leave clients wrong until the next
/// change.
/// </summary>
sealed class ResendSchedule
{
    /// <summary>The interval at which even a thing that never rests is sent whole.</summary>
    const double LongestPartial = 3;

    /// <summary>Resends that include a changed scale. Later ones save its bytes, as hardly anything ever changes scale.</summary>
    const int ScaleResends = 4;

    /// <summary>Thresholds of movement between two samples, in metres and degrees.</summary>
    const float MoveThreshold = 0.015f, TurnThreshold = 0.35f;

    /// <summary>Seconds between two notable movements from which a thing counts as slow.</summary>
    const double SlowGap = 0.15;

    double majorChangeAt, movedAt, wholeAt, posedAt;
    int majorResends = AfterMajorChange.Length, restResends = AfterRest.Length, scaleResends;
    bool changed;

    /// <summary>The pose at the last notable movement or exact sample.</summary>
    (Vector3 Position, Quaternion Rotation) pose;

    /// <summary>Real seconds since the whole state last went out.</summary>
    public double SinceWhole => Clock.RealNow - wholeAt;

    /// <summary>Delays of the resends after a major change, and after the last movement. The last one outlasts a short dropout.</summary>
    static ReadOnlySpan<double> AfterMajorChange => [0.1, 0.5, 2];
    static ReadOnlySpan<double> AfterRest =>
        [KZSincronizarJuntasLan.EsperaAsentar, 1.1, 1.7, 4 * KZSincronizarJuntasLan.EsperaAsentar, 10];

    /// <summary>Reports a change that clients must learn soon: the syncing flag, a trigger, or a teleport.</summary>
    public void MajorChange()
    {
        majorChangeAt = Clock.RealNow;
        majorResends = 0;
    }

    /// <summary>Drops the resends of the last major change, for a caller that sends its own.</summary>
    public void SkipMajorChange() => majorResends = AfterMajorChange.Length;

    /// <summary>Reports a new channel value, which may be mere jitter.</summary>
    public void Changed() => changed = true;

    public void ScaleChanged() => scaleResends = ScaleResends;

    /// <summary>Reports movement, which restarts the resends at rest.</summary>
    /// <param name="slowly">Keeps the time of the next resend, or a thing that always sways a little would never get one.</param>
    public void Moved(bool slowly = false)
    {
        if (!slowly || restResends > 0) movedAt = Clock.RealNow;
        restResends = 0;
        changed = true;
    }

    /// <summary>Reports a sampled pose, and detects movement by it.</summary>
    /// <remarks>
    /// The channels can't tell. A thing that creeps below their thresholds would stay wrong on clients for as long as it lies there, and
    /// an angle that trembles about 0 degrees changes its channel all the time, so that its thing would never seem to rest.
    /// </remarks>
    /// <param name="exact">All channels have been sampled without thresholds, so clients will get this very pose.</param>
    public void Sampled(Vector3 position, Quaternion rotation, bool exact)
    {
        if (!exact)
        {
            var moved = Vector3.Distance(position, pose.Position) > MoveThreshold || Maths.Angle(rotation, pose.Rotation) > TurnThreshold;
            if (!moved) return;
            Moved(slowly: Clock.RealNow - posedAt > SlowGap);
        }
        pose = (position, rotation);
        posedAt = Clock.RealNow;
    }

    public void SentWhole()
    {
        wholeAt = Clock.RealNow;
        changed = false;
    }

    /// <summary>Whether a resend is due. Each is reported once.</summary>
    public bool TakeDue(bool syncing)
    {
        var now = Clock.RealNow;
        var major = majorResends < AfterMajorChange.Length && now - majorChangeAt >= AfterMajorChange[majorResends];
        var rest = syncing && restResends < AfterRest.Length && now - movedAt >= AfterRest[restResends];
        if (major) majorResends++;
        if (rest) restResends++;
        return major || rest || (syncing && changed && SinceWhole >= LongestPartial);
    }

    /// <summary>Whether the resend that is due includes the scale.</summary>
    public bool TakeScale() => scaleResends-- > 0;
}
