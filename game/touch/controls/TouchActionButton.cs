namespace KZ.MobileControls;

/// <summary>
/// A button of the touch controls: round, or a large area of the screen. A finger or the <see cref="TouchActionPad"/> presses it.
/// </summary>
public sealed partial class TouchActionButton : Component, ITakesPointerDown, ITakesPointerUp, ITakesPointerExit
{
    public enum Shape { Circle, RoundedRect }

    /// <summary>Groups of buttons between which a finger can slide.</summary>
    const int FaceGroup = 1, ShoulderGroup = 2;

    const float TiempoPulsado = 0.07f, VisualMinimo = 0.08f;

    public GamepadButton gamepadButton = GamepadButton.South;

    /// <summary>Whether the button is a trigger zone: a large area that acts as a shoulder button.</summary>
    public bool isZone;
    public Shape shape;

    /// <summary>Whether a press runs <see cref="alPulsar"/> instead of pressing a button of the virtual gamepad.</summary>
    public bool sinMando;
    public Action? alPulsar;

    /// <summary>The role in the simplified mode: 1 for hands, 2 for hit, 3 for jump, 0 for none.</summary>
    public int rolSimple;

    int _pointerId = TouchPointerUtility.None;
    bool _padPressed;
    long _latchUntilFrame = -1;
    float _presion;
    double _visualHasta;

    /// <summary>Whether a finger holds the button.</summary>
    public bool TouchPressed { get; private set; }

    /// <summary>Whether a gesture of the simplified mode draws the button as pressed.</summary>
    public bool ResaltadoExterno { get; set; }

    /// <summary>Whether the action pad presses the button.</summary>
    public bool PadPressed
    {
        get => _padPressed;
        set
        {
            if (value && !_padPressed) Latch();
            _padPressed = value;
        }
    }

    /// <summary>Whether the button is pressed, or was so briefly that the virtual gamepad hasn't sent it yet.</summary>
    public bool IsDown => TouchPressed || _padPressed || _latchUntilFrame >= Clock.Frame;

    public int DedoActual => TouchPressed ? _pointerId : TouchPointerUtility.None;

    public int GrupoDeslizar => sinMando || rolSimple != 0 ? 0 : gamepadButton switch
    {
        GamepadButton.North or GamepadButton.East or GamepadButton.South or GamepadButton.West => isZone ? 0 : FaceGroup,
        GamepadButton.LeftShoulder or GamepadButton.RightShoulder => ShoulderGroup,
        _ => 0,
    };

    /// <summary>Keeps the button pressed until the end of the next frame.</summary>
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

    // The button keeps a finger that slides off, unless the finger reaches a neighbour.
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

    /// <summary>Ends a press by the action pad at once, without the extra frame.</summary>
    internal void ClearPadPress() => _padPressed = false;

    /// <summary>The distance of a screen position from the button's centre, as a multiple of half its shorter side.</summary>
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
