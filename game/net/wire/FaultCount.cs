namespace Wire;

/// <summary>Counts a peer's faults in a time window. An honest peer causes one now and then, but never too many.</summary>
struct FaultCount(int most, double span)
{
    int count;
    double since;

    public bool TooMany { get; private set; }

    public void Add(int faults = 1)
    {
        if (Clock.RealNow - since > span)
        {
            since = Clock.RealNow;
            count = 0;
        }
        count += faults;
        TooMany |= count >= most;
    }
}
