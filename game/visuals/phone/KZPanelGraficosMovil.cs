using KZ.UI;

namespace KZ.Movil;

/// <summary>
/// The panel for a phone's graphics settings: a preset or single options. Each change is applied at once but stored only by the save
/// button.
/// </summary>
public sealed partial class KZPanelGraficosMovil : Component
{
    const float FadeSeconds = 0.2f, FadeRise = 40;

    static KZPanelGraficosMovil? _abierto;

    /// <summary>The ids of the menu buttons that already open this panel.</summary>
    static readonly HashSet<int> _enganchados = [];

    readonly List<Action> _refrescos = [];
    readonly List<(int Preset, KZTextoBoton Boton)> _botonesPreset = [];
    KZOpcionesGraficas _original = null!, _o = null!;
    GameObject? _seleccionPrevia;
    ControlGroup _grupo = null!;
    RectArea _contenido = null!;
    RectArea? _ventana;
    float _aparicion;
    bool _cerrando;

    public static bool EstaAbierto => _abierto != null;

    /// <summary>Makes a menu's button open this panel and do nothing else.</summary>
    public static void Enganchar(Button? boton)
    {
        if (boton == null || !KZCalidadMovil.Activo || !_enganchados.Add(boton.Id)) return;
        boton.Clicked.RemoveAll();
        boton.Clicked.Add(Abrir);
        Log.Info($"[Calidad] Boton de graficos redirigido al panel movil: {boton.Transform.Parent.Live()?.Name}/{boton.Name}");
    }

    public static void Abrir()
    {
        if (EstaAbierto || !KZCalidadMovil.Activo || KZCalidadMovil.Opciones is null) return;
        var made = RectArea.Create("KZ Panel Graficos").GameObject;
        made.KeepAcrossScenes();
        _abierto = made.Add<KZPanelGraficosMovil>();
        _abierto.Construir();
    }

    public void Guardar()
    {
        KZCalidadMovil.Aplicar(_o, guardar: true);
        Cerrar();
    }

    public void Cancelar()
    {
        KZCalidadMovil.Aplicar(_original, guardar: false);
        Cerrar();
    }

    protected override void OnFrame()
    {
        // A window above this one, such as the gamepads', gets Escape first.
        if (!_cerrando && TopWindows.IsEscapePressed(this))
        {
            if (_ventana != null) CerrarVentana();
            else Cancelar();
        }
        _aparicion = Math.Clamp(_aparicion + (_cerrando ? -1 : 1) * Clock.RealDelta / FadeSeconds, 0, 1);
        var alpha = 1 - (1 - _aparicion) * (1 - _aparicion);
        _grupo.Opacity = alpha;
        _grupo.TakesHits = !_cerrando;
        _contenido.AnchoredPosition = new Vector2(0, (alpha - 1) * FadeRise);
        if (_cerrando && _aparicion <= 0) GameObject.Destroy();
    }

    protected override void OnDestroyed()
    {
        TopWindows.Close(this);
        if (_abierto != this) return;
        _abierto = null;
        Difuminar(false);
    }

    internal static void ResetStatics()
    {
        _abierto = null;
        _enganchados.Clear();
    }

    void Cerrar()
    {
        if (_cerrando) return;
        _cerrando = true;
        TopWindows.Close(this);
        // Shows the menus again at once, before the panel has faded out and could be opened again.
        Get<MenuCurtain>()!.Enabled = false;
        if (_seleccionPrevia != null) EventSystem.Current.Live()?.Select(_seleccionPrevia);
        Difuminar(false);
        if (_abierto == this) _abierto = null;
    }

    /// <summary>Applies the changed working copy without storing it.</summary>
    /// <param name="customised">Whether the change makes the options a custom preset.</param>
    void Cambio(bool customised)
    {
        if (customised) _o.preset = KZOpcionesGraficas.PresetPersonalizado;
        KZCalidadMovil.Aplicar(_o, guardar: false);
        Refrescar();
    }

    void PonerPreset(int preset)
    {
        _o.PonerPreset(preset, KZCalidadMovil.PresetDispositivo);
        Cambio(false);
    }

    void Refrescar()
    {
        foreach (var refresh in _refrescos) refresh();
        foreach (var (preset, boton) in _botonesPreset) boton.Normal = preset == _o.preset ? Rosa : Amarillo;
    }
}
