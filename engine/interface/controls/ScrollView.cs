namespace Toybox;

/// <summary>Scrolls a content that is larger than its viewport: by drag, wheel and scrollbar, or to bring something into view.</summary>
/// <remarks>Only scrolling moves the content; a position that code sets stays.</remarks>
public class ScrollView : Component, ITakesDragPossible, ITakesDrag, ITakesScroll
{
    const float UnitsPerNotch = 110;
    const float GlideTime = 0.08f;

    Vector2 goal, placed, speed;
    bool gliding;
    GameObject? followed;

    /// <summary>The content that moves. It lies in the viewport, which clips it.</summary>
    public RectArea? Content { get; set; }

    /// <summary>The viewport; the object's own rectangle unless set.</summary>
    public RectArea? Box { get; set; }

    /// <summary>The directions in which the content can move.</summary>
    public bool Horizontal { get; set; }
    public bool Vertical { get; set; } = true;

    public Scrollbar? HorizontalBar { get; set; }
    public Scrollbar? VerticalBar { get; set; }

    /// <summary>Whether the selected control is kept in view.</summary>
    public bool FollowsSelection { get; set; }

    /// <summary>The room around whatever is brought into view.</summary>
    public float Margin { get; set; } = 12;

    /// <summary>Raised when the view has scrolled.</summary>
    public Bindable Scrolled { get; } = new();

    RectArea View => Box != null ? Box : Area!;

    /// <summary>How far the content can move, in units.</summary>
    public Vector2 Range
    {
        get
        {
            if (Content == null) return Vector2.Zero;
            var more = Extent(Content).Size - View.Size;
            return new Vector2(Horizontal ? Math.Max(0, more.X) : 0, Vertical ? Math.Max(0, more.Y) : 0);
        }
    }

    /// <summary>How far the view is from the upper left corner of the content, in units.</summary>
    public Vector2 Offset
    {
        get
        {
            if (Content == null) return Vector2.Zero;
            Rect content = Extent(Content), view = View.Rect;
            return new Vector2(view.X - content.X, content.Max.Y - view.Max.Y);
        }
        set
        {
            gliding = false;
            Place(value);
        }
    }

    /// <summary>Scrolls just far enough to show a whole rectangle.</summary>
    public void BringIntoView(RectArea area, bool atOnce = false)
    {
        if (Content == null || area == null || !area.IsBelow(Content)) return;
        Layout.Settle();
        Rect item = Extent(area), view = View.Rect;
        var from = gliding ? goal : Offset;
        // The position that the item will have at the end of the present glide.
        var shift = from - Offset;
        item = new Rect(item.X - shift.X, item.Y + shift.Y, item.Width, item.Height);
        var to = from;
        if (item.Max.X + Margin > view.Max.X) to.X += item.Max.X + Margin - view.Max.X;
        if (item.X - Margin < view.X) to.X -= view.X - item.X + Margin;
        if (item.Y - Margin < view.Y) to.Y += view.Y - item.Y + Margin;
        if (item.Max.Y + Margin > view.Max.Y) to.Y -= item.Max.Y + Margin - view.Max.Y;
        if (atOnce) Offset = Clamped(to);
        else GlideTo(to);
    }

    // Taking the drag here keeps it from the buttons in the list.
    public void OnDragPossible(PointerEvent e) => gliding = false;

    public void OnDrag(PointerEvent e)
    {
        if (e.Button != PointerButton.Left) return;
        if (!View.ScreenToLocal(e.Position, e.PressCamera, out var now) || !View.ScreenToLocal(e.Position - e.Delta, e.PressCamera, out var before)) return;
        Offset = Clamped(Offset + (now - before) * new Vector2(-1, 1));
    }

    public void OnScroll(PointerEvent e)
    {
        var turned = Vertical ? new Vector2(e.Scroll.X, -e.Scroll.Y) : new Vector2(-e.Scroll.Y - e.Scroll.X, 0);
        GlideTo((gliding ? goal : Offset) + turned * UnitsPerNotch);
        e.Use();
    }

    protected override void OnLateFrame()
    {
        if (Content == null) return;
        if (FollowsSelection) Follow();
        if (gliding)
        {
            // Other code has moved the content: then it stays there.
            if (Vector2.DistanceSquared(placed, Offset) > 0.01f) gliding = false;
            else
            {
                var to = new Vector2(
                    Maths.SmoothDamp(placed.X, goal.X, ref speed.X, GlideTime, Clock.RealDelta),
                    Maths.SmoothDamp(placed.Y, goal.Y, ref speed.Y, GlideTime, Clock.RealDelta));
                if (Vector2.DistanceSquared(to, goal) < 0.25f)
                {
                    to = goal;
                    gliding = false;
                }
                Place(to);
            }
        }
        ShowBars();
    }

    internal void ScrollTo(float fraction, bool vertical)
    {
        var to = Offset;
        if (vertical) to.Y = Range.Y * fraction;
        else to.X = Range.X * fraction;
        Offset = to;
    }

    void Follow()
    {
        var selected = EventSystem.Current is { } system ? system.Selected : null;
        if (ReferenceEquals(selected, followed)) return;
        followed = selected;
        if (selected?.Transform is RectArea area) BringIntoView(area);
    }

    void GlideTo(Vector2 to)
    {
        to = Clamped(to);
        if (!gliding) speed = Vector2.Zero;
        goal = to;
        placed = Offset;
        gliding = placed != goal;
    }

    Vector2 Clamped(Vector2 offset) => Vector2.Clamp(offset, Vector2.Zero, Range);

    void Place(Vector2 offset)
    {
        if (Content == null) return;
        var change = (offset - Offset) * new Vector2(-1, 1);
        if (change == Vector2.Zero) return;
        Content.AnchoredPosition += change;
        placed = Offset;
        Scrolled.Raise();
    }

    void ShowBars()
    {
        if (VerticalBar != null) VerticalBar.Show(this, upright: true, Offset.Y, Range.Y, View.Size.Y);
        if (HorizontalBar != null) HorizontalBar.Show(this, upright: false, Offset.X, Range.X, View.Size.X);
    }

    /// <summary>A rectangle in the space of the viewport.</summary>
    Rect Extent(RectArea area)
    {
        var matrix = Matrix4x4.Identity;
        for (Transform? at = area; at is not null && !ReferenceEquals(at, View); at = at.Parent) matrix *= at.LocalMatrix;
        var rect = area.Rect;
        var a = Vector3.Transform(new Vector3(rect.Min, 0), matrix);
        var b = Vector3.Transform(new Vector3(rect.Max, 0), matrix);
        var least = Vector3.Min(a, b);
        var size = Vector3.Abs(b - a);
        return new Rect(least.X, least.Y, size.X, size.Y);
    }
}
