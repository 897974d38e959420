using Voriz;

namespace KZ.Game;

/// <summary>
/// The further skills of a computer bruiser: it climbs, catches edges, frees itself and hunts in a pack. Each stage switches on what it
/// supports.
/// </summary>
public sealed partial class KZIATrepar
{
    /// <summary>The phases of a climb: none, down a link, up to the wall, reaching for a hold, pulling up, and over the top.</summary>
    public enum FaseTrepar { Nada, Bajando, Acercar, Alcanzar, Tirar, Soltar }

    /// <summary>The seconds that each phase may take.</summary>
    const float TiempoBajar = 2.5f, TiempoAcercar = 1.5f, TiempoAlcanzar = 2.5f, TiempoTirar = 4, TiempoSoltar = 2.5f;

    /// <summary>The seconds without progress after which the bruiser climbs the obstacle.</summary>
    const float SinAvanceMaximo = 2;

    [KeptOnReset("a sum over the whole process")] public static readonly ProfilerMarker MarcaTrepar = new("KZ.Trepar");

    readonly Actor _actor;
    readonly ControlHandeler_Computer _control;
    readonly SphereCollider _asidero;
    readonly NavPath path = new();
    readonly RayHit[] hits = new RayHit[8];

    /// <summary>The end of the climb, and the horizontal direction to it.</summary>
    Vector3 _salida, _direccion;

    Vector3 _ultimaMedida;
    float _tiempo, _esperaReintento, _sinAvance;
    double _proximaMedida, _proximoSalto, _proximaCaida;
    bool _porEnlace, _agenteListo;

    public KZIATrepar(Actor actor, ControlHandeler_Computer control)
    {
        _actor = actor;
        _control = control;
        _asidero = new GameObject("Asidero IA", actor.Transform) { Layer = Layers.Find("Ignore All") }
            .Add<SphereCollider>(static hold => (hold.Radius, hold.Trigger) = (0.05f, true));
    }

    /// <summary>Whether computer bruisers get this helper, and carriers agree on one throw point.</summary>
    public static bool MapaActivo { get; set; }

    /// <summary>Whether computer bruisers drown in water.</summary>
    public static bool SinNadar { get; set; }

    /// <summary>Whether computer bruisers free themselves, surround their victim and throw it together.</summary>
    public static bool Avanzada { get; set; }

    /// <summary>Whether computer bruisers jump over gaps, and steer back to the navigation mesh in the air.</summary>
    public static bool CaidaAmplia { get; set; }

    /// <summary>Statistics: jumps over gaps, launches out of a fall, and teleports of stuck bruisers.</summary>
    public static int Saltos { get; private set; }
    public static int Rescates { get; private set; }
    public static int Colocaciones { get; private set; }

    /// <summary>The layers that a bruiser can stand on and climb.</summary>
    public static int WorldLayers => ~Layers.Mask("Actor", "Ball", "Ignore All", "Ball Only", "Kill Volume");

    public FaseTrepar Fase { get; private set; }

    /// <summary>The number of climbs that have succeeded.</summary>
    public int Escaladas { get; private set; }

    /// <summary>Whether the hands are busy with a climb.</summary>
    public bool Activa => Fase >= FaseTrepar.Acercar;

    public bool Tirando => Fase == FaseTrepar.Tirar;

    /// <summary>
    /// The point that the bruiser chases. Null while it cheers over a corpse: it isn't stuck then, and must not leap after the corpse.
    /// </summary>
    Transform? Interest => _actor.targetingHandeler.currentTargetActor.Live() is { actorState: not Actor.ActorState.Dead }
        ? _actor.targetingHandeler.actorIntrest
        : null;

    BodyHandeler Cuerpo => _actor.bodyHandeler;
    NavAgent Agent => Cuerpo.agent;
    Vector3 PosBola => Cuerpo.Ball.Position;
    bool HoldsAny => Cuerpo.leftGrabJoint != null || Cuerpo.rightGrabJoint != null;
    bool LlevaAlguien => Cuerpo.leftGrabJoint != null && Cuerpo.rightGrabJoint != null && !Activa;

    /// <summary>Runs a step of the helper. True when it has steered, and the driver must not.</summary>
    public bool DirectionCheck()
    {
        using var timed = MarcaTrepar.Begin();
        if (SinNadar && (_ahogandose || EnAgua))
        {
            Ahogarse();
            return true;
        }
        if (Avanzada)
        {
            Desatascar();
            ColocarSiAtascado();
        }
        if (CaidaAmplia) Flotar();
        if (_esperaReintento > 0) _esperaReintento -= Clock.Step;
        if (!Activa) BuscarMotivo();
        if (Fase == FaseTrepar.Nada) return false;
        Climb();
        return Fase != FaseTrepar.Nada;
    }

    void BuscarMotivo()
    {
        if (LlevaAlguien || _esperaReintento > 0)
        {
            if (LlevaAlguien && Agent.Link is not null) LeaveLink();
            return;
        }
        if (!_agenteListo && Agent.OnMesh)
        {
            _agenteListo = true;
            Agent.CrossesLinks = false;
            Agent.SetAreaCost(NavArea.Avoided, 6);
        }
        if (Fase != FaseTrepar.Nada) return;

        if (Agent.Link is var (start, end, area))
        {
            TakeLink(start, end, area);
        }
        else if (BuscarCaida() || BuscarSaltoHueco() || BuscarAtasco())
        {
            _porEnlace = false;
            Empezar(FaseTrepar.Alcanzar);
        }
    }

    /// <summary>Whether the bruiser is falling past an edge that it can catch.</summary>
    bool BuscarCaida()
    {
        if (_control.onGround || KZTrawlerOleadas.Instancia != null || !IsDue(ref _proximaCaida, 0.1f)) return false;
        if (!NavMesh.NearestPoint(PosBola + Vector3.UnitY * 1.2f, CaidaAmplia ? 6 : 1.8f, out var floor)) return false;
        if (PosBola.Y > floor.Position.Y - 0.3f) return false;
        // A bruiser that has jumped down from a ledge and is about to land must not turn round and climb it again.
        if (NavMesh.NearestPoint(PosBola, 1, out var below) && below.Position.Y < PosBola.Y) return false;
        AimAt(floor.Position);
        if (!CaidaAmplia) return true;

        var target = _salida;
        if (NavMesh.NearestEdge(floor.Position, out var edge))
        {
            var inward = Plano(edge.Normal);
            AimAt(edge.Position + inward * 0.3f);
            target = edge.Position - inward * 0.35f - Vector3.UnitY * 0.2f;
        }
        Lanzarse(target, 10);
        Rescates++;
        return true;
    }

    /// <summary>Jumps over a gap to an enemy nearby when no path leads any closer.</summary>
    bool BuscarSaltoHueco()
    {
        if (!CaidaAmplia || !_control.onGround || !IsDue(ref _proximoSalto, 0.5f) || Interest == null || !Agent.OnMesh) return false;
        var target = Interest.Position;
        if (DistanceTo(target) is > 8.5f or < 1.6f || target.Y < PosBola.Y - 1.5f) return false;
        if (!NavMesh.NearestPoint(target, 2.5f, out var landing)) return false;
        if (!NavMesh.FindPath(Agent.Transform.Position, landing.Position, path)) return false;
        if (path.Status == NavPathStatus.Complete || path.Count == 0 || DistanceTo(path[^1]) > 1.5f) return false;

        _proximoSalto = Clock.StepNow + 2.5;
        AimAt(landing.Position);
        Lanzarse(_salida, 9);
        Saltos++;
        return true;
    }

    /// <summary>Whether the bruiser has been stuck for long in front of a ledge. At any other obstacle it hops.</summary>
    bool BuscarAtasco()
    {
        const float Sample = 0.5f;
        if (Interest == null) _sinAvance = 0;
        if (Interest == null || !IsDue(ref _proximaMedida, Sample)) return false;
        var target = Interest.Position;
        var stays = _control.onGround && Vector3.DistanceSquared(PosBola, _ultimaMedida) < 0.12f;
        var outOfReach = DistanceTo(target) > 1.2f || target.Y > Cuerpo.Chest.Position.Y + 0.9f;
        _ultimaMedida = PosBola;
        _sinAvance = stays && outOfReach ? _sinAvance + Sample : 0;
        if (_sinAvance < SinAvanceMaximo) return false;

        _sinAvance = 0;
        if (AimAtLedge(Plano(target - PosBola))) return true;
        _esperaReintento = 1;
        _control.Jump();
        return false;
    }

    void AimAt(Vector3 exit) => (_salida, _direccion) = (exit, Plano(exit - PosBola));

    bool AimAtLedge(Vector3 direction)
    {
        if (!BuscarRepisa(PosBola, direction, out var ledge)) return false;
        _salida = ledge + direction * 0.3f;
        _direccion = direction;
        return true;
    }

    /// <summary>Finds the top of an obstacle that the hands can reach, by raycasts from above at growing distances.</summary>
    bool BuscarRepisa(Vector3 from, Vector3 direction, out Vector3 ledge)
    {
        foreach (var reach in (ReadOnlySpan<float>)[0.4f, 0.6f, 0.8f, 1, 1.2f])
        {
            if (FeelDown(from + direction * reach + Vector3.UnitY * 3, 3) is not { } hit) continue;
            var height = hit.Point.Y - from.Y;
            var size = hit.Collider.Bounds.Extents;
            var isRail = Avanzada && height is > -0.25f and <= 0.5f && Math.Min(size.X, Math.Min(size.Y, size.Z)) < 0.3f;
            if (height is not (> 0.5f and < 2.6f) && !isRail) continue;
            ledge = hit.Point;
            return true;
        }
        ledge = from;
        return false;
    }

    RayHit? FeelDown(Vector3 from, float depth)
    {
        if (!Avanzada) return Physics.Ray(from, -Vector3.UnitY, out var first, depth, WorldLayers) ? first : null;
        RayHit? nearest = null;
        foreach (var hit in hits.AsSpan(0, Physics.SphereCast(from, 0.1f, -Vector3.UnitY, hits, depth, WorldLayers)))
            // A cast that starts inside a collider has met a wall, not a ledge.
            if (hit.Distance > 0 && !(nearest?.Distance <= hit.Distance)) nearest = hit;
        return nearest;
    }

    /// <summary>Launches the bruiser along an arc whose top lies a little above both ends.</summary>
    void Lanzarse(Vector3 destination, float fastest)
    {
        var height = destination.Y - PosBola.Y;
        var gravity = Math.Max(Math.Abs(Physics.Gravity.Y), 5);
        var up = Math.Min(MathF.Sqrt(2 * gravity * Math.Max(height + 0.8f, 0.8f)), 11);
        var flight = (up + MathF.Sqrt(Math.Max(up * up - 2 * gravity * height, 0))) / gravity;
        var speed = Math.Min(DistanceTo(destination) / Math.Max(flight, 0.2f), fastest);
        Cuerpo.SetVelocity(Maths.Direction(Plano2(destination - PosBola)) * speed + Vector3.UnitY * up);
    }

    void LeaveLink()
    {
        Agent.CompleteLink();
        Cuerpo.ResetAgent();
    }

    /// <summary>The horizontal distance from the ball to a point.</summary>
    float DistanceTo(Vector3 point) => Plano2(point - PosBola).Length();

    /// <summary>The horizontal direction of a vector; forward for one that has none.</summary>
    static Vector3 Plano(Vector3 vector) => Plano2(vector).LengthSquared() > 0.0001f ? Vector3.Normalize(Plano2(vector)) : Vector3.UnitZ;

    /// <summary>The horizontal part of a vector.</summary>
    static Vector3 Plano2(Vector3 vector) => vector with { Y = 0 };

    /// <summary>Whether an interval has passed since the last time that this was true.</summary>
    static bool IsDue(ref double next, float interval)
    {
        if (Clock.StepNow < next) return false;
        next = Clock.StepNow + interval;
        return true;
    }

    internal static void ReiniciarEstaticos()
    {
        MapaActivo = SinNadar = Avanzada = CaidaAmplia = false;
        Saltos = Rescates = Colocaciones = 0;
    }
}
