namespace Toybox;

/// <summary>An operation that is called at a later time, once or repeatedly.</summary>
sealed class DelayedCall(Component? owner, Action operation, float every)
{
    public readonly float Every = every;

    public Component? Owner { get; private set; } = owner;

    /// <summary>The operation; null once the call is cancelled.</summary>
    public Action? Operation { get; private set; } = operation;

    /// <summary>Drops owner and operation. The call stays in the queue until its time, and must not keep a stage in memory.</summary>
    public void Cancel() => (Owner, Operation) = (null, null);
}

/// <summary>Operations to call after scaled time. They survive the disabling of their object, but not its destruction.</summary>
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
            calls[i].Cancel();
            calls.RemoveAt(i);
        }
    }

    public static void CancelAll(Component owner)
    {
        if (owner.Calls is not { } calls) return;
        foreach (var call in calls) call.Cancel();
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
            if (call.Operation is not { } operation) continue;
            if (call.Every > 0) Waiting.Enqueue(call, (place.Due + call.Every, ++added));
            else call.Owner?.Calls?.Remove(call);
            SafeCall.Run(call.Owner, operation);
        }
    }

    internal static void Reset()
    {
        Waiting.Clear();
        added = 0;
    }
}
