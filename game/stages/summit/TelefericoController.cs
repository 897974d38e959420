using KZ.Networking.Utils.Spawn;
using KZ.Online;
using Voriz;

namespace KZ.Stages.Summit;

/// <summary>A cable car: moves its pieces together along a straight line, and carries the bruisers inside.</summary>
/// <remarks>The component's own object never moves. Things that ride along belong below one of the pieces.</remarks>
public sealed partial class TelefericoController : Relayed
{
    /// <summary>The two stations, and the place where the cars meet. A missing one is at the car's own object.</summary>
    public Transform? puntoSuperior, puntoInferior, puntoDeEncuentro;

    public bool empiezaEnSuperior = true;

    /// <summary>Spawn points of enemies in the car. By default all its spawn points below the height of its own object.</summary>
    public List<KZSpawnPoint> puntosEnemigos = [];

    public bool interpolar = true, marcarComoPlataformaMovil = true, arrastrarPasajeros = true;

    /// <summary>Margin around the car's bounding box within which bruisers count as passengers; never below the floor.</summary>
    public Vector3 margenPasajeros = new(0.75f, 2.5f, 0.75f);

    /// <summary>Rate at which a passenger's speed along the cable adapts to the car's, per second.</summary>
    public float agarre = 6;

    public string etiquetaDepuracion = "";

    readonly BruiserBodies _cuerpos = new();
    Vector3 _posicion, _origen, _direccion, _direccionHorizontal, _velocidadAnterior;

    /// <summary>Current trip: length, duration, duration of easing at each end, cruising speed, and time passed.</summary>
    float _distancia, _duracion, _aceleracion, _velocidad, _tiempo;

    public bool EnMovimiento { get; private set; }
    public float VelocidadActual { get; set; }
    public Vector3 VelocidadVector => EnMovimiento ? _direccion * VelocidadActual : Vector3.Zero;
    public float TiempoRestante => EnMovimiento ? Math.Max(_duracion - _tiempo, 0) : 0;
    public Vector3 Posicion => _iniciado ? _posicion : Transform.Position;
    public Vector3 Encuentro => PlaceOf(puntoDeEncuentro);
    public Vector3 EstacionInicial => PlaceOf(empiezaEnSuperior ? puntoSuperior : puntoInferior);
    public Vector3 EstacionFinal => PlaceOf(empiezaEnSuperior ? puntoInferior : puntoSuperior);

    /// <summary>Starts a trip from the current position that takes exactly this many seconds.</summary>
    public void ViajarA(Vector3 destino, float duracion, float duracionAceleracion)
    {
        Iniciar();
        _origen = _posicion;
        _distancia = Vector3.Distance(_posicion, destino);
        if (duracion <= 0 || _distancia < 0.001f)
        {
            Teletransportar(destino);
            return;
        }
        _direccion = (destino - _origen) / _distancia;
        _direccionHorizontal = _direccion with { Y = 0 } is var level && level.Length() > 0.001f ? Vector3.Normalize(level) : default;
        _duracion = duracion;
        _aceleracion = Math.Clamp(duracionAceleracion, 0, duracion / 2);
        _velocidad = _distancia / (duracion - _aceleracion);
        _tiempo = 0;
        _velocidadAnterior = Vector3.Zero;
        EnMovimiento = true;
    }

    /// <summary>Teleports the car without its passengers, and stops it.</summary>
    public void Teletransportar(Vector3 destino)
    {
        Iniciar();
        if (Caida) return;
        EnMovimiento = false;
        VelocidadActual = 0;
        _posicion = destino;
        foreach (var part in _partes.Where(static part => part.Rides)) part.Body.Teleport(PlaceOf(part), _rotacion * part.Turn);
    }

    public bool Contiene(Vector3 punto)
    {
        Iniciar();
        var (least, most) = (_caja.Min - margenPasajeros with { Y = 0 }, _caja.Max + margenPasajeros);
        return Vector3.Clamp(punto - _posicion, least, most) == punto - _posicion;
    }

    public int ContarJugadoresVivos()
    {
        var count = 0;
        foreach (var actor in Actor.CachedActors)
            if (IsAboard(actor) && !actor.IsAI) count++;
        return count;
    }

    /// <summary>
    /// Spawn pose of an enemy. The first enemies stand on the spawn points, later ones on a spiral round them. The total is not used.
    /// </summary>
    public bool ObtenerAparicionEnemigo(int indice, int total, out Vector3 posicion, out Quaternion rotacion, out Transform? ancla)
    {
        Iniciar();
        posicion = Vector3.Zero;
        rotacion = Quaternion.Identity;
        ancla = null;
        var points = _puntosEnemigos.Count;
        if (points == 0 || _puntosEnemigos[indice % points].Live() is not { } point) return false;
        var turn = indice / points;
        var (sine, cosine) = MathF.SinCos(2.4f * turn);
        ancla = point.Transform;
        (posicion, rotacion) = (ancla.Position + new Vector3(cosine, 0, sine) * Math.Min(0.6f * turn, 1.2f), ancla.Rotation);
        return true;
    }

    public void AplicarCambioVelocidad(Actor actor, Vector3 cambio) => _cuerpos.Push(actor, cambio, PushKind.Velocity);

    public void LimpiarCacheActores() => _cuerpos.Sweep();

    protected override void OnCreated() => Iniciar();

    protected override void OnStep()
    {
        if (Caida) return;
        if (IsReplica)
        {
            FollowServer();
            return;
        }
        var tilts = Swing();
        if (!tilts && !EnMovimiento) return;
        if (EnMovimiento) Advance();
        MovePieces(tilts);
        var velocity = _direccion * VelocidadActual;
        if (arrastrarPasajeros) Carry(velocity - _velocidadAnterior, velocity);
        _velocidadAnterior = EnMovimiento ? velocity : Vector3.Zero;
    }

    Vector3 PlaceOf(Transform? point) => (point.Live() ?? Transform).Position;

    bool IsAboard(Actor actor) => BruiserBodies.PlaceOfLiving(actor) is { } hips && Contiene(hips);

    void Advance()
    {
        _tiempo = Math.Min(_tiempo + Clock.Step, _duracion);
        EnMovimiento = _tiempo < _duracion;
        var (way, speed) = Profile(_tiempo);
        (_posicion, VelocidadActual) = (_origen + _direccion * way, EnMovimiento ? speed : 0);
    }

    /// <summary>Speed follows a smoothstep at both ends; the distance is its integral.</summary>
    (float Way, float Speed) Profile(float time)
    {
        var fromEnd = Math.Min(time, _duracion - time);
        if (fromEnd >= _aceleracion) return ((time - _aceleracion / 2) * _velocidad, _velocidad);
        var u = fromEnd / _aceleracion;
        var eased = _aceleracion * _velocidad * u * u * u * (1 - u / 2);
        return (time < _duracion / 2 ? eased : _distancia - eased, _velocidad * u * u * (3 - 2 * u));
    }

    void Carry(Vector3 change, Vector3 velocity)
    {
        var grip = Math.Clamp(agarre * Clock.Step, 0, 1);
        if (change.LengthSquared() < 1e-8f && (grip <= 0 || velocity.LengthSquared() < 1e-6f)) return;
        foreach (var actor in Actor.CachedActors)
        {
            if (!IsAboard(actor)) continue;
            var slip = actor.bodyHandeler.Hips.PartRigidbody.Live() is { } hips ? hips.Velocity - velocity : Vector3.Zero;
            AplicarCambioVelocidad(actor, change - _direccionHorizontal * (grip * Vector3.Dot(slip, _direccionHorizontal)));
        }
    }
}
