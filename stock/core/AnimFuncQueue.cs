/// <summary>A fixed number of delayed callbacks that its owner moves on. Their order is not kept.</summary>
public sealed class AnimFuncQueue(int maxSize)
{
    record struct Func(float time, Action? func, Action<object?>? funcWithUserData, object? userData, int queuedIn = 0)
    {
        public readonly void Run()
        {
            if (func is not null) func();
            else funcWithUserData!(userData);
        }
    }

    readonly Func[] funcs = new Func[maxSize];
    int funcsNum, walk;

    /// <summary>Calls back after so many seconds; below 0 at once.</summary>
    public void Queue(Action func, float time) => Queue(new Func(time, func, null, null));

    public void Queue(Action<object?> func, float time, object? userData) => Queue(new Func(time, null, func, userData));

    public void Update() => Update(Clock.Delta);

    /// <summary>Runs the queued functions. Those that a callback queues wait for the next update.</summary>
    public void Update(float timeStep)
    {
        walk++;
        for (var i = 0; i < funcsNum;)
        {
            if (funcs[i].queuedIn == walk || (funcs[i].time -= timeStep) > 0)
            {
                i++;
                continue;
            }
            var due = funcs[i];
            funcs[i] = funcs[--funcsNum];
            funcs[funcsNum] = default;
            due.Run();
        }
    }

    void Queue(Func entry)
    {
        if (funcsNum == funcs.Length) Log.Error("AnimFuncQueue: Ran out of space!");
        else if (entry.time < 0) entry.Run();
        else funcs[funcsNum++] = entry with { queuedIn = walk };
    }
}
