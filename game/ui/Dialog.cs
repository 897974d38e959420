namespace KZ.UI;

/// <summary>A question above everything. While it stands, the pages below cannot be steered.</summary>
public sealed class Dialog : Component
{
    readonly List<ControlGroup> held = [];
    GameObject? before;
    Button? first;
    bool closed;

    /// <summary>Closes the dialog; the selection is back where it was before the answer acts.</summary>
    public void Close(Action? chosen = null)
    {
        if (closed) return;
        closed = true;
        GameObject.Destroy();
        if (before != null) EventSystem.Current.Live()?.Select(before);
        chosen?.Invoke();
    }

    internal void Add(Button answer)
    {
        if (first == null) first = answer;
        EventTrigger.On(answer.GameObject).Add(EventKind.Cancel, _ => Close());
    }

    protected override void OnStarted()
    {
        before = EventSystem.Current.Live() is { } system ? system.Selected : null;
        foreach (var canvas in new List<Canvas>(Canvas.All))
        {
            if (!canvas.IsRoot || canvas.SortingOrder >= SortingOrders.Dialogs || ReferenceEquals(canvas.GameObject, GameObject)) continue;
            var group = canvas.Get<ControlGroup>() is { } own ? own : canvas.GameObject.Add<ControlGroup>();
            if (!group.Interactive) continue;
            group.Interactive = false;
            held.Add(group);
        }
        if (first != null) first.Select();
    }

    // Also when its scene goes: pages that stay must not be held for ever.
    protected override void OnDestroyed()
    {
        foreach (var group in held)
            if (group != null) group.Interactive = true;
    }
}
