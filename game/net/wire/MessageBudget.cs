namespace Wire;

/// <summary>Limits the work that a peer may cause, by a token bucket. A small message costs one token.</summary>
sealed class MessageBudget(int perSecond, int burst, int nonCommandCost)
{
    const int BytesPerToken = 32;

    double tokens = burst, refilled = Clock.RealNow;

    /// <summary>
    /// A client's budget. Eight players who move both sticks in each of 240 frames send 3,840 commands a second. Other messages cost
    /// more: they are rare, and many are passed on to everybody.
    /// </summary>
    public static MessageBudget ForClient() => new(perSecond: 5000, burst: 4000, nonCommandCost: 12);

    /// <summary>
    /// A remote server's budget. A full stage costs some 5,000 tokens a second, and all of it is sent at once on joining.
    /// </summary>
    public static MessageBudget ForServer() => new(perSecond: 50_000, burst: 500_000, nonCommandCost: 1);

    public int CostOf(short type, int bytes) => (type is MsgType.Command or MsgType.Fragment ? 1 : nonCommandCost) + bytes / BytesPerToken;

    /// <summary>Takes tokens; false when the budget is overdrawn.</summary>
    public bool Spend(int cost)
    {
        if (Clock.RealNow > refilled)
        {
            // After a long frame on this machine, everything that was sent meanwhile arrives at once; after a silence of the line, over several
            // frames. So what a silence has earned stays until it is spent.
            var earned = (Clock.RealNow - refilled) * perSecond;
            var most = Math.Clamp(earned, burst, 5.0 * burst);
            tokens = Math.Max(tokens, Math.Min(tokens + earned, most));
            refilled = Clock.RealNow;
        }
        return (tokens -= cost) >= 0;
    }
}
