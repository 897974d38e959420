namespace KZ.MobileControls;

/// <summary>
/// A thumbstick on the screen. The bruiser runs when it is pushed far enough for a while, or when the finger leaves a ring round it.
/// </summary>
public sealed partial class VirtualStick : FingerControl
{
    /// <summary>The furthest distance of the knob from the centre, as a share of the base's radius.</summary>
    public float travel = 0.6f;

    /// <summary>The share of the stick's travel that counts as rest.</summary>
    public float deadZone = 0.12f;

    public bool runEnabled = true;

    /// <summary>Running begins after the stick has been above the first threshold for some seconds, and ends below the last one.</summary>
    public float runThreshold = 0.85f, runHoldSeconds = 0.5f, runKeepThreshold = 0.35f;

    /// <summary>Whether running begins when the finger leaves a ring instead. The ring's radius is a multiple of the base's.</summary>
    public bool runByArea;
    public float runAreaRadius = 1.15f;

    float _distanciaDedo;
    float _runTimer;

    /// <summary>The direction of the stick, with a length of up to 1.</summary>
    public Vector2 Value { get; private set; }

    public bool IsRunning { get; private set; }

    /// <summary>The progress towards running, from 0 to 1.</summary>
    public float RunProgress
    {
        get
        {
            if (IsRunning) return 1;
            if (runByArea) return Math.Clamp((_distanciaDedo - travel) / Math.Max(runAreaRadius - travel, 0.01f), 0, 1);
            return runHoldSeconds <= 0 ? 0 : Math.Clamp(_runTimer / runHoldSeconds, 0, 1);
        }
    }

    protected override void OnCreated() => ApplyStyle();

    public void UpdateFromPointer(PointerEvent e)
    {
        var area = background != null ? background.Area! : Area!;
        if (!area.ScreenToLocal(e.Position, e.PressCamera, out var local)) return;
        var half = area.Size.X * 0.5f;
        _distanciaDedo = local.Length() / Math.Max(half, 1);
        var radius = Math.Max(half * travel, 1);
        var way = local / radius;
        if (way.LengthSquared() > 1) way = Vector2.Normalize(way);
        if (knob != null) knob.Area!.AnchoredPosition = way * radius;
        var length = way.Length();
        Value = length < deadZone || length == 0 ? Vector2.Zero : way / length * Math.Clamp((length - deadZone) / (1 - deadZone), 0, 1);
    }

    /// <summary>Releases the finger and centres the stick.</summary>
    public void ResetInput()
    {
        Forget();
        Value = Vector2.Zero;
        IsRunning = false;
        _runTimer = _distanciaDedo = 0;
        if (knob != null) knob.Area!.AnchoredPosition = Vector2.Zero;
        if (_group != null) _group.Opacity = AlfaReposo;
    }

    protected override void Follow(PointerEvent e)
    {
        MobileTouchControls.FijarAlfa(_group, pressedAlpha);
        UpdateFromPointer(e);
    }

    protected override void ReturnToRest() => ResetInput();

    protected override void OnFrame()
    {
        base.OnFrame();
        UpdateRunning();
        UpdateLook();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        _runBlend = 0;
    }

    void UpdateRunning()
    {
        if (!IsHeld || !runEnabled)
        {
            IsRunning = false;
            _runTimer = 0;
            return;
        }
        var length = Value.Length();
        if (IsRunning)
        {
            if (length >= runKeepThreshold) return;
            IsRunning = false;
            _runTimer = 0;
        }
        else if (runByArea)
        {
            _runTimer = 0;
            IsRunning = _distanciaDedo >= runAreaRadius;
        }
        else if (length < runThreshold)
        {
            _runTimer = 0;
        }
        else
        {
            _runTimer += Clock.RealDelta;
            IsRunning = _runTimer >= runHoldSeconds;
        }
    }
}
