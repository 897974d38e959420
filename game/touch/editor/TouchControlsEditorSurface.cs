namespace KZ.MobileControls;

/// <summary>An invisible layer over the whole screen that passes touches on to the layout editor.</summary>
public sealed class TouchControlsEditorSurface : Component, ITakesPointerDown, ITakesDrag, ITakesPointerUp
{
    public TouchControlsLayoutEditor? Editor;

    public void OnPointerDown(PointerEvent e) => Editor.Live()?.OnSurfaceDown(e);
    public void OnDrag(PointerEvent e) => Editor.Live()?.OnSurfaceDrag(e);
    public void OnPointerUp(PointerEvent e) => Editor.Live()?.OnSurfaceUp(e);
}
