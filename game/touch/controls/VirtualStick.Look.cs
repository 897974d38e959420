/*
 * Builds the stick's images and keeps their colours, opacity and run indicator in step with the
 * input. ApplyStyle, which OnCreated calls, finds or creates the images, picks their sprites and
 * sets up the indicator. From then on OnFrame calls UpdateLook, after UpdateRunning has settled
 * IsRunning, to fade colours and show progress. Sprites and sizes are not refreshed there, so
 * ApplyStyle must run again after a change of size, style or run settings.
 */
namespace KZ.MobileControls;

// Draws the stick, with rings that show how close it is to running.
public sealed partial class VirtualStick
{
    const float ThresholdWidth = 4, AreaWidth = 7, ProgressWidth = 9, ProgressMargin = 16;

    static Colour TonoSujeto => new(0.8f, 0.74f, 0.64f);
    static Colour TonoCorrer => new(1, 0.62f, 0.32f);

    public Image? background, knob, ring, knobRing;
    public Sprite? backgroundSprite, knobSprite;
    public Colour fillColor = new(1, 1, 1, 0), borderColor = new(1, 1, 1, 0.8f);
    public float borderWidth = 6;
    public Colour knobFillColor = new(1, 1, 1, 0), knobBorderColor = new(1, 1, 1, 0.95f);
    public float knobBorderWidth = 6;
    public float idleAlpha = 0.7f, pressedAlpha = 1;
    public float sizeScale = 1;
    public Colour runBorderColor = new(1, 0.55f, 0.1f), runKnobBorderColor = new(1, 0.55f, 0.1f), runKnobFillColor = new(1, 0.55f, 0.1f, 0.3f);
    public bool showRunIndicator = true;

    /// <summary>Hides the stick while it is at rest.</summary>
    public bool ocultoEnReposo;
    public int estilo;
    public Colour colorXbox = KZEstilosTactiles.ColorXbox;

    Image? _runUmbral, _runProgreso, _runIcono;
    /// <summary>
    /// No real diameter or progress is -1, so the first comparison with these fields counts as a
    /// change.
    /// </summary>
    float _diametroUmbral = -1, _diametroProgreso = -1, _ultimoProgreso = -1;
    float _runBlend, _sujeto;
    bool _conPiezas;
    ControlGroup? _group;

    public float AlfaReposo => ocultoEnReposo ? 0 : idleAlpha;

    /// <summary>
    /// Fills only references that are still null, so images assigned beforehand are kept. Without a
    /// child named Knob, knob and knobRing stay null.
    /// </summary>
    public void ResolveReferences()
    {
        if (background == null) background = Get<Image>();
        if (knob == null) knob = Transform.Find("Knob")?.Get<Image>();
        if (ring == null) ring = MobileControlsSprites.EnsureChildImage(Transform, "Ring", 0);
        if (knobRing == null && knob != null) knobRing = MobileControlsSprites.EnsureChildImage(knob.Transform, "Ring", 0);
        if (_group == null) _group = Get<ControlGroup>() is { } own ? own : GameObject.Add<ControlGroup>();
        _group.TakesHits = _group.Interactive = true;
    }

    public void ApplyStyle()
    {
        ResolveReferences();
        var (basePiece, knobPiece) =
            (KZEstilosTactiles.Pieza(estilo, KZEstilosTactiles.BaseJoystick), KZEstilosTactiles.Pieza(estilo, KZEstilosTactiles.BolaJoystick));
        // One piece alone is not used: base and knob then both fall back to their assigned sprite
        // or a plain circle.
        _conPiezas = basePiece != null && knobPiece != null;
        var tint = _conPiezas ? KZEstilosTactiles.Tinte(colorXbox) : null;
        if (background != null)
        {
            background.Sprite = _conPiezas ? basePiece : backgroundSprite != null ? backgroundSprite : MobileControlsSprites.Circle;
            // With pieces, ApplyColours replaces this by white further down; fillColor is
            // transparent by default and would hide the piece.
            background.Colour = fillColor;
            background.Material = tint;
            background.TakesHits = true;
        }
        if (knob != null)
        {
            knob.Sprite = _conPiezas ? knobPiece : knobSprite != null ? knobSprite : MobileControlsSprites.Circle;
            knob.Material = tint;
            knob.TakesHits = false;
        }
        if (ring != null)
        {
            ring.Sprite = MobileControlsSprites.CircleRing(borderWidth, Area!.Size.X);
            ring.Enabled = !_conPiezas;
        }
        if (knobRing != null)
        {
            knobRing.Sprite = MobileControlsSprites.CircleRing(knobBorderWidth, knob!.Area!.Size.X);
            knobRing.Enabled = !_conPiezas;
        }
        ApplyColours();
        ConfigurarIndicadorCorrer();
        _group!.Opacity = IsHeld ? pressedAlpha : AlfaReposo;
        Transform.LocalScale = new Vector3(sizeScale, sizeScale, 1);
    }

    void UpdateLook()
    {
        // The running blend takes 1 / 8 = 0.125 s from end to end, the holding blend 0.08 s.
        // MoveTowards stops exactly at its target, so once both have arrived the colours are no
        // longer set.
        var (run, held) = (
            Maths.MoveTowards(_runBlend, IsRunning ? 1 : 0, 8 * Clock.RealDelta),
            Maths.MoveTowards(_sujeto, IsHeld ? 1 : 0, Clock.RealDelta / 0.08f));
        if (run != _runBlend || held != _sujeto)
        {
            _runBlend = run;
            _sujeto = held;
            ApplyColours();
        }
        ActualizarIndicadorCorrer();
        if (!IsHeld) MobileTouchControls.FijarAlfa(_group, AlfaReposo);
    }

    void ApplyColours()
    {
        if (_conPiezas)
        {
            background!.Colour = Colour.White;
            // The running tone is blended in last, so at _runBlend 1 it replaces the holding tone
            // entirely.
            knob!.Colour = Colour.Lerp(Colour.Lerp(Colour.White, TonoSujeto, _sujeto), TonoCorrer, _runBlend);
            return;
        }
        if (ring != null) ring.Colour = Colour.Lerp(borderColor, runBorderColor, _runBlend);
        if (knob != null) knob.Colour = Colour.Lerp(knobFillColor, runKnobFillColor, _runBlend);
        if (knobRing != null) knobRing.Colour = Colour.Lerp(knobBorderColor, runKnobBorderColor, _runBlend);
    }

    void ConfigurarIndicadorCorrer()
    {
        // Existing images are switched off, not destroyed. The disabled threshold ring also makes
        // ActualizarIndicadorCorrer return at once.
        if (!showRunIndicator || !runEnabled)
        {
            foreach (var image in (ReadOnlySpan<Image?>)[_runUmbral, _runProgreso, _runIcono])
                if (image != null) image.Enabled = false;
            return;
        }
        var width = Area!.Size.X;

        _runUmbral = MobileControlsSprites.EnsureChildImage(Transform, "Run Threshold", knob != null ? knob.Transform.Index : Transform.ChildCount);
        // Without runByArea this reverses the dead zone mapping of UpdateFromPointer, so the
        // knob's centre meets the ring when Value's length reaches runThreshold. The defaults give
        // 0.6 * (0.12 + 0.88 * 0.85) = 0.5208, so a base 200 wide gets a ring of about 104. With
        // runByArea the ring marks where the finger must be: 200 * 1.15 = 230.
        var diameter = runByArea ? width * runAreaRadius : Math.Max(width * travel * (deadZone + (1 - deadZone) * runThreshold), 8);
        if (diameter != _diametroUmbral)
        {
            _diametroUmbral = diameter;
            _runUmbral.Area!.Pin(new Vector2(0.5f), new Vector2(0.5f), Vector2.Zero, new Vector2(diameter));
            _runUmbral.Sprite = MobileControlsSprites.CircleRing(runByArea ? AreaWidth : ThresholdWidth, diameter);
        }
        _runUmbral.Enabled = true;

        _runProgreso = MobileControlsSprites.EnsureChildImage(Transform, "Run Progress", Transform.ChildCount);
        _runProgreso.Area!.Stretch(-ProgressMargin, -ProgressMargin, -ProgressMargin, -ProgressMargin);
        _runProgreso.Fill = ImageFill.Clockwise;
        _runProgreso.Amount = 0;
        _runProgreso.Enabled = false;
        if (width + ProgressMargin * 2 != _diametroProgreso)
        {
            _diametroProgreso = width + ProgressMargin * 2;
            _runProgreso.Sprite = MobileControlsSprites.CircleRing(ProgressWidth, _diametroProgreso);
        }

        _runIcono = MobileControlsSprites.EnsureChildImage(Transform, "Run Icon", Transform.ChildCount);
        // The height of the icon's lower edge above the base. With runByArea it starts from the
        // ring's overhang: a base of 200 gives 200 * 0.15 / 2 + 14 = 29. Otherwise 22 clears the
        // progress ring, which reaches 16.
        var raised = runByArea ? width * (runAreaRadius - 1) * 0.5f + 14 : 22;
        _runIcono.Area!.Pin(new Vector2(0.5f, 1), new Vector2(0.5f, 0), new Vector2(0, raised), new Vector2(70, 56));
        _runIcono.KeepAspect = true;
        _runIcono.Sprite = KZIconosTactiles.Correr;
        _runIcono.Enabled = true;

        // Progress is never negative, so this forces the call below to repaint even if the
        // progress has not changed.
        _ultimoProgreso = -1;
        ActualizarIndicadorCorrer();
    }

    void ActualizarIndicadorCorrer()
    {
        if (_runUmbral == null || !_runUmbral.Enabled) return;
        var progress = IsHeld ? RunProgress : 0;
        if (MobileTouchControls.AlmostEqual(progress, _ultimoProgreso)) return;
        _ultimoProgreso = progress;
        var target = runBorderColor.WithAlpha(1);
        var ringAtRest = _conPiezas ? new Colour(0.95f, 0.86f, 0.6f, 0.55f) : new Colour(1, 1, 1, 0.45f);
        var iconAtRest = _conPiezas ? new Colour(0.95f, 0.86f, 0.6f, 0.6f) : new Colour(1, 1, 1, 0.5f);
        if (runByArea)
        {
            // The approach gives at most 0.6 of the running colour, and running itself gives all
            // of it. With the defaults, a finger at 0.875 of the base's radius has progress 0.275
            // / 0.55 = 0.5, hence 0.3.
            var near = IsRunning ? 1 : 0.6f * progress;
            _runUmbral.Colour = Colour.Lerp(ringAtRest, target, near);
            _runIcono!.Colour = Colour.Lerp(iconAtRest, target, near);
            return;
        }
        // The colour jumps to 0.4 once the hold timer starts and then grows with it: 0.25 s of the
        // default 0.5 s gives 0.6 * 0.5 + 0.4 = 0.7.
        _runUmbral.Colour = Colour.Lerp(ringAtRest, target, progress > 0 ? 0.6f * progress + 0.4f : 0);
        _runProgreso!.Enabled = progress > 0;
        _runProgreso.Amount = progress;
        _runProgreso.Colour = target;
        _runIcono!.Colour = Colour.Lerp(iconAtRest, target, progress);
    }
}
