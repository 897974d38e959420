namespace Lumbervane.Platform;

/// <summary>Work without a value.</summary>
public class TaskResult : TaskResultBase<TaskResult>
{
    public TaskCompletionSource? CompletionSource;
    public Action? Continuation;
}

/// <summary>Work that gives a value.</summary>
public class TaskResult<TValue> : TaskResultBase<TaskResult<TValue>>
{
    public TaskCompletionSource<TValue>? CompletionSource;
    public Action? Continuation;
    public TValue? Result;
}

/// <summary>Work that is awaited for a pair of values.</summary>
public class TaskResult<TFirst, TSecond> : TaskResultBase<TaskResult<TFirst, TSecond>>
{
    public TaskCompletionSource<(TFirst, TSecond)>? CompletionSource;
    public Action? Continuation;
}
