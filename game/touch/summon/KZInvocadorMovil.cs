using KZ.Data.Loading;
using KZ.Game;
using KZ.Gamemodes;
using KZ.MobileControls;
using KZ.Networking.Messages;
using KZ.UI;
using KZ.UI.Menu;
using Skein.Contexts;
using Skein.Messaging;
using Voriz;
using static KZ.Networking.Messaging.MessageCodes;

namespace KZ.Movil;

/// <summary>
/// The summon bar of phones: drops toys and sparring partners into a melee or free mode match on this machine. The summon button of the
/// touch controls opens it.
/// </summary>
public sealed partial class KZInvocadorMovil : Component
{
    const float SecondsBetweenChecks = 0.25f, SecondsBetweenUses = 0.35f, Ahead = 2.5f;

    /// <summary>The least distance on the level at which nothing falls on the player's head.</summary>
    const float Beside = 1.5f;

    /// <summary>
    /// How far a point may be above the navigation mesh, for instance on a bruiser's head, and outside its border, where things would slip
    /// off the edge.
    /// </summary>
    const float AboveFloor = 2, BesideFloor = 0.1f;

    /// <summary>The largest difference in height between a player's hips and ground on the same level.</summary>
    const float SameLevel = 1.2f;

    static KZInvocadorMovil? _instancia;

    SpawnInfo[]? _lista;
    bool _abierta;
    float _t;
    double _proximaComprobacion, _proximoUso;
    TouchActionButton? _boton;

    /// <summary>Whether the bar, and the button that opens it, can be shown.</summary>
    public static bool Disponible { get; private set; }

    /// <summary>Creates the bar on phones, once.</summary>
    public static void Crear()
    {
        if (!KZPlataforma.EsMovil || _instancia != null) return;
        var canvas = MenuKit.PersistentCanvas("KZ Invocador", SortingOrders.SummonMenu);
        _instancia = canvas.GameObject.Add<KZInvocadorMovil>();
        _instancia.Construir(canvas);
    }

    public void Alternar()
    {
        if (_abierta) Cerrar();
        else Abrir();
    }

    public void Abrir()
    {
        if (!Disponible) return;
        RehacerCeldas();
        Colocar();
        _abierta = true;
        _barra.GameObject.SetActive(true);
        _fuera.GameObject.SetActive(true);
    }

    public void Cerrar()
    {
        _abierta = false;
        _fuera.GameObject.SetActive(false);
    }

    /// <summary>Requests a thing of the stage's spawn list from the server. Requests that follow too quickly are ignored.</summary>
    public void Invocar(int id)
    {
        if (Clock.RealNow < _proximoUso || _lista is not { } list || id < 0 || id >= list.Length) return;
        _proximoUso = Clock.RealNow + SecondsBetweenUses;
        NetMessenger.SendAsClient(NET_SPAWN_OBJECT, new NetSpawnObjectMessage(id, PosicionDelante() + list[id].Offset, false));
    }

    /// <summary>
    /// The spawn position: on the ground in front of the player, or beside the player at an edge. Without a player, it is where the camera
    /// looks.
    /// </summary>
    public static Vector3 PosicionDelante()
    {
        var camera = Camera.Main;
        var forward = camera != null ? camera.Transform.Forward with { Y = 0 } : Vector3.Zero;
        forward = forward.LengthSquared() > 1e-10f ? Vector3.Normalize(forward) : Vector3.UnitZ;

        var at = Vector3.Zero;
        var player = Actor.CachedActors.Find(static actor => actor != null && actor.ControlledBy != Actor.ControlledTypes.AI
            && actor.actorState != Actor.ActorState.Dead && actor.bodyHandeler.Live() is { Hips: not null });
        if (player != null)
        {
            at = player.bodyHandeler.Hips.Position;
            var right = new Vector3(forward.Z, 0, -forward.X);
            ReadOnlySpan<Vector3> ways = [forward, right, -right, -forward];
            foreach (var way in ways)
                if (GroundAt(at + way * Ahead) is var beside && Math.Abs(beside.Y - at.Y) < SameLevel && HasFloor(beside)) return beside;
            // On a narrow deck, and high in a jump, the way there goes to the deck's edge.
            foreach (var way in ways)
                if (NavMesh.NearestPoint(at + way * Ahead, float.PositiveInfinity, out var edge)
                    && ((edge.Position - at) with { Y = 0 }).Length() > Beside) return edge.Position;
            at += forward * Ahead;
        }
        else if (camera != null && Physics.Ray(camera.Transform.Position, camera.Transform.Forward, out var seen, 80))
        {
            at = seen.Point;
        }
        at = GroundAt(at);
        return !HasFloor(at) && NavMesh.NearestPoint(at, float.PositiveInfinity, out var floor) ? floor.Position : at;
    }

    /// <summary>Whether things that are dropped at a point land on walkable ground.</summary>
    public static bool HasFloor(Vector3 point) =>
        NavMesh.NearestPoint(point, AboveFloor, out var floor) && ((point - floor.Position) with { Y = 0 }).Length() < BesideFloor;

    static Vector3 GroundAt(Vector3 point) => Physics.Ray(point + Vector3.UnitY * 3, -Vector3.UnitY, out var ground, 12) ? ground.Point : point;

    /// <summary>Whether the current match allows summoning, and no pause or window covers it.</summary>
    static bool DebeVerse() =>
        GameManagerNew.Instance.Live()?.ActiveGameMode is { ModeType: GameModeEnum.Libre or GameModeEnum.Melee }
        && NetMemberContext.LocalHostedGame && !PauseManager.IsPaused
        && !TouchControlsLayoutEditor.IsOpen && !KZPanelGraficosMovil.EstaAbierto;

    protected override void OnEnabled() => Scenes.Loaded += OnSceneLoaded;

    protected override void OnDisabled() => Scenes.Loaded -= OnSceneLoaded;

    protected override void OnFrame()
    {
        if (Clock.RealNow >= _proximaComprobacion) Comprobar();
        if (_abierta) Colocar();
        Animar();
    }

    void Comprobar()
    {
        _proximaComprobacion = Clock.RealNow + SecondsBetweenChecks;
        Disponible = DebeVerse();
        if (!Disponible && _abierta) Cerrar();
        _boton = MobileTouchControls.Instance.Live()?.summonButton;
        if (_boton != null) _boton.alPulsar ??= Alternar;
    }

    // Creating the icons takes a moment, so it happens behind the loading screen.
    void OnSceneLoaded(Scene scene, LoadMode mode)
    {
        Comprobar();
        if (Disponible) RehacerCeldas();
    }

    internal static void ResetStatics() => (Disponible, _instancia) = (false, null);
}
