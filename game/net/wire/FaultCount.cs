namespace Wire;

/// <summary>Counts what an honest peer causes now and then, but not so often within so many seconds.</summary>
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
