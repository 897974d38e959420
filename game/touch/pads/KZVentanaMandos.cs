using KZ.Canal;
using KZ.Game;
using KZ.Input;
using KZ.Online;
using KZ.UI;

namespace KZ.Movil;

/// <summary>
/// The controller window of phones. It asks how gamepads are to be used when the first one is connected, and keeps the answer until the
/// game ends. The settings open it too.
/// </summary>
public sealed partial class KZVentanaMandos : Component
{
    public enum Uso
    {
        SinElegir,

        /// <summary>A single player, who uses the gamepad or the screen.</summary>
        SoloMando,

        /// <summary>Player 1 uses the screen, and the gamepad belongs to another player.</summary>
        PantallaYMando,
    }

    /// <summary>
    /// Seconds before the window accepts input, so that the press that connected the gamepad doesn't answer the question.
    /// </summary>
    const float InputDelay = 0.4f;

    static KZVentanaMandos? _instancia;
    static EngineInputSystemManager? _manager;
    static bool _escuchando;

    readonly List<Opcion> _opciones = [];
    Label _diagnostico = null!;
    int _foco;
    float _abierta;
    bool _construida, _manual, frozen, changed;
    (Vector2, Rect, Locale?) builtFor;

    /// <summary>How gamepads are used.</summary>
    public static Uso Eleccion { get; set; }

    /// <summary>Whether the touch controls stay visible while a gamepad is used.</summary>
    public static bool TactilSiempreVisible => Eleccion == Uso.PantallaYMando;

    public static bool Abierta => _instancia != null;

    /// <summary>The window's title, in the player's language.</summary>
    public static string TextoBoton => T(Txt.TituloManual);

    /// <summary>The caption of the button in the settings that opens the window.</summary>
    public static string TextoOpcion => Opcion10[Idioma()];

    static EngineInputSystemManager? Manager => _manager.Live() ?? (EngineInputSystemManager.HasInstance ? EngineInputSystemManager.Instance : null);

    /// <summary>Pairs a gamepad with a player, or asks first how gamepads are used.</summary>
    public static bool Pedir(EngineInputSystemManager manager, InputDevice device)
    {
        _manager = manager;
        Escuchar();
        if (Eleccion != Uso.SinElegir) Asignar(manager, device);
        else Crear(manual: false);
        return true;
    }

    /// <summary>Opens the window from the settings, where it can be closed without an answer.</summary>
    public static void AbrirManual()
    {
        Escuchar();
        Crear(manual: true);
    }

    /// <summary>Whether a device is a physical gamepad, and not the virtual one of the touch controls.</summary>
    public static bool EsMandoFisico(InputDevice? device) => device is Gamepad { Present: true } && !KZAsignadorMovil.EsMandoVirtual(device);

    internal static void Reiniciar()
    {
        Eleccion = Uso.SinElegir;
        _instancia = null;
        _manager = null;
        _escuchando = false;
    }

    static void Crear(bool manual)
    {
        if (_instancia != null)
        {
            if (manual) (_instancia._manual, _instancia._construida) = (true, false);
            return;
        }
        var canvas = MenuKit.PersistentCanvas("KZ Ventana Mandos", SortingOrders.ControllerWindow);
        canvas.GameObject.Get<CanvasScaler>()!.Weight = 1;
        _instancia = canvas.GameObject.Add<KZVentanaMandos>();
        _instancia._manual = manual;
    }

    protected override void OnFrame()
    {
        if (KZAvisoLegal.Activo) return;
        if (!_construida || builtFor != LayoutInputs) Construir();
        FreezeMatch();
        if (_manual ? TopWindows.IsEscapePressed(this) : !HasPad(InputDevices.Gamepads))
        {
            Cerrar();
            return;
        }
        LeerMandos();
        // A single slow frame must not use up the waiting time.
        _abierta += Math.Min(Clock.RealDelta, InputDelay / 4);
        Pintar();
        if (!changed) return;
        changed = false;
        _diagnostico.Text = Diagnostico();
    }

    protected override void OnDestroyed()
    {
        InputDevices.Received -= OnReceived;
        TopWindows.Close(this);
        if (frozen) TimeManager.Frozen = false;
        if (ReferenceEquals(_instancia, this)) _instancia = null;
    }

    static bool HasPad(IReadOnlyList<InputDevice> devices)
    {
        for (var i = 0; i < devices.Count; i++)
            if (EsMandoFisico(devices[i])) return true;
        return false;
    }

    void Elegir(Uso use)
    {
        var changes = Eleccion != Uso.SinElegir && use != Eleccion;
        Eleccion = use;
        if (Manager.Live() is { } manager) PairAll(manager, anew: changes);
        Cerrar();
    }

    void Cerrar() => GameObject.Destroy();

    /// <summary>Freezes a match on this machine until the question is answered. A network match goes on.</summary>
    void FreezeMatch()
    {
        if (frozen || KZConexionDirecta.DiagnosticoActivo || Clock.Scale <= 0 || GameManagerNew.Instance.Live()?.ActiveGameMode is null) return;
        frozen = TimeManager.Frozen = true;
    }

    void LeerMandos()
    {
        if (_abierta < InputDelay || _opciones.Count == 0 || !TopWindows.HasInput(this)) return;
        for (var i = 0; i < InputDevices.Gamepads.Count; i++)
        {
            var pad = InputDevices.Gamepads[i];
            if (!EsMandoFisico(pad)) continue;
            var step = IsPushed(pad, GamepadButton.DpadDown, "leftStick/down") || IsPushed(pad, GamepadButton.DpadRight, "leftStick/right") ? 1
                : IsPushed(pad, GamepadButton.DpadUp, "leftStick/up") || IsPushed(pad, GamepadButton.DpadLeft, "leftStick/left") ? -1 : 0;
            _foco = (_foco + step + _opciones.Count) % _opciones.Count;
            var chosen = pad[GamepadButton.South].Pressed;
            if (chosen) _opciones[_foco].accion();
            if (chosen || step != 0) return;
        }

        static bool IsPushed(Gamepad pad, GamepadButton dpad, string stick) => pad[dpad].Pressed || pad.Find(stick)!.Pressed;
    }
}
