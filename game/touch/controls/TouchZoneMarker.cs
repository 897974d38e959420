/*
 * Draws a dot where a finger rests on a zone, using a child image that is found or created once
 * and then only moved, shown and hidden. Follow places it for each pointer event it receives, and
 * ReturnToRest hides it.
 */
namespace KZ.MobileControls;

/// <summary>Shows a dot under the finger on a trigger zone.</summary>
public sealed class TouchZoneMarker : FingerControl
{
    public float markerSize = 150, markerAlpha = 0.5f;
    public Image? marker;

    TouchActionButton? _button;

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

    public void Place(PointerEvent e)
    {
        if (!Area!.ScreenToLocal(e.Position, e.PressCamera, out var local)) return;
        marker!.Area!.AnchoredPosition = local - Area.Rect.Centre;
        // The marker inherits this object's scale, so its size is divided by it: at 0.92, 150
        // becomes about 163 and looks like 150 again. The lower bound avoids a division by zero.
        marker.Area.SizeDelta = new Vector2(markerSize / Math.Max(Transform.LocalScale.X, 0.01f));
        marker.Colour = (_button != null ? _button.borderColor : Colour.White).WithAlpha(markerAlpha);
        // Keeps the dot the last child, in front of its siblings.
        if (marker.Transform.Index != Transform.ChildCount - 1) marker.Transform.Index = Transform.ChildCount - 1;
        marker.GameObject.SetActive(true);
    }

    public void Hide()
    {
        Forget();
        if (marker != null) marker.GameObject.SetActive(false);
    }

    protected override void Follow(PointerEvent e) => Place(e);

    protected override void ReturnToRest() => Hide();
}
