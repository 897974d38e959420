namespace KZ.MobileControls;

/// <summary>Marks the finger on a trigger zone with a dot.</summary>
public sealed class TouchZoneMarker : Component, ITakesPointerDown, ITakesDrag, ITakesPointerUp, ITakesDragPossible
{
    public float markerSize = 150, markerAlpha = 0.5f;
    public Image? marker;

    TouchActionButton? _button;
    int _pointerId = TouchPointerUtility.None;

    public void EnsureMarker()
    {
        if (marker == null) marker = Transform.Find("Marker")?.Get<Image>();
        if (marker == null)
        {
            marker = RectArea.Create("Marker", Transform).GameObject.Add<Image>();
            marker.GameObject.Layer = GameObject.Layer;
        }
        marker.Sprite = MobileControlsSprites.Circle;
        marker.TakesHits = false;
        marker.GameObject.SetActive(false);
    }

    protected override void OnCreated()
    {
        _button = Get<TouchActionButton>();
        EnsureMarker();
    }

    public void OnDragPossible(PointerEvent e) => e.DragThreshold = false;

    public void OnPointerDown(PointerEvent e)
    {
        if (_pointerId != TouchPointerUtility.None) return;
        _pointerId = e.Id;
        Place(e);
    }

    public void OnDrag(PointerEvent e)
    {
        if (e.Id == _pointerId) Place(e);
    }

    public void OnPointerUp(PointerEvent e)
    {
        if (e.Id == _pointerId) Hide();
    }

    public void Place(PointerEvent e)
    {
        if (!Area!.ScreenToLocal(e.Position, e.PressCamera, out var local)) return;
        marker!.Area!.AnchoredPosition = local - Area.Rect.Centre;
        marker.Area.SizeDelta = new Vector2(markerSize / Math.Max(Transform.LocalScale.X, 0.01f));
        marker.Colour = (_button != null ? _button.borderColor : Colour.White).WithAlpha(markerAlpha);
        if (marker.Transform.Index != Transform.ChildCount - 1) marker.Transform.Index = Transform.ChildCount - 1;
        marker.GameObject.SetActive(true);
    }

    public void Hide()
    {
        _pointerId = TouchPointerUtility.None;
        if (marker != null) marker.GameObject.SetActive(false);
    }

    protected override void OnFrame()
    {
        if (_pointerId != TouchPointerUtility.None && !TouchPointerUtility.IsPointerActive(_pointerId)) Hide();
    }

    protected override void OnDisabled() => Hide();
}
