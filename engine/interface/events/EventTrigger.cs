namespace Toybox;

/// <summary>Calls registered callbacks for event kinds. It receives only the kinds for which there is one.</summary>
public sealed class EventTrigger : Component, ITakesEvents
{
    readonly List<(EventKind Kind, Action<InterfaceEvent> Call)> calls = [];

    public void Add(EventKind kind, Action<InterfaceEvent> call) => calls.Add((kind, call));

    public void Remove(EventKind kind, Action<InterfaceEvent> call) => calls.Remove((kind, call));

    /// <summary>The trigger of an object, added when it has none.</summary>
    public static EventTrigger On(GameObject thing) => thing.Get<EventTrigger>() is { } trigger ? trigger : thing.Add<EventTrigger>();

    internal bool Has(EventKind kind)
    {
        foreach (var (own, _) in calls)
            if (own == kind) return true;
        return false;
    }

    internal void Run(EventKind kind, InterfaceEvent e)
    {
        foreach (var (own, call) in calls.ToArray())
            if (own == kind) SafeCall.Raise(call, e);
    }
}
