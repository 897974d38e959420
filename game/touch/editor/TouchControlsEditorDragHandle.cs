namespace KZ.MobileControls;

/// <summary>Lets a player drag a window. The centre of the window's upper edge stays on the screen.</summary>
public sealed class TouchControlsEditorDragHandle : Component, ITakesDrag
{
    public RectArea? Target;

    public void OnDrag(PointerEvent e)
    {
        if (Target == null) return;
        var scale = Target.Canvas.Live() is { } canvas ? Math.Max(canvas.Root.Scale, 0.01f) : 1;
        var position = Target.AnchoredPosition + e.Delta / scale;
        if (Target.Parent is RectArea parent) position = Vector2.Clamp(position, -parent.Size / 2, parent.Size / 2);
        Target.AnchoredPosition = position;
    }
}
