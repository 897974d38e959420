using KZ.View;
using KZ.View.UI;

namespace KZ.Content;

/// <summary>
/// Turns a canvas into a panel in the world, for a headset. The panel stands before the viewer's anchor and fills most of the view.
/// </summary>
static class HeadsetPanel
{
    /// <summary>The size in metres of a canvas unit, for a picture 38 degrees high at a distance of one metre.</summary>
    public const float UnitAtOneMetre = 0.000638f;

    static readonly Vector2 Size = new(1920, 1080);

    /// <summary>Places a canvas as a panel at a distance before the anchor. On a flat screen nothing happens.</summary>
    public static void Place(RectArea canvas, float metres)
    {
        if (VRUtils.IsVR) Place(canvas.GameObject.Add<UIControllerFallback>(), metres);
    }

    public static void Place(UIControllerFallback panel, float metres)
    {
        (panel._vrMorphDelta, panel._vrMorphSize) = (Size, new Vector3(metres * UnitAtOneMetre));
        panel._override = new(true) { posType = UIController.PositionType.Anchor, uiForward = metres };
    }

    /// <summary>Sizes a canvas as a panel that is seen from a distance. Other code places it.</summary>
    public static void Scale(RectArea canvas, float metres)
    {
        if (!VRUtils.IsVR) return;
        canvas.Get<Canvas>()!.Mode = CanvasMode.World;
        canvas.Pin(new Vector2(0.5f), new Vector2(0.5f), Vector2.Zero, Size).LocalScale = new Vector3(metres * UnitAtOneMetre);
    }

    /// <summary>An area with the usual units on a canvas, which is one unit wide in a headset; elsewhere the canvas itself.</summary>
    public static RectArea SheetOn(RectArea canvas)
    {
        if (!VRUtils.IsVR) return canvas;
        var middle = new Vector2(0.5f);
        var sheet = RectArea.Create("Sheet", canvas).Pin(middle, middle, Vector2.Zero, Size);
        sheet.LocalScale = new Vector3(1 / Size.X);
        return sheet;
    }

    /// <summary>The part of an area that is well in view in a headset.</summary>
    public static RectArea Inside(RectArea sheet) => VRUtils.IsVR ? RectArea.Create("Inside", sheet).Stretch(170, 100, 170, 100) : sheet;

    /// <summary>The place on a panel, from its lower left corner, behind which a point of the picture is seen.</summary>
    public static Vector2 Under(RectArea panel, Camera eye, Vector2 onScreen) =>
        panel.ScreenToLocal(onScreen, eye, out var place) ? place - panel.Rect.Min : -panel.Size;
}
