using System.Collections.Concurrent;

namespace Toybox;

/// <summary>Queues actions from other threads to run on the main one.</summary>
static class MainThread
{
    static readonly ConcurrentQueue<Action> Posted = new();

    public static void Post(Action action) => Posted.Enqueue(action);

    public static void Run()
    {
        for (var left = Posted.Count; left > 0 && Posted.TryDequeue(out var action); left--) SafeCall.Run(null, action);
    }

    internal static void Reset() => Posted.Clear();
}
