namespace KZ.MobileControls;

/// <summary>A button of the touch controls, round or as a field of the screen. It is down while a finger or the action pad presses it.</summary>
public sealed partial class TouchActionButton : Component, ITakesPointerDown, ITakesPointerUp, ITakesPointerExit
{
    public enum Shape { Circle, RoundedRect }

    /// <summary>Buttons between which a finger may slide.</summary>
    const int FaceGroup = 1, ShoulderGroup = 2;

    const float TiempoPulsado = 0.07f, VisualMinimo = 0.08f;

    public GamepadButton gamepadButton = GamepadButton.South;

    /// <summary>A large field of the screen that does as a shoulder.</summary>
    public bool isZone;
    public Shape shape;

    /// <summary>It drives no button of the pad; a finger runs the action instead.</summary>
    public bool sinMando;
    public Action? alPulsar;

    /// <summary>Its part in the simplified mode: 1 hands, 2 hit, 3 jump.</summary>
    public int rolSimple;

    int _pointerId = TouchPointerUtility.None;
    bool _padPressed;
    long _latchUntilFrame = -1;
    float _presion;
    double _visualHasta;

    /// <summary>A finger holds the button.</summary>
    public bool TouchPressed { get; private set; }

    /// <summary>A gesture of the simplified mode has the button drawn as pressed.</summary>
    public bool ResaltadoExterno { get; set; }

    /// <summary>The action pad presses the button.</summary>
    public bool PadPressed
    {
        get => _padPressed;
        set
        {
            if (value && !_padPressed) Latch();
            _padPressed = value;
        }
    }

    /// <summary>Down now, or pressed so shortly that the pad has not heard of it yet.</summary>
    public bool IsDown => TouchPressed || _padPressed || _latchUntilFrame >= Clock.Frame;

    public int DedoActual => TouchPressed ? _pointerId : TouchPointerUtility.None;

    public int GrupoDeslizar => sinMando || rolSimple != 0 ? 0 : gamepadButton switch
    {
        GamepadButton.North or GamepadButton.East or GamepadButton.South or GamepadButton.West => isZone ? 0 : FaceGroup,
        GamepadButton.LeftShoulder or GamepadButton.RightShoulder => ShoulderGroup,
        _ => 0,
    };

    /// <summary>Keeps the button down to the end of the next frame.</summary>
    public void Latch()
    {
        _latchUntilFrame = Clock.Frame + 1;
        _visualHasta = Clock.RealNow + VisualMinimo;
    }

    protected override void OnCreated() => ApplyStyle();

    public void OnPointerDown(PointerEvent e)
    {
        if (TouchPressed) return;
        TomarDedo(e.Id);
        if (sinMando) alPulsar?.Invoke();
    }

    public void OnPointerUp(PointerEvent e)
    {
        if (e.Id == _pointerId) SoltarDedo();
    }

    // A finger that slides off stays with its button, unless a neighbour takes it over.
    public void OnPointerExit(PointerEvent e) { }

    public void TomarDedo(int pointerId)
    {
        TouchPressed = true;
        _pointerId = pointerId;
        Latch();
    }

    public void SoltarDedo()
    {
        TouchPressed = false;
        _pointerId = TouchPointerUtility.None;
    }

    /// <summary>The pad lets go at once, without a last frame.</summary>
    internal void ClearPadPress() => _padPressed = false;

    /// <summary>How far a point of the screen is from the middle, in halves of the smaller side.</summary>
    public float DistanciaRelativa(Vector2 screen, Camera? camera) =>
        Area!.ScreenToLocal(screen, camera, out var local)
            ? Vector2.Distance(local, Area.Rect.Centre) / Math.Max(Math.Min(Area.Size.X, Area.Size.Y) / 2, 1)
            : float.MaxValue;

    public bool ContienePunto(Vector2 screen, Camera? camera)
    {
        if (!Area!.ScreenToLocal(screen, camera, out var local)) return false;
        return shape == Shape.RoundedRect || isZone
            ? Area.Rect.Contains(local)
            : Vector2.Distance(local, Area.Rect.Centre) <= Math.Min(Area.Size.X, Area.Size.Y) / 2;
    }

    protected override void OnFrame()
    {
        if (TouchPressed && !TouchPointerUtility.IsPointerActive(_pointerId)) SoltarDedo();
        var pressed = IsDown || ResaltadoExterno || Clock.RealNow < _visualHasta;
        var before = _presion;
        _presion = Maths.MoveTowards(_presion, pressed ? 1 : 0, Clock.RealDelta / TiempoPulsado);
        if (isZone || before != 0 || _presion != 0) RefreshVisual();
    }

    protected override void OnDisabled()
    {
        SoltarDedo();
        _padPressed = false;
        _latchUntilFrame = -1;
        _presion = 0;
        _visualHasta = 0;
        RefreshVisual();
    }
}
