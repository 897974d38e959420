using KZ.Core;
using KZ.MobileControls;
using KZ.Movil;
using KZ.NetworkedInput;
using KZ.UI;
using static KZ.Camara.KZCamarasInteriores;
using static KZ.Movil.KZPanelGraficosMovil;

namespace KZ.Camara;

/// <summary>A panel in free mode for the camera settings. Changes take effect at once, and are stored only on saving.</summary>
/// <remarks>The panel is in Spanish or English. Positions count from the centre of the parent, on a screen of 1920 by 1080.</remarks>
public sealed partial class KZEditorCamara : Component
{
    static readonly Colour Gris = new(1, 1, 1, 0.55f);

    readonly List<Action> _refrescos = [];
    KZCamarasInteriores _sistema = null!;
    ControlGroup _grupo = null!;
    RectArea _raiz = null!, _botonAbrir = null!, _filas = null!;
    RectArea? _panel;
    Label _estado = null!;

    /// <summary>The state that the status line shows. Its text is built only when this changes.</summary>
    (Interior? OnScreen, bool Preview, Interior? Inside)? stated;

    /// <summary>The selected camera: 0 is the game's own, and the interiors follow.</summary>
    int _seleccion;

    /// <summary>The selected section: position, rotation or zone.</summary>
    int _seccion;

    bool _vistaPrevia, _verZona = true, _espanol = true;

    public bool IsOpen => _panel != null;

    Interior? InteriorSeleccionado => _seleccion > 0 ? _sistema.Interiores[_seleccion - 1] : null;
    string NombreSeleccion => InteriorSeleccionado?.nombre ?? "Normal";

    /// <summary>Whether the panel may be seen. Its canvas would lie over everything, even the loading screen.</summary>
    bool IsShown => _sistema.ModoLibre && !InputDriver.PlayerIsAway && !TouchControlsLayoutEditor.IsOpen && !EstaAbierto
        && !(Global.HasInstance && Global.Instance.LevelLoadSystem.Live() is { LoadScreenActive: true });

    public static KZEditorCamara Crear(KZCamarasInteriores system)
    {
        var editor = Rect("KZ Editor de camara", system.Transform).GameObject.Add<KZEditorCamara>();
        editor._sistema = system;
        editor.Construir();
        return editor;
    }

    public void Abrir()
    {
        if (IsOpen) return;
        _botonAbrir.GameObject.SetActive(false);
        _seleccion = _sistema.Interiores.ToList().IndexOf(_sistema.Activo!) + 1;
        _vistaPrevia = false;
        stated = null;

        var panel = _panel = Plate("Panel", anchor: new(0, 0.5f), pivot: new(0, 0.5f), new(16, 0), new(700, 1040), opacity: 0.72f);
        Texto(panel, T("CÁMARA", "CAMERA"), 60, new(0, 465), new(660, 80), Amarillo);
        _estado = Texto(panel, "", 30, new(0, 412), new(660, 40), Gris, smallest: 18);
        Selector(panel, T("Editar", "Edit"), 345, () => NombreSeleccion, refreshesAll: false, change: sign =>
        {
            _seleccion = Step(_seleccion, sign, _sistema.Interiores.Count + 1);
            _vistaPrevia = false;
            _seccion = 0;
            Reconstruir();
        });
        _filas = Rect("Filas", panel, size: new(700, 700));
        BotonTexto(panel, T("Guardar", "Save"), 46, new(-220, -470), new(210, 70), () =>
        {
            KZAjustesCamaraLibre.Guardar();
            Cerrar();
        });
        BotonTexto(panel, T("Restablecer", "Reset"), 46, new(0, -470), new(230, 70), Restablecer);
        BotonTexto(panel, T("Cerrar", "Close"), 46, new(220, -470), new(210, 70), Cerrar);
        Reconstruir();
    }

    /// <summary>Closes the panel. Changes that have not been saved stay in effect until the program ends.</summary>
    public void Cerrar()
    {
        _panel.Live()?.GameObject.Destroy();
        _refrescos.Clear();
        _vistaPrevia = false;
        _sistema.Previsualizar = _sistema.MostrarZona = null;
        _botonAbrir.GameObject.SetActive(true);
    }

    internal bool Covers(Vector2 screen) => IsShown && (_panel.Live() ?? _botonAbrir).ContainsScreen(screen, null);

    protected override void OnFrame()
    {
        var shown = IsShown;
        _grupo.Opacity = shown ? 1 : 0;
        _grupo.TakesHits = shown;
        _grupo.Interactive = shown;
        if (shown && InputDevices.Keyboard is { } keyboard && keyboard[Key.F8].Pressed)
        {
            if (IsOpen) Cerrar();
            else Abrir();
        }
        if (IsOpen) ShowStatus();
    }

    /// <summary>The next index in a list, which wraps around at both ends.</summary>
    static int Step(int place, int sign, int count) => (place + sign + count) % count;

    string T(string spanish, string english) => _espanol ? spanish : english;

    void Construir()
    {
        _espanol = KZIdioma.EsEspanol;
        _raiz = Area!;
        GameObject.Add<CanvasScaler>(static scaler => scaler.Mode = ScaleMode.Expand);
        GameObject.Add<Canvas>(static canvas => (canvas.Mode, canvas.SortingOrder) = (CanvasMode.Overlay, SortingOrders.CameraEditor));
        GameObject.Add<HitTester>();
        _grupo = GameObject.Add<ControlGroup>(static group => group.Opacity = 0);
        // On a phone the centre belongs to the touch controls.
        var place = KZPlataforma.EsMovil ? new Vector2(-440, -88) : new Vector2(0, -42);
        _botonAbrir = Plate("Abrir", anchor: new(0.5f, 1), pivot: new(0.5f), place, new(250, 64), opacity: 0.45f);
        BotonTexto(_botonAbrir, T("CÁMARA", "CAMERA"), 40, Vector2.Zero, new(240, 60), Abrir);
    }

    void ShowStatus()
    {
        var now = (OnScreen: _sistema.Activo, Preview: _sistema.Previsualizar is not null, Inside: _sistema.Dentro);
        if (stated == now) return;
        stated = now;
        _estado.Text = T("Cámara: ", "Camera: ") + (now.OnScreen?.nombre ?? "Normal") + (now.Preview ? T(" (vista previa)", " (preview)") : "")
            + T("   ·   Jugador en: ", "   ·   Player in: ") + (now.Inside?.nombre ?? T("calle", "street"));
    }

    void Restablecer()
    {
        if (InteriorSeleccionado is { } interior)
        {
            KZAjustesCamaraLibre.RestablecerInterior(interior.ajustes, _seccion);
            AsegurarZona(interior);
        }
        else
        {
            KZAjustesCamaraLibre.Actual.RestablecerNormal();
        }
        Refrescar();
    }

    void Reconstruir()
    {
        _refrescos.Clear();
        for (var i = _filas.ChildCount - 1; i >= 0; i--) _filas.GetChild(i).GameObject.Destroy();
        ShowSelection();
        if (InteriorSeleccionado is { } interior) InteriorRows(interior);
        else NormalRows(KZAjustesCamaraLibre.Actual);
        Refrescar();
    }

    void ShowSelection() =>
        (_sistema.Previsualizar, _sistema.MostrarZona) = (_vistaPrevia ? InteriorSeleccionado : null, _verZona ? InteriorSeleccionado : null);

    void Refrescar() => _refrescos.ForEach(static refresh => refresh());
}
