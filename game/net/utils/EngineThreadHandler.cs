namespace Skein.Threading;

/// <summary>Runs actions and routines on the main thread, for code on other threads or without a component.</summary>
public sealed class EngineThreadHandler : Component
{
    static EngineThreadHandler? _Instance;

    public static EngineThreadHandler? Instance
    {
        get => _Instance != null ? _Instance : _Instance = Find.First<EngineThreadHandler>();
        set => _Instance = value;
    }

    public ConcurrentQueue<Action> QueuedActions { get; } = new();

    /// <summary>Queues an action for the next frame. Can be called from any thread.</summary>
    public void QueueEvent(Action action) => QueuedActions.Add(action);

    /// <summary>Forgets all queued actions.</summary>
    public void FlushEvents() => QueuedActions.Clear();

    /// <summary>Runs an action after some seconds of game time.</summary>
    public static void ExternalDelay(float seconds, Action action) => Instance.Live()?.Run(DelayAction(seconds, action));

    /// <summary>A routine that waits for some seconds of game time and then runs an action.</summary>
    public static IEnumerator<Wait> DelayAction(float seconds, Action action)
    {
        yield return seconds;
        action();
    }

    /// <summary>Runs a routine for code that has no component.</summary>
    public static void ExternalCoroutine(IEnumerator<Wait> routine)
    {
        LogLV.LogFormatI("Queuing Coroutine: {0}", routine);
        Instance.Live()?.Run(routine);
    }

    // An action that throws ends this loop. The rest runs in the next frame.
    protected override void OnFrame()
    {
        while (QueuedActions.GetCount() > 0) QueuedActions.GetNext()();
    }

    internal static void ResetStatics() => _Instance = null;
}
