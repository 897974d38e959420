namespace Toybox;

/// <summary>The base of input modules with pointers: handles hovering, presses, clicks and drags.</summary>
public abstract class PointerModule : InputModule
{
    /// <summary>The id of the mouse; fingers count from 0.</summary>
    public const int MouseId = -1;

    const double DoubleClickTime = 0.3;

    readonly Dictionary<int, PointerEvent> pointers = [];
    readonly List<Hit> hits = [];

    /// <summary>All present pointers.</summary>
    public Dictionary<int, PointerEvent>.ValueCollection Pointers => pointers.Values;

    /// <summary>The data of a pointer, created if needed.</summary>
    public PointerEvent GetPointer(int id)
    {
        if (!pointers.TryGetValue(id, out var pointer)) pointers[id] = pointer = new PointerEvent(System, id);
        return pointer;
    }

    public void RemovePointer(int id) => pointers.Remove(id);

    /// <summary>The topmost graphic under a point of the screen.</summary>
    public virtual Hit? FirstHit(Vector2 screen)
    {
        hits.Clear();
        Canvases.FindHits(screen, hits, onlyFirst: true);
        return hits.Count > 0 ? hits[0] : null;
    }

    public override void Deactivate()
    {
        foreach (var pointer in new List<PointerEvent>(pointers.Values)) Release(pointer, mayClick: false);
        foreach (var pointer in new List<PointerEvent>(pointers.Values)) ChangeEntered(pointer, null);
        pointers.Clear();
    }

    /// <summary>Moves a pointer onto an object or onto nothing. Exit and enter events go to the ancestors, up to the common one.</summary>
    protected static void ChangeEntered(PointerEvent pointer, GameObject? target)
    {
        if (target == null) target = null;
        var from = pointer.Entered != null ? pointer.Entered : null;
        if (ReferenceEquals(from, target)) return;

        for (var at = from?.Transform; at is not null && (target is null || !target.Transform.IsBelow(at)); at = at.Parent)
            Events.Send(at.GameObject, EventKind.PointerExit, pointer);
        pointer.Entered = target;
        for (var at = target?.Transform; at is not null && (from == null || !from.Transform.IsBelow(at)); at = at.Parent)
            Events.Send(at.GameObject, EventKind.PointerEnter, pointer);
    }

    /// <summary>Moves a pointer onto the object under it.</summary>
    protected static void Move(PointerEvent pointer) => ChangeEntered(pointer, pointer.Hit?.Object);

    /// <summary>Handles a press of a button or finger.</summary>
    protected virtual void Press(PointerEvent pointer)
    {
        pointer.Used = false;
        pointer.ClickPossible = true;
        pointer.Delta = Vector2.Zero;
        pointer.DragThreshold = true;
        pointer.Dragging = false;
        pointer.PressPosition = pointer.Position;
        pointer.PressHit = pointer.Hit;
        var target = pointer.Hit?.Object;

        if (PressDeselects(target) && System != null) System.Select(null);

        var taker = Events.SendUpwards(target, EventKind.PointerDown, pointer);
        var clicked = Events.FindTaker(target, EventKind.PointerClick);
        if (taker == null) taker = clicked;
        pointer.ClickCount = taker != null && ReferenceEquals(taker, pointer.LastPressed) && Clock.RealNow - pointer.ClickTime < DoubleClickTime
            ? pointer.ClickCount + 1 : 1;
        pointer.ClickTime = Clock.RealNow;
        pointer.Pressed = pointer.LastPressed = taker;
        pointer.ClickTaker = clicked;
        pointer.Dragged = Events.FindTaker(target, EventKind.Drag);
        Events.Send(pointer.Dragged, EventKind.DragPossible, pointer);
    }

    /// <summary>Whether a press clears the selection: it does so outside all controls, which decide for themselves.</summary>
    protected virtual bool PressDeselects(GameObject? target) => target == null || target.GetInParents<Control>() == null;

    /// <summary>Handles hovering, presses, drags and the wheel of the mouse, if there is one.</summary>
    protected void PointWithMouse()
    {
        if (InputDevices.Mouse is not { } mouse) return;
        // Each button has a pointer of its own, so that two at once do not mix; the first one also hovers.
        var hovering = Follow(MouseId, mouse.Position);
        hovering.Scroll = mouse.Wheel / Mouse.Notch;
        Move(hovering);
        Handle(hovering, PointerButton.Left, mouse.LeftButton.Pressed, mouse.LeftButton.Released);
        if (hovering.Scroll != Vector2.Zero) Events.SendUpwards(hovering.Hit?.Object, EventKind.Scroll, hovering);
        Other(mouse.RightButton, PointerButton.Right);
        Other(mouse.MiddleButton, PointerButton.Middle);

        void Other(InputControl button, PointerButton which)
        {
            if (!button.Held && !button.Pressed && !button.Released) return;
            var pointer = Follow(MouseId - (int)which, mouse.Position);
            Handle(pointer, which, button.Pressed, button.Released);
            if (button.Released) RemovePointer(pointer.Id);
        }
    }

    /// <summary>Handles presses and drags of every finger on the touchscreen, if there is one.</summary>
    protected void PointWithFingers()
    {
        if (InputDevices.Touchscreen is not { } screen) return;
        // All fingers are located before any event is sent, because each change would have the canvases updated again.
        for (var i = 0; i < screen.Touches.Count; i++)
            if (screen.Touches[i] is { } touch && (touch.Held || touch.Released)) Follow(touch.Id, touch.Position);
        for (var i = 0; i < screen.Touches.Count; i++)
        {
            var touch = screen.Touches[i];
            if (!touch.Held && !touch.Released || !pointers.TryGetValue(touch.Id, out var pointer)) continue;
            Move(pointer);
            Handle(pointer, PointerButton.Left, touch.Pressed, touch.Released);
            if (touch.Released) Forget(pointer);
        }
    }

    /// <summary>Releases a pointer without a click, and removes it.</summary>
    protected void Forget(PointerEvent pointer)
    {
        Release(pointer, mayClick: false);
        ChangeEntered(pointer, null);
        RemovePointer(pointer.Id);
    }

    void Handle(PointerEvent pointer, PointerButton which, bool pressed, bool released)
    {
        pointer.Button = which;
        if (pressed) Press(pointer);
        Drag(pointer);
        // Without the window's focus the system has released the button, not the player.
        if (released) Release(pointer, mayClick: Application.Focused);
    }

    // A pointer that is new has not moved.
    PointerEvent Follow(int id, Vector2 position)
    {
        var known = pointers.ContainsKey(id);
        var pointer = GetPointer(id);
        pointer.Delta = known ? position - pointer.Position : Vector2.Zero;
        pointer.Position = position;
        pointer.Hit = FirstHit(position);
        return pointer;
    }

    /// <summary>Handles the release of a button or finger.</summary>
    protected static void Release(PointerEvent pointer, bool mayClick = true)
    {
        pointer.Used = false;
        var target = pointer.Hit?.Object;
        Events.Send(pointer.Pressed, EventKind.PointerUp, pointer);
        var clicked = pointer.ClickTaker;
        if (mayClick && pointer.ClickPossible && clicked != null && ReferenceEquals(clicked, Events.FindTaker(target, EventKind.PointerClick)))
            Events.Send(clicked, EventKind.PointerClick, pointer);
        if (pointer.Dragging)
        {
            if (mayClick) Events.SendUpwards(target, EventKind.Drop, pointer);
            Events.Send(pointer.Dragged, EventKind.EndDrag, pointer);
        }
        pointer.ClickPossible = pointer.Dragging = false;
        pointer.Pressed = pointer.Dragged = pointer.ClickTaker = null;
    }

    /// <summary>Drags the pressed object, once the pointer has moved far enough.</summary>
    protected void Drag(PointerEvent pointer)
    {
        if (pointer.Dragged == null || pointer.Delta == Vector2.Zero && !pointer.Dragging) return;
        if (!pointer.Dragging)
        {
            var units = System != null ? System.DragThreshold : 10;
            var scale = pointer.PressHit is { } hit && hit.Canvas != null && hit.Canvas.Root.Mode != CanvasMode.World ? hit.Canvas.Root.Scale : 1;
            if (pointer.DragThreshold && Vector2.Distance(pointer.Position, pointer.PressPosition) < units * scale) return;
            pointer.Dragging = true;
            // When a list begins to scroll, the button under the finger is released without a click.
            if (!ReferenceEquals(pointer.Dragged, pointer.Pressed))
            {
                Events.Send(pointer.Pressed, EventKind.PointerUp, pointer);
                pointer.ClickPossible = false;
                pointer.Pressed = pointer.ClickTaker = null;
            }
        }
        if (pointer.Delta == Vector2.Zero) return;
        pointer.Used = false;
        Events.Send(pointer.Dragged, EventKind.Drag, pointer);
    }
}
