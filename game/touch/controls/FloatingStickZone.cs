/*
 * Takes a finger that lands in the zone, moves the linked stick under it, and passes the press and
 * the drags on to the stick. TryBegin notes the stick's own position in _home, and ReleaseAll puts
 * the stick back there and forgets the finger. OnFrame lets go once the stick is no longer held,
 * tells the stick whether to hide at rest, and repaints the zone. Without a usable stick the zone
 * takes no finger.
 */
namespace KZ.MobileControls;

/// <summary>A large, mostly invisible area behind the other controls. The stick jumps to a finger that touches it.</summary>
public sealed class FloatingStickZone : FingerControl
{
    public VirtualStick? stick;
    public Colour zoneColor = new(0.35f, 0.8f, 1);
    public float fillAlpha = 0.06f, pressedFillAlpha = 0.18f, borderAlpha = 0.45f;
    public float borderWidth = 3;
    public float idleAlpha = 0.8f;
    public float sizeScale = 1;
    public Image? background, ring;
    public Label? label;

    /// <summary>Hides the zone, and the stick while it is at rest, unless the layout is being edited.</summary>
    public bool soloVisibleEnEditor;

    ControlGroup? _group;
    Vector2 _home;

    static bool Editing => MobileTouchControls.Instance.Live() is { IsEditing: true };

    public static Colour WithAlpha(Colour color, float alpha) => color.WithAlpha(alpha);

    /// <summary>
    /// Fills only the references that are still empty, so assigned ones are kept and repeated calls
    /// add nothing twice.
    /// </summary>
    public void ResolveReferences()
    {
        if (background == null) background = Get<Image>();
        if (ring == null) ring = MobileControlsSprites.EnsureChildImage(Transform, "Ring", 0);
        if (label == null) label = Transform.Find("Label")?.Get<Label>();
        if (_group == null) _group = Get<ControlGroup>() is { } own ? own : GameObject.Add<ControlGroup>();
    }

    public void ApplyStyle()
    {
        ResolveReferences();
        if (background != null)
        {
            background.Sprite = MobileControlsSprites.Rounded;
            background.Fill = ImageFill.Sliced;
            background.TakesHits = true;
        }
        ring!.Sprite = MobileControlsSprites.RoundedRing(borderWidth);
        ring.Fill = ImageFill.Sliced;
        ring.Colour = zoneColor.WithAlpha(borderAlpha);
        // The label stays at least half opaque: with the default border of 0.45 it gets 0.5.
        if (label != null) (label.Colour, label.TakesHits) = (zoneColor.WithAlpha(Math.Max(borderAlpha, 0.5f)), false);
        Transform.LocalScale = new Vector3(sizeScale, sizeScale, 1);
        RefreshVisual();
    }

    public void RefreshVisual()
    {
        if (background != null) background.Colour = zoneColor.WithAlpha(IsHeld ? pressedFillAlpha : fillAlpha);
        // Hiding comes before holding: a hidden zone has alpha 0 even under a finger.
        MobileTouchControls.FijarAlfa(_group, soloVisibleEnEditor && !Editing ? 0 : IsHeld ? 1 : idleAlpha);
    }

    protected override void OnCreated() => ApplyStyle();

    /// <summary>Moves the stick back to its own place.</summary>
    public void ReleaseAll()
    {
        // Must run before Forget, which clears IsHeld. An idle zone leaves the stick alone,
        // because _home may be out of date.
        if (IsHeld && stick != null) stick.Area!.AnchoredPosition = _home;
        Forget();
    }

    protected override bool TryBegin(PointerEvent e)
    {
        if (stick == null || stick.IsHeld || !stick.ActiveAndEnabled) return false;
        if (stick.Transform.Parent is not RectArea parent || !parent.ScreenToLocal(e.PressPosition, e.PressCamera, out var point)) return false;
        var area = stick.Area!;
        _home = area.AnchoredPosition;
        var room = parent.Rect;
        var half = area.Size * area.LocalScale.X / 2;
        // The whole stick stays inside the screen, if there is room.
        var (low, high) = (room.Min + half, Vector2.Max(room.Min + half, room.Max - half));
        // AnchoredPosition counts from the anchor, so the anchor's point is subtracted. In a room
        // from (-960, -540) to (960, 540), a stick of 440 with its anchor at zero and a finger at
        // (-900, -500) is clamped to (-740, -320), which gives (220, 220).
        area.AnchoredPosition = Vector2.Clamp(point, low, high) - (room.Min + room.Size * area.AnchorMin);
        stick.OnPointerDown(e);
        return true;
    }

    protected override void Follow(PointerEvent e)
    {
        if (stick != null) stick.OnDrag(e);
    }

    protected override void ReturnToRest()
    {
        // The input is reset first, while IsHeld still tells whether this zone was driving the
        // stick.
        if (IsHeld && stick != null) stick.ResetInput();
        ReleaseAll();
    }

    protected override void OnFrame()
    {
        // The base version is not called: the zone follows the stick's state instead of checking
        // the pointer itself.
        if (IsHeld && (stick == null || !stick.IsHeld)) ReleaseAll();
        if (stick != null) stick.ocultoEnReposo = soloVisibleEnEditor && !Editing;
        RefreshVisual();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        // No frame updates the flag while the zone is disabled, so the stick would otherwise stay
        // hidden at rest.
        if (stick != null) stick.ocultoEnReposo = false;
    }
}
