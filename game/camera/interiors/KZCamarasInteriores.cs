using KZ.Gamemodes;
using KZ.Networking.Utils;
using KZ.View.Controllers;
using Skein.Utils;
using Voriz;

namespace KZ.Camara;

/// <summary>
/// The cameras of free mode. While all local players are in the same room, a camera of that room takes over. The player's settings also
/// apply to the game's own camera. The component is added to each scene's root named <see cref="NombreRaiz"/>, whose children mark the
/// rooms.
/// </summary>
public sealed partial class KZCamarasInteriores : Component
{
    public const string NombreRaiz = "CamarasInteriores";
    public const int ExtraPrioridad = 100;

    /// <summary>The seconds for which the players must be inside, or outside, before the camera changes.</summary>
    public const float TiempoEntrar = 0.15f, TiempoSalir = 0.35f;

    readonly List<Interior> _interiores = [];
    readonly List<Transform> _objetivos = [];
    bool _libre;
    double _siguienteModo, _siguienteBusqueda, _candidatoDesde, _fueraDesde = -1;
    Interior? _activo, _candidato;
    KZEditorCamara? _editor;

    public static KZCamarasInteriores? Instancia { get; private set; }

    /// <summary>All interiors of the scene, sorted by name.</summary>
    public IReadOnlyList<Interior> Interiores => _interiores;

    /// <summary>The interior that is shown wherever the players are, for a preview.</summary>
    public Interior? Previsualizar { get; set; }

    /// <summary>The interior whose zone is drawn.</summary>
    public Interior? MostrarZona { get; set; }

    /// <summary>The interior whose camera is in use. Null for the game's own camera.</summary>
    public Interior? Activo => Previsualizar ?? _activo;

    /// <summary>The interior in which the players are.</summary>
    public Interior? Dentro => _activo;

    public bool ModoLibre => _libre;

    static KZAjustesCamaraLibre Ajustes => KZAjustesCamaraLibre.Actual;

    /// <summary>Adds the component to all loaded scenes, and to each that loads later.</summary>
    public static void Iniciar()
    {
        Scenes.Loaded -= AlCargarEscena;
        Scenes.Loaded += AlCargarEscena;
        foreach (var scene in Scenes.All.ToArray()) Enganchar(scene);
    }

    public static void Enganchar(Scene scene)
    {
        if (!scene.Loaded) return;
        foreach (var root in scene.Roots.ToArray())
            if (root.Name == NombreRaiz && root.Get<KZCamarasInteriores>() == null) root.GameObject.Add<KZCamarasInteriores>();
    }

    public static bool EsModoLibre() => KZNetUtils.GetCurrentMode() == GameModeEnum.Libre;

    /// <summary>Whether a point of the screen belongs to the editor, so that a click there is not for the game.</summary>
    public static bool EditorIsAt(Vector2 screen) => Instancia != null && Instancia._editor != null && Instancia._editor.Covers(screen);

    public void Activar()
    {
        _libre = true;
        _siguienteBusqueda = 0;
        CMVcamTargeter.KZAjusteDesplazamiento = AjustarDesplazamiento;
        if (_editor == null) _editor = KZEditorCamara.Crear(this);
    }

    /// <summary>Restores everything that free mode has changed.</summary>
    public void Desactivar()
    {
        _libre = false;
        RestoreGameCameras();
        foreach (var interior in _interiores)
        {
            interior.vcam.Live()?.GameObject.Destroy();
            interior.linea.Live()?.GameObject.Destroy();
            interior.apagarEn = -1;
        }
        _activo = _candidato = Previsualizar = MostrarZona = null;
        _editor.Live()?.GameObject.Destroy();
    }

    internal static void Reiniciar() => Instancia = null;

    protected override void OnCreated()
    {
        Instancia = this;
        for (var i = 0; i < Transform.ChildCount; i++)
        {
            var marker = Transform.GetChild(i);
            if (marker.Get<VirtualCamera>() != null || marker.Get<KZEditorCamara>() != null) continue;
            var box = marker.GetInChildren<BoxCollider>(inactive: true);
            box.Live()?.Enabled = false;
            _interiores.Add(new Interior(marker, Ajustes.Interior(marker.Name), box));
        }
        _interiores.Sort(static (one, other) => string.CompareOrdinal(one.nombre, other.nombre));
    }

    protected override void OnFrame()
    {
        if (Clock.RealNow >= _siguienteModo)
        {
            _siguienteModo = Clock.RealNow + 0.5;
            var free = EsModoLibre();
            if (free && !_libre) Activar();
            else if (_libre && !free) Desactivar();
        }
        if (!_libre) return;

        if (Clock.RealNow >= _siguienteBusqueda)
        {
            _siguienteBusqueda = Clock.RealNow + 2;
            FindGameCameras();
        }
        AdjustGameCameras();
        CollectTargets();
        Detect();
        UpdateInteriorCameras();
        DrawZones();
    }

    protected override void OnDestroyed()
    {
        Desactivar();
        if (ReferenceEquals(Instancia, this)) Instancia = null;
    }

    static void AlCargarEscena(Scene scene, LoadMode mode) => Enganchar(scene);

    void CollectTargets()
    {
        _objetivos.Clear();
        for (var i = 0; i < Actor.LocalPlayers.Count; i++) AddTarget(Actor.LocalPlayers[i]);
        // In a game on one machine all bruisers are remote actors.
        for (var i = 0; i < Actor.RemoteActors.Count && NetUtils.IsLocalGame; i++) AddTarget(Actor.RemoteActors[i]);
    }

    void AddTarget(Actor actor)
    {
        if (actor == null || actor.IsAI || actor.ControlledBy == Actor.ControlledTypes.AI || actor.actorState == Actor.ActorState.Dead) return;
        if (actor.bodyHandeler == null || CMTargetGroupHandler.TargetOf(actor).Live() is not { } target) return;
        if (!_objetivos.Contains(target)) _objetivos.Add(target);
    }

    void Detect()
    {
        var best = SmallestHoldingAll();
        if (best == _activo)
        {
            _candidato = null;
            _fueraDesde = -1;
        }
        else if (best is not null)
        {
            _fueraDesde = -1;
            if (best != _candidato) (_candidato, _candidatoDesde) = (best, Clock.Now);
            if (Clock.Now - _candidatoDesde >= TiempoEntrar) (_activo, _candidato) = (best, null);
        }
        else
        {
            _candidato = null;
            if (_fueraDesde < 0) _fueraDesde = Clock.Now;
            if (_objetivos.Count == 0 || Clock.Now - _fueraDesde >= TiempoSalir) (_activo, _fueraDesde) = (null, -1);
        }
    }

    Interior? SmallestHoldingAll()
    {
        if (_objetivos.Count == 0 || ViewController.Instance != null && ViewController.Instance.OverrideStopTracking) return null;
        (Interior? Interior, float Volume) best = (null, float.PositiveInfinity);
        foreach (var interior in _interiores)
        {
            if (!interior.ajustes.activa || interior.marcador == null) continue;
            var holdsAll = true;
            var volume = 0f;
            foreach (var target in _objetivos) holdsAll &= PuntoEnZona(interior, target.Position, out volume);
            if (holdsAll && volume < best.Volume) best = (interior, volume);
        }
        return best.Interior;
    }
}
