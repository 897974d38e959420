using KZ.Core;
using KZ.UI;
using KZ.View.Controllers;

namespace KZ.Content.Interface;

/// <summary>A canvas of the game's own camera: fades and the loading screen cover it, and it makes way for whatever blurs the match.</summary>
public sealed class MatchCanvas : Component
{
    Canvas canvas = null!;
    bool overBlur;

    /// <param name="overBlur">It is what the match is blurred for, and stays.</param>
    public static RectArea Create(string name, Transform? parent = null, bool overBlur = false)
    {
        var area = MenuKit.Canvas(name, SortingOrders.Hud, parent);
        var canvas = area.Get<Canvas>()!;
        (canvas.Mode, canvas.OnTop) = (CanvasMode.Camera, true);
        area.GameObject.Add<MatchCanvas>(own => (own.canvas, own.overBlur) = (canvas, overBlur));
        return area;
    }

    /// <summary>A line of white with a thick dark outline, which reads on any stage and in any crew's colour.</summary>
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
        if (canvas.Camera != ViewController.Eye) canvas.Camera = ViewController.Eye;
        canvas.Enabled = overBlur || GlobalCamera.Current.Live() is not { BlurTarget: > 0 };
    }
}
