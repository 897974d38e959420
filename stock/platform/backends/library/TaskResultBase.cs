using System.Collections;

namespace Lumbervane.Platform;

[Flags]
public enum TaskState { IDLE = 0, COMPLETE = 2, SUCCESSFUL = 4, ACTIVE = 8, FINALISED = 16 }

/// <summary>Marks the result of a back-end's work.</summary>
public interface ITaskResult;

/// <summary>Work that a back-end fills in from any thread, and that the game polls.</summary>
public abstract class TaskResultBase<T> : IEnumerator, ITaskResult where T : TaskResultBase<T>
{
    /// <summary>Guards the state and the two results.</summary>
    protected readonly Lock _lock = new();

    protected TaskState _state;
    protected uint _systemResult, _platformResult;

    /// <summary><see cref="OnComplete"/> may run on the thread that completes the work.</summary>
    public bool CompleteOffThread;

    public Action<T>? OnComplete;

    /// <summary>The <see cref="TaskState"/>.</summary>
    public virtual object Current
    {
        get
        {
            lock (_lock) return _state;
        }
    }

    /// <summary>True before the work and after it; false while it is under way.</summary>
    public virtual bool MoveNext()
    {
        lock (_lock) return _state == TaskState.IDLE || _state.HasFlag(TaskState.COMPLETE);
    }

    public virtual void Reset() => Reset(deepReset: true);

    /// <summary>Readies it for the next use; a deep reset also drops the handlers and what was asked for.</summary>
    public void Reset(bool deepReset)
    {
        lock (_lock)
        {
            _state = TaskState.IDLE;
            _systemResult = 0;
            _platformResult = 0;
            if (deepReset) OnComplete = null;
            ResetInternal();
            Clear(deepReset);
        }
    }

    protected virtual void Clear(bool deepReset) { }
    protected virtual void ResetInternal() { }
}
