namespace KZ.View.UI;

/// <summary>Turns the canvas on the same object into a small panel in the world when a headset is used.</summary>
public sealed class UIControllerFallback : UIController
{
    public Vector3 _vrMorphSize = new(0.0005f);
    public Vector2 _vrMorphDelta = Vector2.One;

    protected override void OnCreated()
    {
        if (VRUtils.IsVR && Get<Canvas>() is { } canvas && Area.Live() is { } area)
        {
            canvas.Mode = CanvasMode.World;
            area.SizeDelta = _vrMorphDelta;
            area.LocalScale = _vrMorphSize;
            area.LocalPosition = Vector3.Zero;
        }
        base.OnCreated();
    }
}
