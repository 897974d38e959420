using KZ.Movil;

namespace KZ.MobileControls;

// The simplified mode: three large buttons in the place of eight. How long they are held and where a finger slides tells the moves apart.
public sealed partial class MobileTouchControls
{
    const int RolManos = 1, RolGolpe = 2, RolSaltar = 3;

    /// <summary>How long hands and hit are held for what holding does: both arms, the headbutt.</summary>
    const float ManosAmbas = 0.15f, GolpeCabezazo = 0.25f;

    /// <summary>How long kick and headbutt are pressed for the player, and jump.</summary>
    const float Pulso = 0.08f, PulsoSalto = 0.06f;

    /// <summary>How long jump is held to lie down; its ring fills more slowly.</summary>
    const float SaltarTumbar = 0.2f, TumbarJuego = 0.5f;

    /// <summary>How near a neighbour's middle a finger must come, and how far it may go again, in halves of that button.</summary>
    const float TreparEntrada = 1.15f, TreparSalida = 1.35f;

    const float LevantarLejosDeGolpe = 1.6f;
    const double No = -1;

    public bool simplified;
    public TouchActionButton? simpleManos, simpleGolpe, simpleSaltar;
    public FloatingStickZone? simpleStickZone;

    bool _treparGesto, _golpeGesto, _manosGesto;
    double _saltarDesde = No, _manosDesde = No, _golpeDesde = No;
    bool _saltarTumbado, _saltarDirecto, _manosDerecha, _golpeCabezazo;
    double _saltoHasta, _patadaHasta, _cabezazoHasta;

    /// <summary>What players call a button by its role.</summary>
    public static string NombreSimple(int rol, bool espanol) => (rol, espanol) switch
    {
        (RolManos, true) => "Manos (puñetazo / agarrar)",
        (RolManos, _) => "Hands (punch / grab)",
        (RolGolpe, true) => "Golpe (patada / cabezazo)",
        (RolGolpe, _) => "Hit (kick / headbutt)",
        (RolSaltar, true) => "Saltar (saltar / tumbarse)",
        (RolSaltar, _) => "Jump (jump / lie down)",
        _ => "",
    };

    /// <summary>Adds the three buttons and the field of the stick, as far as they are missing.</summary>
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

    /// <summary>The field of the stick has no text, whatever the language.</summary>
    public void TraducirSimplificados(bool espanol)
    {
        if (simpleStickZone != null && simpleStickZone.label != null) simpleStickZone.label.Text = "";
    }

    /// <param name="stored">Only told to whoever asks; the gestures decide what is pressed.</param>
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

    /// <summary>Adds what the gestures press to this frame's pad.</summary>
    public void AplicarSimplificados()
    {
        var active = simplified && !_editing && !IsMenuScene;
        var now = Clock.RealNow;
        var camera = CamaraDelCanvas();
        bool left = false, right = false, lift = false, climb = false, hit = false, hands = false;

        // A finger that slides from hit onto hands uses both, and the other way round.
        if (active && Pulsado(simpleGolpe) && simpleManos is { ActiveAndEnabled: true } && Finger(simpleGolpe, out var at))
            hands = Near(simpleManos, at, _manosGesto);
        var handsUsed = active && (hands || Pulsado(simpleManos));
        if (handsUsed)
        {
            if (_manosDesde < 0)
            {
                _manosDesde = now;
                _manosDerecha = !_manosDerecha;
            }
            var both = now - _manosDesde >= ManosAmbas;
            (left, right) = (both || !_manosDerecha, both || _manosDerecha);
            if (Finger(simpleManos, out at))
            {
                var fromHit = simpleGolpe is { ActiveAndEnabled: true } ? simpleGolpe.DistanciaRelativa(at, camera) : float.MaxValue;
                climb = simpleSaltar is { ActiveAndEnabled: true } && Near(simpleSaltar, at, _treparGesto);
                hit = !climb && fromHit <= (_golpeGesto ? TreparSalida : TreparEntrada);
                lift = !climb && !hit && fromHit > LevantarLejosDeGolpe && EncimaDe(simpleManos!, at, camera);
            }
        }
        else
        {
            _manosDesde = No;
        }

        var hitUsed = active && (hit || Pulsado(simpleGolpe));
        if (hitUsed)
        {
            if (_golpeDesde < 0) (_golpeDesde, _golpeCabezazo) = (now, false);
            if (!_golpeCabezazo && now - _golpeDesde >= GolpeCabezazo)
            {
                _golpeCabezazo = true;
                _cabezazoHasta = now + Pulso;
            }
        }
        else
        {
            if (_golpeDesde >= 0 && !_golpeCabezazo) _patadaHasta = now + Pulso;
            _golpeDesde = No;
        }

        var jump = false;
        if (active && Pulsado(simpleSaltar))
        {
            if (_saltarDesde < 0)
            {
                _saltarDesde = now;
                _saltarTumbado = false;
                _saltarDirecto = false;
            }
            if (!_saltarTumbado)
            {
                // With the other thumb busy there is no telling a tap by its end: the bruiser jumps at once.
                _saltarDirecto |= handsUsed || hitUsed;
                _saltarTumbado = !_saltarDirecto && now - _saltarDesde >= SaltarTumbar;
            }
            jump = _saltarDirecto || now < _saltoHasta;
        }
        else
        {
            if (_saltarDesde >= 0 && !_saltarTumbado && !_saltarDirecto) _saltoHasta = now + PulsoSalto;
            _saltarDesde = No;
            _saltarTumbado = false;
            _saltarDirecto = false;
            jump = active && now < _saltoHasta;
        }

        ProgresoMantener(simpleManos, Part(_manosDesde, 0.2f));
        ProgresoMantener(simpleGolpe, Part(_golpeDesde, GolpeCabezazo));
        ProgresoMantener(simpleSaltar, _saltarDirecto ? 0 : Part(_saltarDesde, SaltarTumbar + TumbarJuego));

        Sumar(GamepadButton.LeftShoulder, left);
        Sumar(GamepadButton.RightShoulder, right);
        Sumar(GamepadButton.North, lift);
        Sumar(GamepadButton.South, jump);
        Sumar(GamepadButton.West, _saltarTumbado || (active && now < _patadaHasta));
        Sumar(GamepadButton.East, active && now < _cabezazoHasta);

        _treparGesto = climb;
        _golpeGesto = hit;
        _manosGesto = hands;
        Resaltar(simpleSaltar, climb);
        Resaltar(simpleGolpe, hit);
        Resaltar(simpleManos, hands);

        bool Finger(TouchActionButton? button, out Vector2 screen) => PosicionDelDedo(button!.DedoActual, out screen) && button.TouchPressed;
        bool Near(TouchActionButton button, Vector2 screen, bool already) =>
            button.DistanciaRelativa(screen, camera) <= (already ? TreparSalida : TreparEntrada);
        float Part(double since, float whole) => active && since >= 0 ? Math.Clamp((float)(now - since) / whole, 0, 1) : 0;
    }

    /// <summary>Ends all gestures.</summary>
    public void SoltarSimplificados()
    {
        if (simpleStickZone != null) simpleStickZone.ReleaseAll();
        _treparGesto = _golpeGesto = _manosGesto = false;
        _saltarDesde = No;
        _manosDesde = No;
        _golpeDesde = No;
        _saltarTumbado = _saltarDirecto = _golpeCabezazo = false;
        _saltoHasta = _patadaHasta = _cabezazoHasta = 0;
        foreach (var button in (ReadOnlySpan<TouchActionButton?>)[simpleManos, simpleGolpe, simpleSaltar])
        {
            Resaltar(button, false);
            ProgresoMantener(button, 0);
        }
    }

    static bool Pulsado(TouchActionButton? button) => button is { ActiveAndEnabled: true, IsDown: true };

    /// <summary>Whether a point of the screen lies above a button, or on its upper edge.</summary>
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
