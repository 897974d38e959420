using Voriz;
using Wire;

namespace KZ.Stages.Street;

/// <summary>
/// A computer-driven truck that follows a route. It keeps its distance, waits a while for bruisers in its way, and runs over those it hits
/// at speed.
/// </summary>
[Needs(typeof(Body))]
public sealed class KZCamionTrafico : Component, IVehiculoTrafico
{
    /// <summary>
    /// In metres: the steering look-ahead, the least gap to the next truck, and the height above the ground at which the detection box
    /// begins.
    /// </summary>
    const float SteeringLookAhead = 2, LeastGap = 1.5f, DetectionHeight = 0.2f;

    /// <summary>A replica extrapolates for at most so many seconds, and approaches the server's position at this rate.</summary>
    const float MaxExtrapolation = 0.25f, FollowRate = 15;

    public float aceleracion = 3, deceleracion = 10, giro = 4;

    /// <summary>Length of the detection box, and distance from the truck's origin to its front, where the box begins.</summary>
    public float distanciaFrenado = 6, morro = 5.4f;

    public Vector2 anchoAltoDeteccion = new(2.6f, 2.5f);

    /// <summary>Seconds for which the truck waits for a bruiser, and the speed at which it then creeps on.</summary>
    public float paciencia = 2.5f, velocidadImpaciente = 2.5f;

    /// <summary>Average number of random stops in a second.</summary>
    public float probabilidadFrenazo = 0.02f;

    public FloatRange duracionFrenazo = (1.5f, 3.5f);

    /// <summary>Speed from which a hit hurts, and its damage.</summary>
    public float velocidadAtropello = 4.5f, danoAtropello = 1000;

    /// <summary>Push on a victim: a factor for the truck's speed forwards, and a speed upwards in metres a second.</summary>
    public Vector2 empujon = new(1.1f, 5);

    public float radioRueda = 0.65f;
    public bool invertirGiroRuedas, encenderFaros = true;

    /// <summary>Network id, equal on every machine.</summary>
    public int idRed;

    readonly List<Vector3> _ruta = [];
    readonly List<float> _acumulado = [];
    readonly Dictionary<Actor, double> _atropellados = [];
    readonly Collider[] _hits = new Collider[BruiserColliders.MostInReach];
    Body _rb = null!;
    List<TruckWheels> _ruedas = [];
    float _largo, _s, _velocidad, _crucero, _bloqueadoPorLuchador;
    double _frenadoHasta, _tiempoRed;
    bool _enRuta, _replica;
    Vector3 _posicionRed;
    Quaternion _rotacionRed;

    /// <summary>Raised when the truck has reached the end of its route, before it is destroyed.</summary>
    public event Action<KZCamionTrafico>? OnLlega;

    public bool EnRuta => _enRuta;
    public float Velocidad => _velocidad;

    public void Arrancar(Vector3[]? ruta, float velocidad)
    {
        _ruta.Clear();
        _acumulado.Clear();
        _largo = 0;
        _enRuta = false;
        if (ruta is not { Length: >= 2 })
        {
            Log.Warning("[Street] Camion sin ruta (hacen falta 2 puntos o mas).", this);
            return;
        }
        _ruta.AddRange(ruta);
        for (var i = 0; i < ruta.Length; i++) _acumulado.Add(_largo += Vector3.Distance(ruta[Math.Max(i - 1, 0)], ruta[i]));
        _velocidad = velocidad;
        _crucero = velocidad;
        _s = 0;
        _enRuta = true;
        _rb.Teleport(ruta[0], HeadingAt(0));
    }

    public void Frenar(float duracion) => _frenadoHasta = Math.Max(_frenadoHasta, Clock.Now + duracion);
    public void Reanudar() => _frenadoHasta = 0;

    /// <summary>Makes this truck a replica, and gives it the latest state of the server's truck.</summary>
    public void AplicarRed(Vector3 posicion, Quaternion rotacion, float velocidad)
    {
        if (!_replica) _rb.Teleport(posicion, rotacion);
        _replica = true;
        _posicionRed = posicion;
        _rotacionRed = rotacion;
        _velocidad = velocidad;
        _tiempoRed = Clock.Now;
    }

    protected override void OnCreated()
    {
        _rb = Get<Body>()!;
        _ruedas = GetAllInChildren<TruckWheels>(inactive: true);
        _rb.Kinematic = true;
        _rb.Smoothed = true;
        _rb.Continuous = true;
        foreach (var lamp in GetAllInChildren<Light>(inactive: true)) lamp.GameObject.SetActive(encenderFaros);
    }

    protected override void OnStep()
    {
        if (_replica) FollowServer();
        else if (_enRuta) FollowRoute();
    }

    protected override void OnFrame()
    {
        foreach (var axle in _ruedas) axle.speed = _velocidad / radioRueda * Maths.ToDegrees * (invertirGiroRuedas ? -1 : 1);
    }

    protected override void OnContactBegan(Contact contact)
    {
        if (!NetworkServer.active || _velocidad < velocidadAtropello) return;
        if (contact.Other.GetInParents<Actor>() is not { } victim || victim.actorState == Actor.ActorState.Dead) return;
        if (victim.statusHandeler == null || _atropellados.TryGetValue(victim, out var spared) && Clock.Now < spared) return;
        _atropellados[victim] = Clock.Now + 1;
        victim.statusHandeler.AddDamage(InteractableObject.Damage.Object, danoAtropello, GameObject);
        if (contact.OtherBody.Live() is { Kinematic: false } part)
            part.Push(Transform.Forward * (_velocidad * empujon.X) + Vector3.UnitY * empujon.Y, PushKind.Velocity);
    }

    void FollowRoute()
    {
        if (probabilidadFrenazo > 0 && Dice.Shared.Chance(Clock.Step * probabilidadFrenazo)) Frenar(duracionFrenazo.Draw(Dice.Shared));
        var wanted = TargetSpeed();
        _velocidad = Maths.MoveTowards(_velocidad, wanted, Clock.Step * (wanted > _velocidad ? aceleracion : deceleracion));
        _s += _velocidad * Clock.Step;
        if (_s >= _largo)
        {
            _enRuta = false;
            SafeCall.Raise(OnLlega, this);
            GameObject.Destroy();
            return;
        }
        _rb.MoveTo(Punto(_s));
        _rb.TurnTo(Quaternion.Slerp(_rb.Rotation, HeadingAt(_s), 1 - MathF.Exp(-Clock.Step * giro)));
    }

    void FollowServer()
    {
        var driven = _velocidad * Math.Min((float)(Clock.Now - _tiempoRed), MaxExtrapolation);
        var share = 1 - MathF.Exp(-FollowRate * Clock.Step);
        _rb.MoveTo(Vector3.Lerp(_rb.Position, _posicionRed + Vector3.Transform(Vector3.UnitZ, _rotacionRed) * driven, share));
        _rb.TurnTo(Quaternion.Slerp(_rb.Rotation, _rotacionRed, share));
    }

    float TargetSpeed()
    {
        if (Clock.Now < _frenadoHasta) return 0;
        var (gap, blocked) = LookAhead();
        var cruise = _crucero * Math.Clamp((gap - LeastGap) / Math.Max(distanciaFrenado - LeastGap, 0.1f), 0, 1);
        _bloqueadoPorLuchador = blocked ? _bloqueadoPorLuchador + Clock.Step : 0;
        if (!blocked) return cruise;
        return _bloqueadoPorLuchador < paciencia ? 0 : Math.Min(cruise, velocidadImpaciente);
    }

    /// <summary>Free distance to the next truck, infinite without one, and whether a conscious bruiser is in the way.</summary>
    (float Gap, bool Blocked) LookAhead()
    {
        var gap = float.PositiveInfinity;
        var blocked = false;
        if (distanciaFrenado <= 0) return (gap, blocked);
        var place = Transform.Position;
        var ahead = Transform.Forward;
        var half = new Vector3(anchoAltoDeteccion, distanciaFrenado) / 2;
        var centre = place + ahead * (morro + half.Z) + Vector3.UnitY * (half.Y + DetectionHeight);
        foreach (var hit in _hits.AsSpan(0, Physics.OverlapBox(centre, half, Transform.Rotation, _hits, layers: ~0)))
        {
            if (hit.Transform == Transform || hit.Transform.IsBelow(Transform)) continue;
            if (hit.GetInParents<KZCamionTrafico>() != null)
                gap = Math.Min(gap, Math.Max(Vector3.Dot(ahead, hit.ClosestPoint(place) - place) - morro, 0));
            else if (!blocked) blocked = hit.GetInParents<Actor>().Live() is { IsLimp: false };
        }
        return (gap, blocked);
    }

    int SegmentAt(float distance)
    {
        var segment = 0;
        while (segment < _ruta.Count - 2 && distance >= _acumulado[segment + 1]) segment++;
        return segment;
    }

    Vector3 Punto(float distance)
    {
        var i = SegmentAt(distance);
        var length = _acumulado[i + 1] - _acumulado[i];
        return Vector3.Lerp(_ruta[i], _ruta[i + 1], length > 1e-4f ? Math.Clamp((distance - _acumulado[i]) / length, 0, 1) : 0);
    }

    Quaternion HeadingAt(float distance)
    {
        var i = SegmentAt(Math.Min(distance + SteeringLookAhead, _largo));
        var way = (_ruta[i + 1] - _ruta[i]) with { Y = 0 };
        return Maths.LookRotation(way.LengthSquared() > 1e-4f ? way : Transform.Forward, Vector3.UnitY);
    }
}
