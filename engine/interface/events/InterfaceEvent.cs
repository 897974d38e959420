namespace Toybox;

/// <summary>The data of an interface event. A handler that has acted on the event marks it as used.</summary>
public class InterfaceEvent(EventSystem? system)
{
    public EventSystem? System => system;

    /// <summary>Whether a handler has acted on the event, so that others need not.</summary>
    public bool Used { get; set; }

    /// <summary>The selected object.</summary>
    public GameObject? Selected => system != null ? system.Selected : null;

    /// <summary>Marks the event as used.</summary>
    public void Use() => Used = true;
}

/// <summary>A move: a push in a direction.</summary>
public sealed class MoveEvent(EventSystem? system, MoveDirection direction, Vector2 vector = default) : InterfaceEvent(system)
{
    public MoveDirection Direction => direction;
    public Vector2 Vector => vector;

    /// <summary>The main direction of a vector; <c>None</c> within the dead zone.</summary>
    public static MoveDirection DirectionOf(Vector2 vector, float deadZone)
    {
        if (!(vector.LengthSquared() > deadZone * deadZone)) return MoveDirection.None;
        if (MathF.Abs(vector.X) > MathF.Abs(vector.Y)) return vector.X > 0 ? MoveDirection.Right : MoveDirection.Left;
        return vector.Y > 0 ? MoveDirection.Up : MoveDirection.Down;
    }
}

/// <summary>A pointer: the mouse (-1) or a finger (from 0). The same object is reused as long as the pointer exists.</summary>
public sealed class PointerEvent(EventSystem? system, int id) : InterfaceEvent(system)
{
    public int Id => id;

    /// <summary>The position in pixels of the picture, from the lower left.</summary>
    public Vector2 Position { get; set; }

    /// <summary>The movement since the last frame.</summary>
    public Vector2 Delta { get; set; }

    /// <summary>The turn of the wheel in this frame, in notches.</summary>
    public Vector2 Scroll { get; set; }

    /// <summary>The button of this event.</summary>
    public PointerButton Button { get; set; }

    /// <summary>The graphic under the pointer, if there is one.</summary>
    public Hit? Hit { get; set; }

    /// <summary>The position of the press, and the graphic under it.</summary>
    public Vector2 PressPosition { get; set; }
    public Hit? PressHit { get; set; }

    /// <summary>The object that handled the press.</summary>
    public GameObject? Pressed { get; set; }

    /// <summary>The object that is clicked if the pointer is released on it.</summary>
    public GameObject? ClickTaker { get; set; }

    /// <summary>The object that handled the last press.</summary>
    public GameObject? LastPressed { get; set; }

    /// <summary>The innermost object under the pointer.</summary>
    public GameObject? Entered { get; set; }

    /// <summary>The object that handles a drag, known from the press on.</summary>
    public GameObject? Dragged { get; set; }
    /// <summary>Whether the drag has begun.</summary>
    public bool Dragging { get; set; }

    /// <summary>Whether the pointer must move some way before a drag begins.</summary>
    public bool DragThreshold { get; set; } = true;

    /// <summary>The number of clicks shortly after one another.</summary>
    public int ClickCount { get; set; }

    /// <summary>The real time of the last press.</summary>
    public double ClickTime { get; set; }

    /// <summary>Whether a release can still be a click.</summary>
    public bool ClickPossible { get; set; }

    /// <summary>The camera through which the pressed canvas is seen; null for an overlay.</summary>
    public Camera? PressCamera => PressHit is { } hit && hit.Canvas != null ? hit.Canvas.Eye : null;
}
