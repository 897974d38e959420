namespace Toybox;

/// <summary>What handlers get. A handler that has done something with the event marks it as used.</summary>
public class InterfaceEvent(EventSystem? system)
{
    public EventSystem? System => system;

    /// <summary>Nobody else need act on the event.</summary>
    public bool Used { get; set; }

    /// <summary>What is selected at the moment.</summary>
    public GameObject? Selected => system != null ? system.Selected : null;

    /// <summary>Marks the event as used.</summary>
    public void Use() => Used = true;
}

/// <summary>A push in a direction.</summary>
public sealed class MoveEvent(EventSystem? system, MoveDirection direction, Vector2 vector = default) : InterfaceEvent(system)
{
    public MoveDirection Direction => direction;
    public Vector2 Vector => vector;

    /// <summary>The direction in which a vector is the longest; <c>None</c> within the dead zone.</summary>
    public static MoveDirection DirectionOf(Vector2 vector, float deadZone)
    {
        if (!(vector.LengthSquared() > deadZone * deadZone)) return MoveDirection.None;
        if (MathF.Abs(vector.X) > MathF.Abs(vector.Y)) return vector.X > 0 ? MoveDirection.Right : MoveDirection.Left;
        return vector.Y > 0 ? MoveDirection.Up : MoveDirection.Down;
    }
}

/// <summary>One pointer: the mouse (-1) or a finger (from 0). The same record lives as long as the pointer does.</summary>
public sealed class PointerEvent(EventSystem? system, int id) : InterfaceEvent(system)
{
    public int Id => id;

    /// <summary>Pixels of the picture from the lower left.</summary>
    public Vector2 Position { get; set; }

    /// <summary>The way since the last frame.</summary>
    public Vector2 Delta { get; set; }

    /// <summary>Notches of the wheel in this frame.</summary>
    public Vector2 Scroll { get; set; }

    /// <summary>The button that this event is about.</summary>
    public PointerButton Button { get; set; }

    /// <summary>What lies under the pointer now, if anything.</summary>
    public Hit? Hit { get; set; }

    /// <summary>Where the button went down, and what lay there.</summary>
    public Vector2 PressPosition { get; set; }
    public Hit? PressHit { get; set; }

    /// <summary>The object that took the press.</summary>
    public GameObject? Pressed { get; set; }

    /// <summary>The object that lay under the press, whether it took it or not.</summary>
    public GameObject? RawPressed { get; set; }

    /// <summary>The object that gets the click when the pointer is released on it.</summary>
    public GameObject? ClickTaker { get; set; }

    /// <summary>The object that took the last press.</summary>
    public GameObject? LastPressed { get; set; }

    /// <summary>The innermost object that the pointer is on.</summary>
    public GameObject? Entered { get; set; }

    /// <summary>The object that takes a drag, from the press on.</summary>
    public GameObject? Dragged { get; set; }
    /// <summary>The drag has begun.</summary>
    public bool Dragging { get; set; }

    /// <summary>Whether a drag waits for some way first.</summary>
    public bool DragThreshold { get; set; } = true;

    /// <summary>How many clicks came shortly after one another.</summary>
    public int ClickCount { get; set; }

    /// <summary>The real time of the last press.</summary>
    public double ClickTime { get; set; }

    /// <summary>Letting go may still be a click.</summary>
    public bool ClickPossible { get; set; }

    /// <summary>The camera through which the press was seen; null on an overlay.</summary>
    public Camera? PressCamera => PressHit is { } hit && hit.Canvas != null ? hit.Canvas.Eye : null;
}
