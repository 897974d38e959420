using KZ.Movil;

namespace KZ.MobileControls;

// The simplified mode: three large buttons instead of eight. Taps, holds and slides tell the moves apart.
public sealed partial class MobileTouchControls
{
    const int RolManos = 1, RolGolpe = 2, RolSaltar = 3;

    /// <summary>Seconds for which hands and hit must be held for both arms and for the headbutt.</summary>
    const float ManosAmbas = 0.15f, GolpeCabezazo = 0.25f;

    /// <summary>Seconds for which the virtual gamepad's buttons stay pressed: kick and headbutt, and jump.</summary>
    const float Pulso = 0.08f, PulsoSalto = 0.06f;

    /// <summary>Seconds for which jump must be held to lie down, and what its progress ring takes in addition.</summary>
    const float SaltarTumbar = 0.2f, TumbarJuego = 0.5f;

    /// <summary>
    /// Distances from a button's centre at which a sliding finger arrives on it and leaves it again, as multiples of its radius.
    /// </summary>
    const float TreparEntrada = 1.15f, TreparSalida = 1.35f;

    const float LevantarLejosDeGolpe = 1.6f;
    const double NotHeld = -1;

    public bool simplified;
    public TouchActionButton? simpleManos, simpleGolpe, simpleSaltar;
    public FloatingStickZone? simpleStickZone;

    bool _treparGesto, _golpeGesto, _manosGesto;
    double _saltarDesde = NotHeld, _manosDesde = NotHeld, _golpeDesde = NotHeld;
    bool _saltarTumbado, _saltarDirecto, _manosDerecha, _golpeCabezazo;
    double _saltoHasta, _patadaHasta, _cabezazoHasta;

    bool GesturesActive => SimplifiedActiveNow && !_editing;

    /// <summary>The name of a button for players.</summary>
    public static string NombreSimple(int role, bool espanol) => (role, espanol) switch
    {
        (RolManos, true) => "Manos (puñetazo / agarrar)",
        (RolManos, _) => "Hands (punch / grab)",
        (RolGolpe, true) => "Golpe (patada / cabezazo)",
        (RolGolpe, _) => "Hit (kick / headbutt)",
        (RolSaltar, true) => "Saltar (saltar / tumbarse)",
        (RolSaltar, _) => "Jump (jump / lie down)",
        _ => "",
    };

    /// <summary>Creates the three buttons and their stick zone if they are missing.</summary>
    public void EnsureSimplifiedElements()
    {
        ResolveReferences();
        if (layoutRoot == null || layoutRoot == Area) return;
        Ensure(ref simpleSaltar, "Simple Saltar", RolSaltar, GamepadButton.South, new(-215, 245), 230, new(0.13f, 0.77f, 0.37f));
        Ensure(ref simpleManos, "Simple Manos", RolManos, GamepadButton.LeftShoulder, new(-510, 225), 260, new(1, 0.62f, 0.15f));
        Ensure(ref simpleGolpe, "Simple Golpe", RolGolpe, GamepadButton.West, new(-340, 520), 190, new(0.94f, 0.27f, 0.27f));
        if (simpleStickZone == null && stick != null)
        {
            simpleStickZone = CreateStickZone(layoutRoot, stick);
            simpleStickZone.GameObject.Name = "Simple Stick Zone";
            Place(simpleStickZone.Area!, Vector2.Zero, Vector2.Zero, Vector2.Zero, new(900, 760));
            simpleStickZone.fillAlpha = 0.03f;
            simpleStickZone.borderAlpha = 0.18f;
            simpleStickZone.idleAlpha = 0.6f;
            simpleStickZone.soloVisibleEnEditor = true;
            simpleStickZone.ApplyStyle();
            simpleStickZone.GameObject.SetActive(false);
        }
        TraducirSimplificados(KZIdioma.EsEspanol);

        void Ensure(ref TouchActionButton? button, string name, int role, GamepadButton stored, Vector2 position, float diameter, Colour colour)
        {
            if (button == null) button = CrearBotonSimple(name, role, stored, position, diameter, colour);
            button.rolSimple = role;
            Enter(button);
        }
    }

    /// <summary>Empties the stick zone's label, which has no text in any language.</summary>
    public void TraducirSimplificados(bool espanol)
    {
        if (simpleStickZone != null && simpleStickZone.label != null) simpleStickZone.label.Text = "";
    }

    /// <param name="stored">
    /// The button that <see cref="TouchActionButton.gamepadButton"/> names. It is never pressed: the gestures choose what is.
    /// </param>
    public TouchActionButton CrearBotonSimple(string name, int role, GamepadButton stored, Vector2 position, float diameter, Colour colour)
    {
        var button = CreateButton(layoutRoot!, name, Vector2.UnitX, new(0.5f), position, new(diameter), stored, "", "", colour,
            TouchActionButton.Shape.Circle, diameter * 0.2f, 20);
        button.rolSimple = role;
        button.backgroundSprite = circleSprite;
        button.ApplyStyle();
        button.GameObject.SetActive(false);
        return button;
    }

    /// <summary>Presses the gamepad's buttons for this frame's gestures.</summary>
    public void AplicarSimplificados()
    {
        var hands = PlayHands();
        var hit = PlayHit();
        PlayJump(alone: !hands && !hit);
        Resaltar(simpleSaltar, _treparGesto);
        Resaltar(simpleGolpe, _golpeGesto);
        Resaltar(simpleManos, _manosGesto);
    }

    /// <summary>
    /// The hands button: a tap punches or grabs with one arm, alternating, and holding it uses both. A finger that slides up from it lifts,
    /// one that slides onto jump climbs, and one that slides onto hit uses that too. Returns whether the hands are in use.
    /// </summary>
    bool PlayHands()
    {
        // Hands and hit are also used together by a finger that slides from hit onto hands.
        _manosGesto = Pulsado(simpleGolpe) && IsOn(simpleManos, FingerOf(simpleGolpe), _manosGesto);
        var used = _manosGesto || Pulsado(simpleManos);
        if (!used) _manosDesde = NotHeld;
        else if (_manosDesde < 0)
        {
            _manosDesde = Clock.RealNow;
            _manosDerecha = !_manosDerecha;
        }
        var both = Clock.RealNow - _manosDesde >= ManosAmbas;
        Sumar(GamepadButton.LeftShoulder, used && (both || !_manosDerecha));
        Sumar(GamepadButton.RightShoulder, used && (both || _manosDerecha));
        ProgresoMantener(simpleManos, HoldProgress(_manosDesde, 0.2f));

        var finger = used ? FingerOf(simpleManos) : null;
        _treparGesto = IsOn(simpleSaltar, finger, _treparGesto);
        _golpeGesto = !_treparGesto && IsOn(simpleGolpe, finger, _golpeGesto);
        Sumar(GamepadButton.North, finger is { } at && !_treparGesto && !_golpeGesto
            && Distance(simpleGolpe, at) > LevantarLejosDeGolpe && EncimaDe(simpleManos!, at, CamaraDelCanvas()));
        return used;
    }

    /// <summary>
    /// The hit button: a tap kicks when it ends, and holding gives a single headbutt. Returns whether the button is in use.
    /// </summary>
    bool PlayHit()
    {
        var now = Clock.RealNow;
        var used = _golpeGesto || Pulsado(simpleGolpe);
        if (used)
        {
            if (_golpeDesde < 0) (_golpeDesde, _golpeCabezazo) = (now, false);
            if (!_golpeCabezazo && now - _golpeDesde >= GolpeCabezazo) (_cabezazoHasta, _golpeCabezazo) = (now + Pulso, true);
        }
        else
        {
            if (_golpeDesde >= 0 && !_golpeCabezazo) _patadaHasta = now + Pulso;
            _golpeDesde = NotHeld;
        }
        Sumar(GamepadButton.West, GesturesActive && now < _patadaHasta);
        Sumar(GamepadButton.East, GesturesActive && now < _cabezazoHasta);
        ProgresoMantener(simpleGolpe, HoldProgress(_golpeDesde, GolpeCabezazo));
        return used;
    }

    /// <summary>The jump button: a tap jumps when it ends, and holding lies down.</summary>
    /// <param name="alone">No other button is in use. Otherwise the bruiser jumps at once, for as long as the button is held.</param>
    void PlayJump(bool alone)
    {
        var now = Clock.RealNow;
        if (Pulsado(simpleSaltar))
        {
            if (_saltarDesde < 0) _saltarDesde = now;
            _saltarDirecto |= !alone && !_saltarTumbado;
            _saltarTumbado |= !_saltarDirecto && now - _saltarDesde >= SaltarTumbar;
        }
        else
        {
            if (_saltarDesde >= 0 && !_saltarTumbado && !_saltarDirecto) _saltoHasta = now + PulsoSalto;
            _saltarDesde = NotHeld;
            _saltarTumbado = _saltarDirecto = false;
        }
        Sumar(GamepadButton.South, _saltarDirecto || GesturesActive && now < _saltoHasta);
        Sumar(GamepadButton.West, _saltarTumbado);
        ProgresoMantener(simpleSaltar, _saltarDirecto ? 0 : HoldProgress(_saltarDesde, SaltarTumbar + TumbarJuego));
    }

    /// <summary>Cancels all gestures.</summary>
    public void SoltarSimplificados()
    {
        if (simpleStickZone != null) simpleStickZone.ReleaseAll();
        _treparGesto = _golpeGesto = _manosGesto = false;
        _saltarDesde = NotHeld;
        _manosDesde = NotHeld;
        _golpeDesde = NotHeld;
        _saltarTumbado = _saltarDirecto = _golpeCabezazo = false;
        _saltoHasta = _patadaHasta = _cabezazoHasta = 0;
        foreach (var button in (ReadOnlySpan<TouchActionButton?>)[simpleManos, simpleGolpe, simpleSaltar])
        {
            Resaltar(button, false);
            ProgresoMantener(button, 0);
        }
    }

    bool Pulsado(TouchActionButton? button) => GesturesActive && button is { ActiveAndEnabled: true, IsDown: true };

    /// <summary>The screen position of the finger that holds a button.</summary>
    static Vector2? FingerOf(TouchActionButton? button) => button!.TouchPressed && PosicionDelDedo(button.DedoActual, out var screen) ? screen : null;

    /// <summary>Whether a finger is on a button. It leaves at a larger distance than it arrives at, which prevents flicker.</summary>
    bool IsOn(TouchActionButton? button, Vector2? finger, bool already) =>
        finger is { } at && Distance(button, at) <= (already ? TreparSalida : TreparEntrada);

    float Distance(TouchActionButton? button, Vector2 screen) =>
        button is { ActiveAndEnabled: true } ? button.DistanciaRelativa(screen, CamaraDelCanvas()) : float.MaxValue;

    /// <summary>The progress of a hold, from 0 to 1.</summary>
    static float HoldProgress(double since, float whole) => since >= 0 ? Math.Clamp((float)(Clock.RealNow - since) / whole, 0, 1) : 0;

    /// <summary>Whether a screen position is above a button, or on its upper edge.</summary>
    static bool EncimaDe(TouchActionButton button, Vector2 screen, Camera? camera)
    {
        var area = button.Area!;
        if (!area.ScreenToLocal(screen, camera, out var local)) return false;
        var from = local - area.Rect.Centre;
        return from.Y > 0.45f * area.Size.Y && MathF.Abs(from.X) < 0.75f * area.Size.X;
    }

    static void Resaltar(TouchActionButton? button, bool on)
    {
        if (button != null) button.ResaltadoExterno = on;
    }

    Camera? CamaraDelCanvas() => _lienzo.Live()?.Eye;
}
