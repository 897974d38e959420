using KZ.Core;
using KZ.UI;
using KZ.View.Controllers;

namespace KZ.Content.Interface;

/// <summary>
/// A canvas that the game's own camera draws. Fades and the loading screen cover it, and it is hidden while the match is blurred.
/// </summary>
public sealed class MatchCanvas : Component
{
    Canvas canvas = null!;
    bool overBlur;

    /// <param name="overBlur">Whether the canvas stays during a blur, because the match is blurred for it.</param>
    public static RectArea Create(string name, Transform? parent = null, bool overBlur = false)
    {
        var area = MenuKit.Canvas(name, SortingOrders.Hud, parent);
        var canvas = area.Get<Canvas>()!;
        canvas.Mode = CanvasMode.Camera;
        canvas.OnTop = true;
        area.GameObject.Add<MatchCanvas>(own => (own.canvas, own.overBlur) = (canvas, overBlur));
        return area;
    }

    /// <summary>A white label with a thick dark outline, which can be read on any stage and in any crew's colour.</summary>
    public static Label Outlined(Transform parent, float size)
    {
        var label = MenuKit.Label(parent, "", size, Align.Centre);
        label.Wrap = false;
        label.Outline = new GraphicOutline(HouseStyle.Well, new Vector2(size * 0.065f));
        return label;
    }

    protected override void OnCreated() => OnLateFrame();

    protected override void OnLateFrame()
    {
        if (canvas.Camera != ViewController.PlayersCamera) canvas.Camera = ViewController.PlayersCamera;
        canvas.Enabled = overBlur || GlobalCamera.Current.Live() is not { BlurTarget: > 0 };
    }
}
