namespace Toybox;

/// <summary>An alignment in both directions.</summary>
public enum Align
{
    TopLeft, Top, TopRight,
    Left, Centre, Right,
    BottomLeft, Bottom, BottomRight,
}

/// <summary>The room between the edges of a rectangle and its content.</summary>
public readonly record struct Padding(float Left, float Right, float Top, float Bottom)
{
    public Padding(float all) : this(all, all, all, all) { }
}

/// <summary>
/// The base of layouts that arrange the children of an object one after another: <see cref="Row"/> and <see cref="Column"/>.
/// </summary>
public abstract class LayoutLine : Component, IMeasured
{
    /// <summary>The room round all children.</summary>
    public Padding Padding { get; set => Change(ref field, value); }

    /// <summary>The room between two children.</summary>
    public float Spacing { get; set => Change(ref field, value); }

    /// <summary>The position of the children when there is more room than they take.</summary>
    public Align Align { get; set => Change(ref field, value); }

    /// <summary>Whether the layout sets the width of the children; otherwise only their position. The next one is for the height.</summary>
    public bool ControlWidth { get; set => Change(ref field, value); } = true;
    public bool ControlHeight { get; set => Change(ref field, value); } = true;

    /// <summary>Whether every child gets a share of spare room, even without asking for it.</summary>
    public bool ExpandWidth { get; set => Change(ref field, value); }
    public bool ExpandHeight { get; set => Change(ref field, value); }

    private protected abstract bool Vertical { get; }

    public Extent Measure(bool vertical)
    {
        var around = vertical ? Padding.Top + Padding.Bottom : Padding.Left + Padding.Right;
        float minimum = 0, preferred = 0, flexible = 0;
        var count = 0;
        var area = Area!;
        for (var i = 0; i < area.ChildCount; i++)
        {
            if (area.GetChild(i) is not RectArea child || !Layout.TakesPart(child)) continue;
            var own = Of(child, vertical);
            if (vertical == Vertical)
            {
                minimum += own.Minimum;
                preferred += own.Preferred;
                flexible += own.Flexible;
                count++;
            }
            else
            {
                minimum = Math.Max(minimum, own.Minimum);
                preferred = Math.Max(preferred, own.Preferred);
                flexible = Math.Max(flexible, own.Flexible);
            }
        }
        around += Spacing * Math.Max(0, count - 1);
        return new Extent(minimum + around, preferred + around, flexible);
    }

    internal void Arrange(RectArea area, bool vertical)
    {
        if (vertical == Vertical) ArrangeAlong(area, vertical);
        else ArrangeAcross(area, vertical);
    }

    protected override void OnEnabled()
    {
        if (Area is not { } area) return;
        area.Line = this;
        Layout.Mark(area);
    }

    protected override void OnDisabled()
    {
        if (Area is not { } area || !ReferenceEquals(area.Line, this)) return;
        Layout.Mark(area);
        area.Line = null;
    }

    void ArrangeAlong(RectArea area, bool vertical)
    {
        var whole = Layout.Measure(area, vertical);
        var length = vertical ? area.Size.Y : area.Size.X;
        var spare = length - whole.Preferred;
        // When there is too little room, all children shrink by the same share between preferred and least size.
        var between = whole.Preferred > whole.Minimum ? Math.Clamp((length - whole.Minimum) / (whole.Preferred - whole.Minimum), 0, 1) : 1;
        var share = spare > 0 && whole.Flexible > 0 ? spare / whole.Flexible : 0;
        var at = vertical ? Padding.Top : Padding.Left;
        if (spare > 0 && whole.Flexible == 0) at += spare * Part(vertical);

        for (var i = 0; i < area.ChildCount; i++)
        {
            if (area.GetChild(i) is not RectArea child || !Layout.TakesPart(child)) continue;
            var own = Of(child, vertical);
            var cell = own.Minimum + (own.Preferred - own.Minimum) * between + own.Flexible * share;
            var taken = Controls(vertical) ? cell : Length(child, vertical);
            child.PlaceAlong(vertical, at + (cell - taken) * Part(vertical), taken);
            at += cell + Spacing;
        }
    }

    void ArrangeAcross(RectArea area, bool vertical)
    {
        var before = vertical ? Padding.Top : Padding.Left;
        var room = (vertical ? area.Size.Y - Padding.Bottom : area.Size.X - Padding.Right) - before;
        for (var i = 0; i < area.ChildCount; i++)
        {
            if (area.GetChild(i) is not RectArea child || !Layout.TakesPart(child)) continue;
            var own = Of(child, vertical);
            var taken = !Controls(vertical) ? Length(child, vertical)
                : own.Flexible > 0 ? Math.Max(room, own.Minimum)
                : Math.Clamp(room, own.Minimum, own.Preferred);
            child.PlaceAlong(vertical, before + (room - taken) * Part(vertical), taken);
        }
    }

    Extent Of(RectArea child, bool vertical)
    {
        var own = Controls(vertical) ? Layout.Measure(child, vertical) : new Extent(Length(child, vertical), Length(child, vertical));
        return (vertical ? ExpandHeight : ExpandWidth) ? own with { Flexible = Math.Max(own.Flexible, 1) } : own;
    }

    bool Controls(bool vertical) => vertical ? ControlHeight : ControlWidth;

    float Part(bool vertical) => (vertical ? (int)Align / 3 : (int)Align % 3) / 2f;

    static float Length(RectArea area, bool vertical) => vertical ? area.Size.Y : area.Size.X;

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (GameObject is not null && Area is { } area) Layout.Mark(area);
    }
}

/// <summary>Arranges the children from left to right.</summary>
public sealed class Row : LayoutLine
{
    private protected override bool Vertical => false;
}

/// <summary>Arranges the children from top to bottom.</summary>
public sealed class Column : LayoutLine
{
    private protected override bool Vertical => true;
}
