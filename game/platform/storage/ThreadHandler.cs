namespace LV.CorePlatform.Utils;

/// <summary>
/// Runs a list of actions, called parts, on one named thread, once or in a loop. Every member may be called from any thread.
/// </summary>
/// <remarks>Requests to pause, restart or abort take effect between two parts, never within one.</remarks>
public sealed class ThreadHandler(string name)
{
    static readonly List<ThreadHandler> HandlersWithThread = [];

    /// <summary>Held while a part runs; taken before <see cref="_threadLock"/>, never after it.</summary>
    readonly Lock _threadCallLock = new();

    /// <summary>Guards all other state. The thread and blocked callers wait on it.</summary>
    readonly object _threadLock = new();

    readonly List<Action?> _threadCalls = [];
    BasePlatformManager? manager;
    Thread? _thread;
    bool _threadWait, _threadPause = true, _threadPaused = true, _threadAbort, _threadComplete, _threadRestart;
    int _numberCalling;

    /// <summary>Raised on the main thread, in a later frame, when a pass has ended. Not raised after an abort.</summary>
    public event Action? OnCompletion;

    /// <summary>The pause between two parts, or 0.</summary>
    public int SleepTimeMS { get; set; } = 5;

    /// <summary>Whether the thread is parked after a pass and used again for the next.</summary>
    public bool ReuseThread { get; set; }

    public bool RunThreadOnce { get; set; }

    /// <summary>Whether a thread exists and is not parked.</summary>
    public bool Running => Read(() => _thread is not null && !_threadWait);

    /// <summary>Whether the thread has reached its pause.</summary>
    public bool ThreadPaused => Read(() => _threadPaused && _threadPause);

    public bool PauseThread
    {
        get => Read(() => _threadPause);
        set => Change(() => _threadPause = value);
    }

    public bool AbortThread
    {
        get => Read(() => _threadAbort);
        set => Change(() => _threadAbort = value);
    }

    /// <summary>Starts or wakes the thread. If it is already running, this cancels an abort or else repeats a single pass.</summary>
    public void Start() => Change(() =>
    {
        if (Running)
        {
            _threadRestart |= RunThreadOnce && !_threadAbort;
            _threadAbort = false;
            return;
        }
        _threadAbort = _threadPause = _threadPaused = _threadComplete = _threadWait = false;
        _threadRestart = true;
        manager = BasePlatformManager.Instance;
        if (_thread is not null) return;
        lock (HandlersWithThread) HandlersWithThread.Add(this);
        _thread = new Thread(Loop) { Name = name, Priority = ThreadPriority.BelowNormal, IsBackground = true };
        _thread.Start();
    });

    /// <summary>Continues with the first part.</summary>
    public void Restart() => Change(() => _threadRestart = true);

    /// <summary>Ends the pass after the next part, even in a loop.</summary>
    public void Complete() => Change(() => _threadComplete = true);

    public void Pause(bool block)
    {
        PauseThread = true;
        if (block) WaitWhile(() => Running && _threadPause && !_threadPaused);
    }

    /// <summary>Ends the thread, also a parked one.</summary>
    public void Abort(bool block)
    {
        AbortThread = true;
        if (block) WaitWhile(() => _thread is not null && _threadAbort);
    }

    /// <summary>Blocks until the pass is over; its completion still comes with a frame.</summary>
    public void Wait() => WaitWhile(() => Running);

    public void AddPart(Action? part)
    {
        lock (_threadCallLock) _threadCalls.Add(part);
    }

    public void ClearParts()
    {
        lock (_threadCallLock) _threadCalls.Clear();
    }

    public void ClearComplete() => OnCompletion = null;

    /// <summary>Parks the thread, or releases it when it is not to be reused.</summary>
    public void ClearThread() => Change(() =>
    {
        _threadWait = ReuseThread && !_threadAbort;
        if (_threadWait) return;
        _thread = null;
        lock (HandlersWithThread) HandlersWithThread.Remove(this);
    });

    void Loop()
    {
        while (AwaitTurn()) EndTurn(RunNextPart());
    }

    /// <summary>Waits while parked or paused. Returns false when the thread must end.</summary>
    bool AwaitTurn()
    {
        lock (_threadLock)
        {
            while (_thread == Thread.CurrentThread && !_threadAbort && (_threadWait || _threadPause))
            {
                if (_threadPaused != _threadPause) Change(() => _threadPaused = _threadPause);
                Monitor.Wait(_threadLock);
            }
            if (_thread == Thread.CurrentThread && _threadAbort) ClearThread();
            if (_thread != Thread.CurrentThread) return false;
            if (_threadRestart) _numberCalling = 0;
            _threadRestart = _threadPaused = false;
            return true;
        }
    }

    /// <summary>Returns true after the last part.</summary>
    bool RunNextPart()
    {
        lock (_threadCallLock)
        {
            var part = _threadCalls.ElementAtOrDefault(_numberCalling);
            try
            {
                part?.Invoke();
            }
            catch (Exception error)
            {
                Debug.ThreadLogError("Failed Update | Call: {0} | Source: {1} | Message: {2}", part!.Method, error.TargetSite, error.Message);
            }
            if (++_numberCalling >= _threadCalls.Count) _numberCalling = 0;
            return _numberCalling == 0;
        }
    }

    void EndTurn(bool wasLast)
    {
        lock (_threadLock)
        {
            // The thread was released during its part, and the handler may already have another one.
            if (_thread != Thread.CurrentThread) return;
            if (_threadComplete || (wasLast && RunThreadOnce && !_threadRestart))
            {
                if (OnCompletion is { } handlers) manager.Live()?.AddToNextUpdate(handlers);
                ClearThread();
            }
            else if (SleepTimeMS > 0 && !_threadAbort)
            {
                Monitor.Wait(_threadLock, SleepTimeMS);
            }
        }
    }

    bool Read(Func<bool> state)
    {
        lock (_threadLock) return state();
    }

    void Change(Action change)
    {
        lock (_threadLock)
        {
            change();
            Monitor.PulseAll(_threadLock);
        }
    }

    void WaitWhile(Func<bool> holds)
    {
        lock (_threadLock)
            while (holds() && _thread != Thread.CurrentThread) Monitor.Wait(_threadLock);
    }

    internal static void ResetStatics()
    {
        ThreadHandler[] left;
        lock (HandlersWithThread) left = [.. HandlersWithThread];
        foreach (var handler in left) handler.Abort(block: true);
    }
}
