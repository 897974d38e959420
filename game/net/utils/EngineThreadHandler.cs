namespace Skein.Threading;

/// <summary>Gets work done on the main thread for code that has no component or runs on another thread.</summary>
public sealed class EngineThreadHandler : Component
{
    static EngineThreadHandler? _Instance;

    public static EngineThreadHandler? Instance
    {
        get => _Instance != null ? _Instance : _Instance = Find.First<EngineThreadHandler>();
        set => _Instance = value;
    }

    public ConcurrentQueue<Action> QueuedActions { get; } = new();

    /// <summary>Runs an action in the next frame; from any thread.</summary>
    public void QueueEvent(Action action) => QueuedActions.Add(action);

    /// <summary>Forgets what is queued.</summary>
    public void FlushEvents() => QueuedActions.Clear();

    /// <summary>Runs an action after scaled seconds.</summary>
    public static void ExternalDelay(float seconds, Action action) => Instance.Live()?.Run(DelayAction(seconds, action));

    /// <summary>A routine that waits scaled seconds and then runs an action.</summary>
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

    // One that throws ends this frame's turn; the rest comes with the next.
    protected override void OnFrame()
    {
        while (QueuedActions.GetCount() > 0) QueuedActions.GetNext()();
    }

    internal static void ResetStatics() => _Instance = null;
}
