namespace Toybox;

/// <summary>Sets a number: a press jumps to a value, a drag follows the pointer, and moves along the slider's axis step it.</summary>
public class Slider : Control, ITakesDragPossible, ITakesDrag
{
    [Authored] float value;

    public float Minimum { get; set => Change(ref field, value); }
    public float Maximum { get; set => Change(ref field, value); } = 1;
    public bool WholeNumbers { get; set => Change(ref field, value); }

    /// <summary>Whether the slider runs upwards instead of to the right.</summary>
    public bool Vertical { get; set => Change(ref field, value); }

    /// <summary>The change by one move; 0 for 1 with whole numbers, else a tenth of the range.</summary>
    public float Step { get; set; }

    /// <summary>The rectangle that grows with the value.</summary>
    public RectArea? FillArea { get; set => Change(ref field, value); }

    /// <summary>The handle. It and the fill lie in rectangles that span the slider's range.</summary>
    public RectArea? Handle { get; set => Change(ref field, value); }

    /// <summary>Raised with the new value when it has changed.</summary>
    public Bindable<float> Changed { get; } = new();

    /// <summary>The value, clamped to the range.</summary>
    public float Value
    {
        get => value;
        set
        {
            if (Set(value)) Changed.Raise(this.value);
        }
    }

    /// <summary>The value as a part of the range, from 0 to 1.</summary>
    public float Fraction
    {
        get => Maximum > Minimum ? (value - Minimum) / (Maximum - Minimum) : 0;
        set => Value = Minimum + value * (Maximum - Minimum);
    }

    public override void OnMove(MoveEvent e)
    {
        var along = Vertical ? e.Direction is MoveDirection.Up or MoveDirection.Down : e.Direction is MoveDirection.Left or MoveDirection.Right;
        if (!along || !IsInteractable || Navigation is { Mode: NavigationMode.Explicit } links && links[e.Direction] != null)
        {
            base.OnMove(e);
            return;
        }
        var step = Step > 0 ? Step : WholeNumbers ? 1 : (Maximum - Minimum) / 10;
        Value += e.Direction is MoveDirection.Right or MoveDirection.Up ? step : -step;
    }

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        Follow(e);
    }

    public virtual void OnDragPossible(PointerEvent e) => e.DragThreshold = false;

    public virtual void OnDrag(PointerEvent e) => Follow(e);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Set(value);
        Place();
    }

    void Follow(PointerEvent e)
    {
        if (e.Button != PointerButton.Left || !IsInteractable) return;
        var way = Handle != null && Handle.Parent is RectArea track ? track : Area!;
        if (!way.ScreenToLocal(e.Position, e.PressCamera, out var point)) return;
        var rect = way.Rect;
        Fraction = Math.Clamp(Vertical ? (point.Y - rect.Y) / rect.Height : (point.X - rect.X) / rect.Width, 0, 1);
    }

    bool Set(float to)
    {
        if (float.IsNaN(to)) return false;
        to = Math.Clamp(to, Minimum, Math.Max(Minimum, Maximum));
        if (WholeNumbers) to = MathF.Round(to);
        if (to == value) return false;
        value = to;
        Place();
        return true;
    }

    void Place()
    {
        var at = Fraction;
        if (FillArea != null) FillArea.AnchorMax = Vertical ? FillArea.AnchorMax with { Y = at } : FillArea.AnchorMax with { X = at };
        if (Handle == null) return;
        Handle.AnchorMin = Vertical ? Handle.AnchorMin with { Y = at } : Handle.AnchorMin with { X = at };
        Handle.AnchorMax = Vertical ? Handle.AnchorMax with { Y = at } : Handle.AnchorMax with { X = at };
    }

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (GameObject is null) return;
        if (!Set(this.value)) Place();
    }
}
