/*
 * Turns the position of one finger into presses of the buttons around a pad. Follow brightens the
 * pad and passes the pointer to UpdateFromPointer, which ranks the targets by their angle to the
 * finger and gives the chosen ones to SetPressed. The pad sends nothing to the gamepad itself: it
 * only sets PadPressed on the buttons, whose IsDown then reports the press. ReturnToRest leads to
 * ReleaseAll, which clears those presses and hides the indicator.
 */
namespace KZ.MobileControls;

/// <summary>A button that an action pad presses, and its direction: 0 is right, 90 is up.</summary>
public struct PadTarget
{
    public TouchActionButton? button;
    public float angleDegrees;
}

/// <summary>A round area between buttons. A finger on it presses the one or two buttons in its direction.</summary>
public sealed class TouchActionPad : FingerControl
{
    public List<PadTarget> targets = [];

    /// <summary>The largest angle between the finger's direction and a second button that is pressed too.</summary>
    public float sectorHalfWidthDegrees = 55;
    public int maxSimultaneous = 2;

    /// <summary>The share of the radius in which nothing is pressed.</summary>
    public float deadZone = 0.15f;

    public Colour fillColor = new(1, 1, 1, 0), borderColor = new(1, 1, 1, 0.35f), indicatorColor = new(1, 1, 1, 0.55f);
    public float borderWidth = 5;
    public float idleAlpha = 0.7f, pressedAlpha = 1;
    public bool showTouchIndicator = true;
    public float sizeScale = 1;
    public Sprite? backgroundSprite, ringSprite, indicatorSprite;
    public Image? background, ring, indicator;
    public int estilo;
    public Colour colorXbox = KZEstilosTactiles.ColorXbox;

    /// <summary>
    /// Both collections are refilled by UpdateFromPointer to spare allocations. _pressed keeps its
    /// old content after a release, so it doesn't tell which buttons are down now; ask their
    /// PadPressed.
    /// </summary>
    readonly List<(float Away, TouchActionButton Button)> _candidates = [];
    readonly HashSet<TouchActionButton> _pressed = [];
    ControlGroup? _group;

    public void ResolveReferences()
    {
        if (background == null) background = Get<Image>();
        if (ring == null) ring = MobileControlsSprites.EnsureChildImage(Transform, "Ring", 0);
        if (indicator == null) indicator = Transform.Find("Indicator")?.Get<Image>();
        if (_group == null) _group = Get<ControlGroup>() is { } own ? own : GameObject.Add<ControlGroup>();
    }

    public void ApplyStyle()
    {
        ResolveReferences();
        // If the style has a piece for the panel, it overrides the background sprite and fill, and
        // the ring is switched off. Otherwise the pad's own sprites and colours apply.
        var piece = KZEstilosTactiles.Pieza(estilo, KZEstilosTactiles.PanelAcciones);
        var tint = piece != null ? KZEstilosTactiles.Tinte(colorXbox) : null;
        if (background != null)
        {
            background.Sprite = piece != null ? piece : backgroundSprite != null ? backgroundSprite : MobileControlsSprites.Circle;
            background.Colour = piece != null ? Colour.White : fillColor;
            background.Material = tint;
            background.TakesHits = true;
        }
        ring!.Sprite = ringSprite != null ? ringSprite : MobileControlsSprites.CircleRing(borderWidth, Area!.Size.X);
        ring.Colour = borderColor;
        ring.TakesHits = false;
        ring.Enabled = piece == null;
        if (indicator != null)
        {
            indicator.Sprite = piece != null ? KZEstilosTactiles.Pieza(estilo, KZEstilosTactiles.BolaJoystick)
                : indicatorSprite != null ? indicatorSprite : MobileControlsSprites.Circle;
            indicator.Colour = piece != null ? new Colour(0.9f, 0.84f, 0.74f) : indicatorColor;
            indicator.Material = tint;
            indicator.TakesHits = false;
            // A pad can be restyled under a finger, so the indicator is hidden only if the pad
            // isn't held.
            if (!IsHeld) indicator.GameObject.SetActive(false);
        }
        _group!.Opacity = IsHeld ? pressedAlpha : idleAlpha;
        Transform.LocalScale = new Vector3(sizeScale, sizeScale, 1);
    }

    protected override void OnCreated() => ApplyStyle();

    public void UpdateFromPointer(PointerEvent e)
    {
        var area = background != null ? background.Area! : Area!;
        // If the position can't be converted, the buttons keep the state of the last event.
        if (!area.ScreenToLocal(e.Position, e.PressCamera, out var local)) return;
        // Half the width counts as the radius, and at least 1 to avoid a division by zero. The
        // local origin is taken as the centre, so the area needs a centred pivot.
        var radius = Math.Max(area.Size.X / 2, 1);
        var way = local / radius;
        var length = way.Length();
        if (indicator != null)
        {
            indicator.GameObject.SetActive(showTouchIndicator);
            // The indicator stops at the rim: at a length of 1.5 it is drawn at 1. The presses
            // have no such limit, so a finger beyond the rim still selects by direction.
            indicator.Area!.AnchoredPosition = (length > 1 ? way / length : way) * radius;
        }
        // With the default dead zone and a radius of 100, a finger less than 15 from the centre
        // releases the buttons.
        if (length < deadZone || targets.Count == 0)
        {
            SetPressed(null);
            return;
        }
        var direction = MathF.Atan2(local.Y, local.X) * Maths.ToDegrees;
        _candidates.Clear();
        foreach (var target in targets)
            if (target.button != null) _candidates.Add((MathF.Abs(Maths.AngleBetween(target.angleDegrees, direction)), target.button));
        // The nearest target must come first, because the loop below stops at the first one that
        // doesn't qualify.
        _candidates.Sort(static (a, b) => a.Away.CompareTo(b.Away));
        _pressed.Clear();
        foreach (var (away, button) in _candidates)
        {
            // The nearest button is pressed however far its angle is. With targets at 0 and 90 and
            // the default limits, a finger at 40 degrees is 40 and 50 away and presses both; at 30
            // degrees it is 30 and 60 away and presses only the first.
            if (_pressed.Count > 0 && (away > sectorHalfWidthDegrees || _pressed.Count >= maxSimultaneous)) break;
            _pressed.Add(button);
        }
        SetPressed(_pressed);
    }

    /// <summary>Presses some of the pad's buttons and releases the others.</summary>
    public void SetPressed(HashSet<TouchActionButton>? pressed)
    {
        // Goes through the targets rather than the set, so that buttons the finger has left are
        // released; null releases them all. Setting true again on a pressed button doesn't renew
        // its latch.
        foreach (var target in targets)
            if (target.button != null) target.button.PadPressed = pressed is not null && pressed.Contains(target.button);
    }

    public void ReleaseAll()
    {
        Forget();
        foreach (var target in targets)
            if (target.button != null) target.button.ClearPadPress();
        if (indicator != null) indicator.GameObject.SetActive(false);
        MobileTouchControls.FijarAlfa(_group, idleAlpha);
    }

    protected override void Follow(PointerEvent e)
    {
        MobileTouchControls.FijarAlfa(_group, pressedAlpha);
        UpdateFromPointer(e);
    }

    protected override void ReturnToRest() => ReleaseAll();
}
