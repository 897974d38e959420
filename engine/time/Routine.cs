namespace Toybox;

/// <summary>A running coroutine: a function that yields a <see cref="Wait"/> whenever it has to wait.</summary>
public sealed class Routine
{
    readonly IEnumerator<Wait> steps;
    internal readonly Component? Owner;

    Wait wait;
    double due;
    long since;
    Routine? inner;
    List<Routine>? waiting;
    bool insideMoveNext;

    internal Routine(Component? owner, IEnumerator<Wait> steps)
    {
        Owner = owner;
        this.steps = steps;
    }

    /// <summary>Whether the routine has ended, by itself or because it was stopped.</summary>
    public bool Finished { get; private set; }

    /// <summary>Stops the routine and the one it waits for.</summary>
    public void Stop()
    {
        if (Finished) return;
        Finished = true;
        inner?.Stop();
        Close();
    }

    /// <summary>Stops several routines at once, so that none of them continues because another has ended.</summary>
    internal static void StopAll(Routine[] routines)
    {
        var running = Array.FindAll(routines, static routine => !routine.Finished);
        foreach (var routine in running) routine.Finished = true;
        foreach (var routine in running) routine.Close();
    }

    /// <summary>Continues the routine if its wait is over. Called at each point of a frame where waits end.</summary>
    internal void Continue(Wait.Kind place)
    {
        if (Finished) return;
        var come = wait.What switch
        {
            Wait.Kind.Step or Wait.Kind.EndOfFrame => wait.What == place,
            _ when place != Wait.Kind.NextFrame || since == Clock.Frame => false,
            Wait.Kind.NextFrame => true,
            Wait.Kind.Seconds => Clock.Now >= due && Clock.Scale > 0,
            Wait.Kind.RealSeconds => Clock.RealNow >= due,
            Wait.Kind.Condition => Holds((Func<bool>)wait.Target!),
            Wait.Kind.Request => ((IRequest)wait.Target!).Done,
            _ => false,
        };
        if (come) Advance();
    }

    internal void Advance()
    {
        while (!Finished)
        {
            var more = false;
            insideMoveNext = true;
            try
            {
                more = steps.MoveNext();
            }
            catch (Exception error)
            {
                Log.Exception(error, Owner);
            }
            insideMoveNext = false;
            if (Finished)
            {
                CleanUp();
                return;
            }
            if (!more)
            {
                End();
                return;
            }
            wait = steps.Current;
            since = Clock.Frame;
            if (!BeginWait()) return;
        }
    }

    /// <summary>Prepares the new wait; true when there is nothing to wait for.</summary>
    bool BeginWait()
    {
        switch (wait.What)
        {
            case Wait.Kind.Seconds:
                due = Clock.Now + wait.Seconds;
                return false;
            case Wait.Kind.RealSeconds:
                due = Clock.RealNow + wait.Seconds;
                return false;
            case Wait.Kind.Request:
                return wait.Target is not IRequest { Done: false };
            case Wait.Kind.Routine:
                inner = wait.Target is IEnumerator<Wait> unstarted ? Routines.Start(Owner, unstarted) : wait.Target as Routine;
                if (inner is null || inner.Finished) return true;
                (inner.waiting ??= []).Add(this);
                return false;
            default:
                return false;
        }
    }

    bool Holds(Func<bool> condition)
    {
        try
        {
            return condition();
        }
        catch (Exception error)
        {
            Log.Exception(error, Owner);
            End();
            return false;
        }
    }

    void End()
    {
        Finished = true;
        Close();
    }

    void Close()
    {
        Owner?.Routines?.Remove(this);
        CleanUp();
        if (waiting is null) return;
        foreach (var other in waiting)
        {
            // A routine of an object that is being destroyed or disabled too is about to be stopped itself.
            if (other.Finished || other.Owner is { } owner && (owner.BeingDestroyed || !owner.GameObject.Active)) continue;
            other.inner = null;
            other.Advance();
        }
    }

    // A routine that stops itself still runs to its next yield, and needs its local variables until then.
    void CleanUp()
    {
        if (!insideMoveNext) SafeCall.Run(Owner, steps.Dispose);
    }
}
