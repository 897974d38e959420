namespace Toybox;

/// <summary>Sends events to objects.</summary>
public static class Events
{
    [KeptOnReset("spare lists")] static readonly Stack<List<Component>> Spare = new();

    /// <summary>Sends an event to every enabled component of an object that handles its kind. Tells whether there was one.</summary>
    /// <remarks>
    /// Sending marks moves, submits and cancels as used, so that a greyed button and its screen do not both act. A handler can
    /// clear the mark.
    /// </remarks>
    public static bool Send(GameObject? target, EventKind kind, InterfaceEvent e)
    {
        if (target == null || !target.Active) return false;
        // Handlers may add, remove and destroy components. Those that were there at first get the event if they still exist.
        var components = Spare.TryPop(out var spare) ? spare : [];
        components.AddRange(target.Components);
        var sent = false;
        foreach (var component in components)
        {
            if (component == null || !component.ActiveAndEnabled || !Takes(component, kind)) continue;
            sent = true;
            if (kind is EventKind.Move or EventKind.Submit or EventKind.Cancel) e.Used = true;
            try
            {
                Call(component, kind, e);
            }
            catch (Exception error)
            {
                Log.Exception(error, component);
            }
        }
        components.Clear();
        Spare.Push(components);
        return sent;
    }

    /// <summary>Sends an event to the nearest object, from this one upwards, that handles its kind; gives that object.</summary>
    public static GameObject? SendUpwards(GameObject? from, EventKind kind, InterfaceEvent e)
    {
        var taker = FindTaker(from, kind);
        Send(taker, kind, e);
        return taker;
    }

    /// <summary>The nearest object, from this one upwards, with a component that handles the kind.</summary>
    public static GameObject? FindTaker(GameObject? from, EventKind kind)
    {
        if (from == null) return null;
        for (var at = from.Transform; at is not null; at = at.Parent)
            if (Takes(at.GameObject, kind)) return at.GameObject;
        return null;
    }

    /// <summary>Whether an object has an enabled component that handles the kind.</summary>
    public static bool Takes(GameObject thing, EventKind kind)
    {
        if (!thing.Active) return false;
        foreach (var component in thing.Components)
            if (component.ActiveAndEnabled && Takes(component, kind)) return true;
        return false;
    }

    static bool Takes(Component component, EventKind kind)
    {
        if (component is not ITakesEvents) return false;
        if (component is EventTrigger trigger) return trigger.Has(kind);
        return kind switch
        {
            EventKind.PointerEnter => component is ITakesPointerEnter,
            EventKind.PointerExit => component is ITakesPointerExit,
            EventKind.PointerDown => component is ITakesPointerDown,
            EventKind.PointerUp => component is ITakesPointerUp,
            EventKind.PointerClick => component is ITakesPointerClick,
            EventKind.DragPossible => component is ITakesDragPossible,
            EventKind.Drag => component is ITakesDrag,
            EventKind.EndDrag => component is ITakesEndDrag,
            EventKind.Drop => component is ITakesDrop,
            EventKind.Scroll => component is ITakesScroll,
            EventKind.Move => component is ITakesMove,
            EventKind.Submit => component is ITakesSubmit,
            EventKind.Cancel => component is ITakesCancel,
            EventKind.Select => component is ITakesSelect,
            EventKind.Deselect => component is ITakesDeselect,
            _ => component is ITakesUpdateSelected,
        };
    }

    static void Call(Component component, EventKind kind, InterfaceEvent e)
    {
        if (component is EventTrigger trigger)
        {
            trigger.Run(kind, e);
            return;
        }
        switch (kind)
        {
            case EventKind.PointerEnter: ((ITakesPointerEnter)component).OnPointerEnter((PointerEvent)e); break;
            case EventKind.PointerExit: ((ITakesPointerExit)component).OnPointerExit((PointerEvent)e); break;
            case EventKind.PointerDown: ((ITakesPointerDown)component).OnPointerDown((PointerEvent)e); break;
            case EventKind.PointerUp: ((ITakesPointerUp)component).OnPointerUp((PointerEvent)e); break;
            case EventKind.PointerClick: ((ITakesPointerClick)component).OnPointerClick((PointerEvent)e); break;
            case EventKind.DragPossible: ((ITakesDragPossible)component).OnDragPossible((PointerEvent)e); break;
            case EventKind.Drag: ((ITakesDrag)component).OnDrag((PointerEvent)e); break;
            case EventKind.EndDrag: ((ITakesEndDrag)component).OnEndDrag((PointerEvent)e); break;
            case EventKind.Drop: ((ITakesDrop)component).OnDrop((PointerEvent)e); break;
            case EventKind.Scroll: ((ITakesScroll)component).OnScroll((PointerEvent)e); break;
            case EventKind.Move: ((ITakesMove)component).OnMove((MoveEvent)e); break;
            case EventKind.Submit: ((ITakesSubmit)component).OnSubmit(e); break;
            case EventKind.Cancel: ((ITakesCancel)component).OnCancel(e); break;
            case EventKind.Select: ((ITakesSelect)component).OnSelect(e); break;
            case EventKind.Deselect: ((ITakesDeselect)component).OnDeselect(e); break;
            default: ((ITakesUpdateSelected)component).OnUpdateSelected(e); break;
        }
    }
}
