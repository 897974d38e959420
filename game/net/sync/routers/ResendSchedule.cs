using static KZ.Online.KZSincronizarJuntasLan;

namespace Skein.StateSync.Routers;

/// <summary>When a router's whole state is sent again. Its channel may lose packets, and only changes travel on it.</summary>
sealed class ResendSchedule
{
    /// <summary>Even what never rests is sent whole now and then: a lost channel may not change again for long.</summary>
    const double LongestPartial = 3;

    /// <summary>Seconds after a change of the syncing flag, and after the last movement.</summary>
    /// <remarks>Were all of them lost, a thing would lie wrong for as long as nobody touches it.</remarks>
    static ReadOnlySpan<double> AfterFlag => [0.1, 0.5, 2];
    static ReadOnlySpan<double> AfterRest => [EsperaAsentar, 1.1, 1.7, 4 * EsperaAsentar];

    double flagChanged, moved, sentWhole;
    int flagResends = AfterFlag.Length, restResends = AfterRest.Length;
    bool changed;

    /// <summary>Real seconds since the whole state last went out.</summary>
    public double SinceWhole => Clock.RealNow - sentWhole;

    /// <summary>Somebody else repeats the flag.</summary>
    public void SkipFlag() => flagResends = AfterFlag.Length;

    public void FlagChanged() => (flagChanged, flagResends) = (Clock.RealNow, 0);

    /// <summary>A channel has been sent, whether or not the thing has moved notably.</summary>
    public void Changed() => changed = true;

    /// <param name="slowly">Then the next resend is not put off, or a thing that always sways a little would have none.</param>
    public void Moved(bool slowly)
    {
        if (!slowly || restResends > 0) moved = Clock.RealNow;
        (restResends, changed) = (0, true);
    }

    public void SentWhole() => (sentWhole, changed) = (Clock.RealNow, false);

    /// <summary>Whether a resend is due; each is reported once.</summary>
    public bool TakeDue(bool syncing)
    {
        var now = Clock.RealNow;
        var flag = flagResends < AfterFlag.Length && now - flagChanged >= AfterFlag[flagResends];
        var rest = syncing && restResends < AfterRest.Length && now - moved >= AfterRest[restResends];
        if (flag) flagResends++;
        if (rest) restResends++;
        return flag || rest || (syncing && changed && now - sentWhole >= LongestPartial);
    }
}
