namespace Toybox;

/// <summary>An event of a component that menus and code bind operations to. Listeners are called over a snapshot.</summary>
public class Bindable
{
    Action? listeners;

    /// <summary>Whether anybody listens.</summary>
    public bool Any => listeners is not null;

    public void Add(Action listener) => listeners += listener;
    public void Remove(Action listener) => listeners -= listener;
    /// <summary>Drops every listener.</summary>
    public void RemoveAll() => listeners = null;

    /// <summary>Calls everybody who listens now.</summary>
    public void Raise() => Guard.Raise(listeners);
}

/// <summary>A <see cref="Bindable"/> with a value.</summary>
public sealed class Bindable<T>
{
    Action<T>? listeners;

    /// <summary>Whether anybody listens.</summary>
    public bool Any => listeners is not null;

    public void Add(Action<T> listener) => listeners += listener;
    public void Remove(Action<T> listener) => listeners -= listener;
    public void RemoveAll() => listeners = null;

    /// <summary>Calls everybody who listens now.</summary>
    public void Raise(T value) => Guard.Raise(listeners, value);
}
