namespace Toybox;

/// <summary>Calls code whose exceptions must not stop the caller: they are caught and logged.</summary>
public static class SafeCall
{
    /// <summary>Runs a call; an exception is logged with the object that it concerns.</summary>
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

    /// <summary>Calls every subscriber of an event. One that throws does not keep the others from being called.</summary>
    public static void Raise(Action? handlers)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers)) Run(handler.Target as EngineObject, handler);
    }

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

    public static void Raise<T1, T2, T3>(Action<T1, T2, T3>? handlers, T1 first, T2 second, T3 third)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            Run(handler.Target as EngineObject, () => handler(first, second, third));
    }

    public static void Raise<T1, T2, T3, T4>(Action<T1, T2, T3, T4>? handlers, T1 first, T2 second, T3 third, T4 fourth)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            Run(handler.Target as EngineObject, () => handler(first, second, third, fourth));
    }
}
