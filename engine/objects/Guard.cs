namespace Toybox;

/// <summary>Runs foreign code so that its exception is logged and the next one goes on.</summary>
public static class Guard
{
    /// <summary>Runs a call; the log names the object it is about.</summary>
    public static void Run(EngineObject? about, Action call)
    {
        try
        {
            call();
        }
        catch (Exception error)
        {
            Log.Exception(error, about);
        }
    }

    /// <summary>Runs a callback of a component.</summary>
    internal static void Run(Component component, Action<Component> callback)
    {
        try
        {
            callback(component);
        }
        catch (Exception error)
        {
            Log.Exception(error, component);
        }
    }

    /// <summary>Calls every subscriber of an event, each guarded by itself.</summary>
    public static void Raise(Action? handlers)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers)) Run(handler.Target as EngineObject, handler);
    }

    /// <summary>The same with a value.</summary>
    public static void Raise<T>(Action<T>? handlers, T value)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            try
            {
                handler(value);
            }
            catch (Exception error)
            {
                Log.Exception(error, handler.Target as EngineObject);
            }
        }
    }

    /// <summary>The same with two values.</summary>
    public static void Raise<T1, T2>(Action<T1, T2>? handlers, T1 first, T2 second)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            try
            {
                handler(first, second);
            }
            catch (Exception error)
            {
                Log.Exception(error, handler.Target as EngineObject);
            }
        }
    }

    /// <summary>The same with three values.</summary>
    public static void Raise<T1, T2, T3>(Action<T1, T2, T3>? handlers, T1 first, T2 second, T3 third)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            Run(handler.Target as EngineObject, () => handler(first, second, third));
    }

    /// <summary>The same with four values.</summary>
    public static void Raise<T1, T2, T3, T4>(Action<T1, T2, T3, T4>? handlers, T1 first, T2 second, T3 third, T4 fourth)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            Run(handler.Target as EngineObject, () => handler(first, second, third, fourth));
    }
}
