using KZ.View;
using KZ.View.UI;

namespace KZ.Content;

/// <summary>In a headset a canvas is a panel in the world: it stands before the viewer's anchor and fills most of the view.</summary>
static class HeadsetPanel
{
    /// <summary>The metres of a unit, for a picture 38 degrees high that stands a metre away.</summary>
    public const float UnitAtOneMetre = 0.000638f;

    static readonly Vector2 Size = new(1920, 1080);

    /// <summary>Makes a canvas a panel so many metres before the anchor. On a flat screen nothing happens.</summary>
    public static void Stand(RectArea canvas, float metres)
    {
        if (VRUtils.IsVR) Stand(canvas.GameObject.Add<UIControllerFallback>(), metres);
    }

    public static void Stand(UIControllerFallback panel, float metres)
    {
        (panel._vrMorphDelta, panel._vrMorphSize) = (Size, new Vector3(metres * UnitAtOneMetre));
        panel._override = new(true) { posType = UIController.PositionType.Anchor, uiForward = metres };
    }

    /// <summary>The same for a canvas that somebody else places, so many metres before the anchor.</summary>
    public static void Hang(RectArea canvas, float metres)
    {
        if (!VRUtils.IsVR) return;
        canvas.Get<Canvas>()!.Mode = CanvasMode.World;
        canvas.Pin(new Vector2(0.5f), new Vector2(0.5f), Vector2.Zero, Size).LocalScale = new Vector3(metres * UnitAtOneMetre);
    }

    /// <summary>The usual units on a canvas that is one unit wide in a headset; elsewhere the canvas itself.</summary>
    public static RectArea SheetOn(RectArea canvas)
    {
        if (!VRUtils.IsVR) return canvas;
        var middle = new Vector2(0.5f);
        var sheet = RectArea.Create("Sheet", canvas).Pin(middle, middle, Vector2.Zero, Size);
        sheet.LocalScale = new Vector3(1 / Size.X);
        return sheet;
    }

    /// <summary>The part of a sheet that is well in view.</summary>
    public static RectArea Inside(RectArea sheet) => VRUtils.IsVR ? RectArea.Create("Inside", sheet).Stretch(170, 100, 170, 100) : sheet;

    /// <summary>The place on a panel, from its lower left, behind which a point of the picture is seen.</summary>
    public static Vector2 Under(RectArea panel, Camera eye, Vector2 onScreen) =>
        panel.ScreenToLocal(onScreen, eye, out var place) ? place - panel.Rect.Min : -panel.Size;
}
