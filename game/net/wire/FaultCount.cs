namespace Wire;

/// <summary>Counts invalid messages. Ten in ten seconds are no accident.</summary>
struct FaultCount
{
    const int Most = 10;
    const double Span = 10;

    int count;
    double since;

    public bool TooMany { get; private set; }

    public void Add()
    {
        if (Clock.RealNow - since > Span)
        {
            since = Clock.RealNow;
            count = 0;
        }
        TooMany |= ++count >= Most;
    }
}
