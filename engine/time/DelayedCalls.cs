namespace Toybox;

/// <summary>One operation that waits for its time.</summary>
sealed class DelayedCall(Component? owner, Action operation, float every)
{
    public readonly Component? Owner = owner;
    public readonly Action Operation = operation;
    public readonly float Every = every;
    public bool Cancelled;
}

/// <summary>Operations to call after scaled time. They survive the switching off of their object, not its end.</summary>
static class DelayedCalls
{
    static readonly PriorityQueue<DelayedCall, (double Due, long Number)> Waiting = new();

    static long added;

    public static void Add(Component? owner, Action operation, float seconds, float every)
    {
        var call = new DelayedCall(owner, operation, every);
        if (owner is not null) (owner.Calls ??= []).Add(call);
        // A call with no delay is due just after now: in the next frame, not in this one.
        Waiting.Enqueue(call, (Math.Max(Clock.Now + seconds, Math.BitIncrement(Clock.Now)), ++added));
    }

    public static void Cancel(Component owner, Action operation)
    {
        if (owner.Calls is not { } calls) return;
        for (var i = calls.Count - 1; i >= 0; i--)
        {
            if (calls[i].Operation != operation) continue;
            calls[i].Cancelled = true;
            calls.RemoveAt(i);
        }
    }

    public static void CancelAll(Component owner)
    {
        if (owner.Calls is not { } calls) return;
        foreach (var call in calls) call.Cancelled = true;
        calls.Clear();
    }

    public static bool IsPending(Component owner, Action operation)
    {
        if (owner.Calls is not { } calls) return false;
        foreach (var call in calls)
            if (call.Operation == operation) return true;
        return false;
    }

    public static void Run()
    {
        if (Clock.Scale == 0) return;
        while (Waiting.TryPeek(out var call, out var place) && place.Due <= Clock.Now)
        {
            Waiting.Dequeue();
            if (call.Cancelled) continue;
            if (call.Every > 0) Waiting.Enqueue(call, (place.Due + call.Every, ++added));
            else call.Owner?.Calls?.Remove(call);
            Guard.Run(call.Owner, call.Operation);
        }
    }

    internal static void Reset()
    {
        Waiting.Clear();
        added = 0;
    }
}
