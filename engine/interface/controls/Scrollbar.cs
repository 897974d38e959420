/*
 * Turns the size and offset of a scroll view into anchors for a handle, and turns presses, drags
 * and moves into scroll positions. Input only asks the view to scroll, through Fraction; the
 * stored position and the handle change in Show. Until Show has supplied a view, setting Fraction
 * does nothing.
 */
namespace Toybox;

/// <summary>Shows which part of a scroll view is visible, and scrolls it.</summary>
public sealed class Scrollbar : Control, ITakesDragPossible, ITakesDrag
{
    ScrollView? view;
    bool vertical;
    float fraction, part = 1;

    /// <summary>The handle, which lies in the rectangle of the bar.</summary>
    public RectArea? Handle { get; set; }

    /// <summary>The position of the view, from 0 at the beginning to 1 at the end.</summary>
    public float Fraction
    {
        get => fraction;
        set
        {
            if (view != null) view.ScrollTo(Math.Clamp(value, 0, 1), vertical);
        }
    }

    public override void OnMove(MoveEvent e)
    {
        var back = vertical ? MoveDirection.Up : MoveDirection.Left;
        var on = vertical ? MoveDirection.Down : MoveDirection.Right;
        // Steps by half the visible part, at least 0.05; at either end the move goes to the base
        // class instead.
        if (e.Direction == back && fraction > 0.001f) Fraction -= Math.Max(part / 2, 0.05f);
        else if (e.Direction == on && fraction < 0.999f) Fraction += Math.Max(part / 2, 0.05f);
        else base.OnMove(e);
    }

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        Follow(e);
    }

    public void OnDragPossible(PointerEvent e) => e.DragThreshold = false;
    public void OnDrag(PointerEvent e) => Follow(e);

    internal void Show(ScrollView of, bool upright, float offset, float range, float seen)
    {
        view = of;
        vertical = upright;
        // With 200 seen and a range of 600, part is 0.25; the minimum of 1 prevents division by
        // zero.
        part = seen / Math.Max(1, seen + range);
        fraction = range > 0 ? Math.Clamp(offset / range, 0, 1) : 0;
        if (Handle == null) return;
        var start = fraction * (1 - part);
        // Upright bars begin at the top: fraction 0 with part 0.25 gives anchors 0.75 to 1.
        Handle.AnchorMin = upright ? new Vector2(0, 1 - start - part) : new Vector2(start, 0);
        Handle.AnchorMax = upright ? new Vector2(1, 1 - start) : new Vector2(start + part, 1);
    }

    void Follow(PointerEvent e)
    {
        if (e.Button != PointerButton.Left || !Area!.ScreenToLocal(e.Position, e.PressCamera, out var point)) return;
        var rect = Area.Rect;
        var at = vertical ? (rect.Max.Y - point.Y) / rect.Height : (point.X - rect.X) / rect.Width;
        // Centres the handle on the pointer; a part of 1 would divide by zero.
        if (part < 1) Fraction = (at - part / 2) / (1 - part);
    }
}
