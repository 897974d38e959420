using KZ.View.UI;
using Voriz;

/// <summary>An arrow at the edge of the picture that points to a bruiser outside it.</summary>
[CallOrder(UIController.AfterCamera)]
public sealed class PlayerTracker : Component
{
    /// <summary>Units beyond the edge at which the arrow begins to show, and over how many more it becomes solid.</summary>
    const float Unseen = 10, FadeIn = 100;

    /// <summary>Graphics that take the bruiser's colour.</summary>
    public Graphic[] ColorThese = [];

    /// <summary>An arrow whose right side is turned towards the bruiser.</summary>
    public Transform? spin;

    ControlGroup? group;
    Actor? player;
    Transform? track;
    RectArea? CanvasRect;
    Camera? Cam;

    RectArea thisRect => Area!;

    public void Set(Actor bpi, Canvas canvas)
    {
        player = bpi;
        track = bpi.GetTrackingTransform();
        CanvasRect = canvas.Area;
        foreach (var graphic in ColorThese) graphic.Colour = bpi.primaryColor;
    }

    protected override void OnStarted() => (group, Cam) = (Get<ControlGroup>(), Camera.Main);

    protected override void OnLateFrame()
    {
        if (player == null || track == null || CanvasRect == null || Cam == null) return;
        var place = (Cam.WorldToView(track.DrawnPosition).AsVector2() - new Vector2(0.5f)) * CanvasRect.Size;
        var reach = Vector2.Max(CanvasRect.Size - thisRect.Size, Vector2.Zero) / 2;
        var inside = Vector2.Clamp(place, -reach, reach);
        var beyond = place - inside;
        if (group != null) group.Opacity = Math.Clamp((beyond.Length() - Unseen) / FadeIn, 0, 1);
        if (spin != null) spin.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(beyond.Y, beyond.X));
        thisRect.AnchoredPosition = inside;
    }
}
