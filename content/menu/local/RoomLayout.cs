using KZ.Online;
using KZ.UI;

namespace KZ.Content;

/// <summary>
/// Adapts the page to a room: the grandstand goes between the two panels, and a guest only watches what the host chooses.
/// </summary>
sealed class RoomLayout : Component
{
    /// <summary>
    /// The metres that must be in view: the width of the bruisers with their tags, and the height from the grandstand's middle to the
    /// picture's.
    /// </summary>
    const float StandWidth = 6.85f, StandHeight = 2.7f;

    /// <summary>
    /// The greatest share of the picture's height that this height may have. In a wide window the tags would hang into the prompts.
    /// </summary>
    const float MostStandHeight = 0.34f;

    /// <summary>The seconds in which the panels and tags move to their places.</summary>
    const float Ease = 0.3f;

    public LocalScreen Page = null!;

    /// <summary>The areas that lie over the grandstand, such as the countdown's digits.</summary>
    public RectArea[] Over = [];

    Control cups = null!;
    Control[] rows = [];
    bool joiner;
    float speed;

    /// <summary>The progress of the change to the room's layout, from 0 to 1.</summary>
    public float Share { get; private set; }

    protected override void OnCreated()
    {
        rows = [.. Page.Setup.GetAllInChildren<MenuSelector>(inactive: true)];
        cups = Page.Setup.First.Transform.Parent!.Find("Cups")!.Get<Control>()!;
    }

    protected override void OnFrame()
    {
        // A guest has left the room by the time that its picture fades, so the running match counts too.
        Follow(KZSalaRed.EsCliente || KZConexionDirecta.ClienteEnRed);
        var crowded = KZMenuRed.PanelShown || KZSalaRed.Activa || joiner;
        if (!crowded && Share == 0) return;

        var canvas = Area!.Canvas!.Root.Area!.Size;
        Share = Maths.SmoothDamp(Share, crowded ? 1 : 0, ref speed, Ease, Clock.RealDelta);
        if (!crowded && Share < 0.001f) Share = 0;
        var panels = KZMenuRed.PanelScale(canvas.X);
        var scale = float.Lerp(1, panels, Share);
        foreach (var area in Over)
            area.OffsetMax = area.OffsetMax with { X = -float.Lerp(LocalPage.Edge, KZMenuRed.PanelMargin + KZMenuRed.PanelWidth * panels, Share) };
        Page.Setup.Transform.LocalScale = Page.Cups.Transform.LocalScale = new Vector3(scale, scale, 1);

        var view = crowded ? Between(canvas, canvas.X - 2 * (KZMenuRed.PanelMargin + KZMenuRed.PanelWidth * panels)) : MenuViews.Grandstand;
        Page.cameraTarget!.Transform.Position = view.At;
        Page.cameraOffset = view.Offset;
    }

    /// <summary>The view, in the usual direction, in which the grandstand fills a number of units in the middle of the canvas.</summary>
    static MenuView Between(Vector2 canvas, float free)
    {
        var usual = MenuViews.Grandstand.Offset;
        var seen = 2 * MathF.Tan(float.DegreesToRadians(MenuCamera.Angle / 2)) * usual.Length() * MenuCamera.StepBack(canvas.X / canvas.Y);
        var further = Math.Max(StandWidth / free * canvas.Y / seen, 1);
        var height = Math.Min(StandHeight, MostStandHeight * seen * further);
        return new MenuView(Grandstand.Centre + new Vector3(0, height, 0), usual * further);
    }

    void Follow(bool isJoiner)
    {
        if (joiner == isJoiner) return;
        joiner = isJoiner;
        if (joiner && Page.Cups.GameObject.ActiveSelf) Page.Show(Page.Setup);
        if (joiner && (cups.IsSelected || Array.Exists(rows, static row => row.IsSelected))) Page.Setup.First.Select();
        cups.GameObject.SetActive(!joiner);
        Page.Setup.First.Get<LayoutSize>()!.FlexibleWidth = joiner ? 1 : 0;
        foreach (var row in rows) row.Interactable = !joiner;
    }
}
