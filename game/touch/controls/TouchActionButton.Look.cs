/*
 * Keeps a touch button's looks in step with its style and its press state. ApplyStyle is the full
 * pass: it finds or creates the parts, copies the style fields into them, chooses between icon and
 * letter, and ends in RefreshVisual. RefreshVisual is the small pass, which the button's frame
 * update repeats for zones and while a press is still animating; it derives opacity, fill and
 * scale from IsDown, ResaltadoExterno and _presion. A new letter or border colour therefore shows
 * only after ApplyStyle.
 */
namespace KZ.MobileControls;

// Draws a touch button.
public sealed partial class TouchActionButton
{
    const float BajadaIcono = 6, DistanciaSombra = 9;

    static Colour TonoSombra => new(0.66f, 0.6f, 0.5f);

    public string letter = "A", caption = "SALTAR";
    public Colour accentColor = new(0.13f, 0.77f, 0.37f);
    public Colour fillColor = new(1, 1, 1, 0), pressedFillColor = new(1, 1, 1, 0.15f);
    public Colour borderColor = new(1, 1, 1, 0.9f);
    public float borderWidth = 6;
    public Colour captionColor = new(1, 1, 1, 0.95f);
    public bool showRing = true;
    public float letterSize = 72, captionSize = 22;
    public float idleAlpha = 0.6f, pressedAlpha = 1;
    public float pressedScale = 0.92f, sizeScale = 1;
    public Sprite? backgroundSprite, ringSprite;
    public Image? background, ring;
    public Label? letterText, captionText;

    /// <summary>The style's icon, which replaces the letter.</summary>
    public Sprite? iconSprite;
    public Colour colorXbox = KZEstilosTactiles.ColorXbox, bordeXbox = Colour.Black;

    Image? _icon, _iconSombra;
    ControlGroup? _group;

    public void ResolveReferences()
    {
        if (background == null) background = Get<Image>();
        if (ring == null) ring = MobileControlsSprites.EnsureChildImage(Transform, "Ring", 0);
        if (letterText == null) letterText = Transform.Find("Letter")?.Get<Label>();
        if (captionText == null) captionText = Transform.Find("Caption")?.Get<Label>();
        if (_group == null) _group = Get<ControlGroup>() is { } own ? own : GameObject.Add<ControlGroup>();
    }

    public void ApplyStyle()
    {
        ResolveReferences();
        var rounded = shape == Shape.RoundedRect;
        if (background != null)
        {
            background.Sprite = backgroundSprite != null ? backgroundSprite : rounded ? MobileControlsSprites.Rounded : MobileControlsSprites.Circle;
            background.Fill = rounded ? ImageFill.Sliced : ImageFill.Simple;
            background.Colour = fillColor;
            // The background takes the fingers; ring, letter and caption refuse hits so that they
            // can't catch a touch meant for it.
            background.TakesHits = true;
        }
        // A zone shows no icon even if iconSprite is set. An icon replaces the ring and the
        // letter, but the caption stays.
        var icon = iconSprite != null && !isZone;
        AplicarIcono(icon);

        ring!.GameObject.SetActive(!icon && showRing);
        // The circular ring is requested for the current width, so ApplyStyle has to run again
        // after the button is resized.
        ring.Sprite = rounded ? MobileControlsSprites.RoundedRing(borderWidth)
            : ringSprite != null ? ringSprite : MobileControlsSprites.CircleRing(borderWidth, Area!.Size.X);
        ring.Fill = rounded ? ImageFill.Sliced : ImageFill.Simple;
        ring.Colour = borderColor;
        ring.TakesHits = false;

        if (letterText != null)
        {
            letterText.Text = letter;
            letterText.Colour = accentColor;
            letterText.Size = letterSize;
            letterText.TakesHits = false;
            letterText.Enabled = !icon;
        }
        if (captionText != null)
        {
            captionText.Text = caption;
            captionText.Colour = captionColor;
            captionText.Size = captionSize;
            captionText.TakesHits = false;
            captionText.GameObject.SetActive(caption != "");
        }
        RefreshVisual();
    }

    /// <summary>Shows the icon with its shadow, or hides both.</summary>
    public void AplicarIcono(bool visible)
    {
        if (_icon == null)
        {
            // A button without an icon gets no icon children until it needs them. An existing
            // child is still picked up, so that it can be hidden.
            if (Transform.Find("Icon") is null && !visible) return;
            // The ring must be resolved by now. With the ring at index 0, the shadow gets 1 and
            // the icon 2, which keeps the shadow behind the icon.
            var behind = ring!.Transform.Index + 1;
            _iconSombra = MobileControlsSprites.EnsureChildImage(Transform, "IconShadow", behind);
            _icon = MobileControlsSprites.EnsureChildImage(Transform, "Icon", behind + 1);
            _iconSombra.KeepAspect = _icon.KeepAspect = true;
        }
        if (_iconSombra == null)
        {
            _iconSombra = MobileControlsSprites.EnsureChildImage(Transform, "IconShadow", _icon.Transform.Index);
            _iconSombra.KeepAspect = true;
        }
        _icon.Sprite = _iconSombra.Sprite = iconSprite;
        _icon.Material = visible ? KZEstilosTactiles.Tinte(colorXbox) : null;
        _icon.Enabled = _iconSombra.Enabled = visible;
    }

    public void RefreshVisual()
    {
        // The group exists only once ResolveReferences has run.
        if (_group == null) return;
        var feedback = isZone ? MobileTouchControls.CurrentZoneFeedback : MobileTouchControls.ZoneFeedback.Always;
        // With None, a held zone keeps its idle fill and opacity. With OnlyWhenPressed, it has
        // opacity 0 until it is pressed.
        var pressed = (IsDown || ResaltadoExterno) && feedback != MobileTouchControls.ZoneFeedback.None;
        MobileTouchControls.FijarAlfa(_group, pressed ? pressedAlpha : feedback == MobileTouchControls.ZoneFeedback.OnlyWhenPressed ? 0 : idleAlpha);
        if (background != null && background.Colour != (pressed ? pressedFillColor : fillColor))
            background.Colour = pressed ? pressedFillColor : fillColor;
        AnimarIcono();

        // A zone jumps between its two sizes, while other buttons follow _presion, which OnFrame
        // moves gradually. With the default scales, a depth of 0.5 gives 1 + (0.92 - 1) * 0.5 =
        // 0.96.
        var depth = isZone ? pressed ? 1 : 0 : _presion;
        var scale = sizeScale * (1 + (pressedScale - 1) * depth);
        if (!MobileTouchControls.AlmostEqual(scale, Transform.LocalScale.X)) Transform.LocalScale = new Vector3(scale);
    }

    /// <summary>Moves a pressed icon towards its shadow.</summary>
    public void AnimarIcono()
    {
        if (_icon == null || !_icon.Enabled) return;
        // Eases the linear _presion at both ends: 0.25 becomes 0.0625 * 2.5 = 0.156, 0.5 stays
        // 0.5, and 0 and 1 are unchanged.
        var depth = _presion * _presion * (3 - 2 * _presion);
        _icon.Colour = Colour.Lerp(Colour.White, TonoSombra, depth);
        _iconSombra!.Colour = new Colour(0, 0, 0, 0.45f - 0.2f * depth);
        Place(_icon, -BajadaIcono * depth);
        // The icon sinks from 0 to -6 while the shadow rises from -9 to -7.5, so the gap between
        // them shrinks from 9 to 1.5.
        Place(_iconSombra, -(DistanciaSombra - 1.5f * depth));

        static void Place(Image image, float y)
        {
            if (MathF.Abs(image.Area!.AnchoredPosition.Y - y) > 0.001f) image.Area.AnchoredPosition = new Vector2(0, y);
        }
    }
}
