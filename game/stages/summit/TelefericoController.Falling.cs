namespace KZ.Stages.Summit;

// Broken supports: the car swings about the remaining one, or falls.
partial class TelefericoController
{
    const float SwingSeconds = 4, LooseMass = 20, FallingMass = 10, MainMass = 400;

    /// <summary>Whether hits damage the supports.</summary>
    public bool soportesActivos;

    /// <summary>Greatest tilt of the car, in degrees.</summary>
    public float inclinacionMaxima = 20;

    /// <summary>Seconds from a fall until the pieces are deactivated.</summary>
    public float limpiarTrasCaida = 15;

    List<TelefericoSoporte> _soportes = [];

    /// <summary>Centre of each support, relative to the position of the level car.</summary>
    Vector3[] supportOffsets = [];

    Quaternion _rotacion = Quaternion.Identity, _rotacionObjetivo = Quaternion.Identity;
    Vector3 _pivoteGiro;
    float? _tiempoGiro;
    double? _tiempoCaida;

    public event Action<TelefericoController>? AlCaer;

    public bool Caida { get; private set; }
    public IReadOnlyList<TelefericoSoporte> Soportes => _soportes;
    public int SoportesRotos => _soportes.Count(static support => support != null && support.Roto);

    /// <summary>Called by a support that has broken.</summary>
    public void RomperSoporte(TelefericoSoporte soporte)
    {
        Iniciar();
        if (Caida) return;
        Soltar(soporte.Get<Body>(), soporte.Transform.Position);
        if (!soporte.sostiene) return;
        var left = _soportes.FindIndex(static other => other != null && other is { sostiene: true, Roto: false, ActiveAndEnabled: true });

        // Network records contain the tilt without its pivot, so a replica needs the pivot too.
        if (left >= 0) _pivoteGiro = supportOffsets[left];
        if (IsReplica) return;
        if (left >= 0) Inclinar();
        else Caer();
    }

    /// <summary>Drops the car. Its pieces fall together, joined to the largest one.</summary>
    public void Caer()
    {
        Iniciar();
        if (Caida) return;
        var velocity = VelocidadVector;
        Caida = true;
        EnMovimiento = false;
        VelocidadActual = 0;
        var bodies = _partes.Where(static part => part.Rides).Select(static part => part.Body).ToList();
        var main = bodies.Where(static body => body.GameObject.Active).MaxBy(VolumeOf);
        foreach (var body in bodies) LetFall(body, FallingMass, velocity);
        foreach (var body in bodies.Where(body => body != main && body.GameObject.Active))
            body.GameObject.Add<FixedJoint>(joint => (joint.Connected, joint.Collides) = (main, false));
        if (main != null) (main.Mass, main.Spin) = (Math.Max(main.Mass, MainMass), Dice.Shared.Direction() * 0.8f);
        _tiempoCaida = Clock.Now + limpiarTrasCaida;
        etiquetaDepuracion = "caida";
        SafeCall.Raise(AlCaer, this);
    }

    protected override void OnFrame()
    {
        if (!(Clock.Now >= _tiempoCaida)) return;
        _tiempoCaida = null;
        foreach (var part in _partes) part.Body.Live()?.GameObject.SetActive(false);
    }

    static float VolumeOf(Body body) => body.Get<Collider>().Live()?.Bounds.Size is { } size ? size.X * size.Y * size.Z : 0;

    static void LetFall(Body body, float leastMass, Vector3 velocity)
    {
        body.Drag = 0;
        body.SpinDrag = 0.05f;
        body.Mass = Math.Max(body.Mass, leastMass);
        var missesGround = !Physics.Collide(body.GameObject.Layer, 0);
        foreach (var collider in body.GetAllInChildren<Collider>(inactive: true))
        {
            if (collider is MeshCollider hull) hull.Convex = true;
            if (missesGround && !collider.Trigger) collider.GameObject.Layer = 0;
        }
        body.Continuous = true;
        body.Smoothed = true;
        body.Kinematic = false;
        body.UsesGravity = true;
        body.Velocity = velocity;
    }

    void FindSupports()
    {
        _soportes = GetAllInChildren<TelefericoSoporte>(inactive: true);
        supportOffsets = [.. _soportes.Select(support => support.CentroMundo - _posicion)];
        foreach (var support in _soportes) support.cabina = this;
    }

    void Soltar(Body? body, Vector3 point)
    {
        if (PartOf(body) is not { IsLoose: false } part) return;
        part.IsLoose = true;
        LetFall(part.Body, LooseMass, VelocidadVector);
        part.Body.PushAt(2 * (Dice.Shared.Direction() + Vector3.UnitY), point, PushKind.Velocity);
    }

    /// <summary>Tilts the car about the direction of the cable, until it hangs below the pivot.</summary>
    void Inclinar()
    {
        var cable = (PlaceOf(puntoSuperior) - PlaceOf(puntoInferior)) with { Y = 0 };
        var axis = cable.LengthSquared() > 1e-4f ? Vector3.Normalize(cable) : Vector3.UnitX;
        var hanging = Maths.OnPlane(-_pivoteGiro, axis);
        var angle = hanging.LengthSquared() > 1e-4f ? Math.Min(Maths.Angle(hanging, -Vector3.UnitY), inclinacionMaxima) : 0;
        var forwards = Vector3.Dot(axis, Vector3.Cross(hanging, -Vector3.UnitY)) >= 0;
        _rotacionObjetivo = Maths.AxisAngle(axis, forwards ? angle : -angle);
        _tiempoGiro = 0;
    }

    /// <summary>Advances the damped swing, which always starts level. Returns false when there is none.</summary>
    bool Swing()
    {
        if ((_tiempoGiro += Clock.Step) is not { } time) return false;
        _rotacion = Quaternion.Slerp(Quaternion.Identity, _rotacionObjetivo, 1 - MathF.Exp(-2.5f * time) * MathF.Cos(5 * time));
        if (time > SwingSeconds) (_rotacion, _tiempoGiro) = (_rotacionObjetivo, null);
        return true;
    }
}
