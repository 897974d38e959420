namespace Toybox;

/// <summary>
/// An event to which menus and code bind operations. Listeners that are added or removed during a call take effect afterwards.
/// </summary>
public class Bindable
{
    Action? listeners;

    public bool Any => listeners is not null;

    public void Add(Action listener) => listeners += listener;
    public void Remove(Action listener) => listeners -= listener;
    public void RemoveAll() => listeners = null;

    public void Raise() => SafeCall.Raise(listeners);
}

/// <summary>A <see cref="Bindable"/> with a value.</summary>
public sealed class Bindable<T>
{
    Action<T>? listeners;

    public bool Any => listeners is not null;

    public void Add(Action<T> listener) => listeners += listener;
    public void Remove(Action<T> listener) => listeners -= listener;
    public void RemoveAll() => listeners = null;

    public void Raise(T value) => SafeCall.Raise(listeners, value);
}
