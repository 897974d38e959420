namespace KZ.Vehiculos;

// The vehicle model: gearbox, steering, suspension, tyres, and the assists that keep the lorry on its wheels.
partial class KZCamionManejable
{
    const int TelemetryAxles = 8;

    /// <summary>Speeds in metres a second, below which the gear can change, and below which a wheel holds the lorry still.</summary>
    const float Crawling = 0.4f, Standing = 0.05f;

    /// <summary>Demand of the pedals on the wheels in one physics step.</summary>
    /// <param name="Drive">Newtons of drive for each driven wheel.</param>
    /// <param name="Driven">Number of driven wheels.</param>
    readonly record struct Pedals(float Throttle, float Brake, float Drive, int Driven);

    /// <summary>Engine power in watts, greatest driving force, and engine braking force, in newtons.</summary>
    public float potencia = 320_000, fuerzaTraccionMax = 65_000, frenoMotor = 6500;

    public float velocidadMax = 25, velocidadAtrasMax = 7;

    /// <summary>Seconds for which the opposite direction must be held near standstill before the gear changes.</summary>
    public float esperaCambioSentido = 0.15f;

    /// <summary>Braking force as a share of the grip, rolling resistance coefficient, and drag coefficient times area.</summary>
    public float frenoMax = 0.9f, resistenciaRodadura = 0.012f, cdArea = 6;

    /// <summary>
    /// Tyre model: friction, stiffness and shape of the slip curve, and the grip factor of all wheels but the front ones.
    /// </summary>
    public float agarre = 1.15f, rigidezDeriva = 11, formaDeriva = 1.35f, agarreTraseroExtra = 1.3f;

    /// <summary>
    /// Full steering lock in degrees at standstill and at top speed, and the steering rate into a bend and out of it, in full locks a
    /// second.
    /// </summary>
    public float giroRuedaMax = 45, giroRuedaAltaVelocidad = 22, rapidezVolante = 5, rapidezVolanteRetorno = 7;

    /// <summary>Suspension travel, its compression at rest, the damping ratio, and the share of the anti-roll bar.</summary>
    public float recorridoSuspension = 0.3f, compresionEstatica = 0.12f, amortiguacion = 0.4f, barraEstabilizadora = 0.6f;

    /// <summary>Driving assists: into bends, against rolling over, and in the air for levelling and against tumbling.</summary>
    public float asistenciaGiro = 0.6f, antivuelco = 4, estabilizacionAire = 2.5f, amortiguacionAire = 2;

    /// <summary>Telemetry for tuning: the load of each axle, its mean slip angle in degrees, and whether it slides.</summary>
    public readonly float[] telCarga = new float[TelemetryAxles], telDeriva = new float[TelemetryAxles];

    public readonly bool[] telSatura = new bool[TelemetryAxles];
    public float telAcelerador, telGiro, telAnguloRuedas, depAcel;

    /// <summary>Number of physics steps so far, and of those with a wheel on the ground.</summary>
    public int depPasos, depSuelo;

    readonly RayHit[] _impactos = new RayHit[32];
    float _giroActual, _anguloRuedas, _tiempoCambio;
    bool _reversa;

    /// <summary>Forward speed in the last physics step.</summary>
    public float Velocidad { get; private set; }

    public bool EnReversa => _reversa;

    /// <summary>Selects the forward gear, and centres the steering.</summary>
    public void ReiniciarCaja()
    {
        _reversa = false;
        _tiempoCambio = 0;
        _giroActual = 0;
    }

    /// <summary>Applies the forces of one physics step. Pedal and steering run from -1 to 1.</summary>
    public void Conducir(float pedal, float giro, float dt)
    {
        var up = Transform.DirectionToWorld(_arribaLocal);
        var ahead = Maths.Direction(Maths.OnPlane(Frente, up));
        Velocidad = Vector3.Dot(ahead, _rb.Velocity);
        var (throttle, brake) = ShiftGear(pedal, dt);
        Steer(giro, dt);
        telAcelerador = pedal;
        telGiro = giro;
        telAnguloRuedas = _anguloRuedas;
        depPasos++;
        if (ejes.Length == 0) return;

        var pedals = DistributeDrive(throttle, brake);
        var grounded = false;
        for (var i = 0; i < ejes.Length; i++) grounded |= ejes[i] != null && ApplyAxle(i, up, ahead, pedals, dt);
        if (grounded) AssistOnGround(up, dt);
        else AssistInAir(up, dt);

        var level = Maths.OnPlane(_rb.Velocity, up);
        if (level.LengthSquared() > 0.01f) _rb.Push(-level * (level.Length() * cdArea * 0.6f * dt), PushKind.Impulse);
        if (grounded) depSuelo++;
        if (_bisagraVolante != null) (_bisagraVolante.Spring, _bisagraVolante.UseSpring) = (new HingeSpring(50, 2, _giroActual * -120), true);
        ActualizarRuedas();
    }

    /// <summary>Gearbox: a pedal pressed against the direction of the gear brakes, until the gear changes near standstill.</summary>
    (float Throttle, float Brake) ShiftGear(float pedal, float dt)
    {
        var opposed = pedal != 0 && pedal < 0 != _reversa;
        _tiempoCambio = opposed && MathF.Abs(Velocidad) < Crawling ? _tiempoCambio + dt : 0;
        if (_tiempoCambio > 0 && _tiempoCambio >= esperaCambioSentido) (_reversa, _tiempoCambio) = (pedal < 0, 0);
        return opposed ? (0, MathF.Abs(pedal)) : (MathF.Abs(pedal), 0);
    }

    void Steer(float giro, float dt)
    {
        var tighter = giro * _giroActual >= 0 && MathF.Abs(giro) >= MathF.Abs(_giroActual);
        _giroActual = Maths.MoveTowards(_giroActual, giro, (tighter ? rapidezVolante : rapidezVolanteRetorno) * dt);
        _anguloRuedas = _giroActual * float.Lerp(giroRuedaMax, giroRuedaAltaVelocidad, Math.Clamp(MathF.Abs(Velocidad) / velocidadMax, 0, 1));
    }

    Pedals DistributeDrive(float throttle, float brake)
    {
        var driven = 0;
        var speed = MathF.Abs(Velocidad);
        foreach (var axle in ejes) driven += axle != null && axle != ejeDelantero ? 2 : 0;
        driven = Math.Max(driven, 1);
        var force = speed < (_reversa ? velocidadAtrasMax : velocidadMax)
            ? throttle * Math.Min(fuerzaTraccionMax, potencia / Math.Max(speed, 1)) : 0;
        depAcel = force / Math.Max(_masaTotal, 1);
        return new Pedals(throttle, brake, (_reversa ? -force : force) / driven, driven);
    }

    /// <summary>Applies suspension and tyre forces of one axle. Returns whether the axle touches the ground.</summary>
    bool ApplyAxle(int axle, Vector3 up, Vector3 ahead, Pedals pedals, float dt)
    {
        var steered = ejes[axle] == ejeDelantero;
        var along = steered ? Vector3.Transform(ahead, Maths.AxisAngle(up, _anguloRuedas)) : ahead;
        var middle = ejes[axle]!.Position;
        var half = Transform.DirectionToWorld(_ejeGiroLocal) * _mediaVia[axle];
        var (left, right) = (Muelle(middle - half, up, 2 * axle, dt), Muelle(middle + half, up, 2 * axle + 1, dt));
        if (left.Load > 0 && right.Load > 0)
        {
            var bar = barraEstabilizadora * _k * (left.Compression - right.Compression);
            _rb.PushAt(up * (bar * dt), middle - half, PushKind.Impulse);
            _rb.PushAt(up * (-bar * dt), middle + half, PushKind.Impulse);
            (left.Load, right.Load) = (Math.Max(left.Load + bar, 0), Math.Max(right.Load - bar, 0));
        }

        var rolling = 0f;
        var slip = 0f;
        var slides = false;
        for (var side = 0; side < 2; side++)
        {
            var (mount, load) = side == 0 ? (middle - half, left.Load) : (middle + half, right.Load);
            var contact = mount - up * (radioRueda + _ext[2 * axle + side]);
            rolling += Vector3.Dot(along, _rb.VelocityAt(contact)) / 2;
            if (load <= 0) continue;
            var tyre = ApplyTyre(contact, along, Vector3.Cross(up, along), load, steered, pedals, dt);
            slip += tyre.Slip * Maths.ToDegrees / 2;
            slides = slides || tyre.Slides;
        }
        _rodado[axle] = (_rodado[axle] + rolling / Math.Max(radioRueda, 0.2f) * Maths.ToDegrees * dt) % 360;
        if (axle < TelemetryAxles)
        {
            telCarga[axle] = left.Load + right.Load;
            telDeriva[axle] = slip;
            telSatura[axle] = slides;
        }
        return left.Load + right.Load > 0;
    }

    (float Load, float Compression) Muelle(Vector3 mount, Vector3 up, int wheel, float dt)
    {
        _ext[wheel] = recorridoSuspension;
        if (!Rayo(mount, -up, recorridoSuspension + radioRueda + 0.15f, out var distance)) return default;
        var extension = Math.Min(distance - radioRueda, recorridoSuspension);
        var compression = recorridoSuspension - extension;
        var load = Math.Max(_k * compression - _c * Vector3.Dot(up, _rb.VelocityAt(mount)), 0);
        _rb.PushAt(up * (load * dt), mount, PushKind.Impulse);
        _ext[wheel] = Math.Max(extension, -0.1f);
        return (load, compression);
    }

    bool Rayo(Vector3 from, Vector3 way, float length, out float distance)
    {
        distance = float.PositiveInfinity;
        foreach (var hit in _impactos.AsSpan(0, Physics.RayAll(from, way, _impactos, length, layers: ~0)))
            if (hit.Collider.Transform.Root != Transform.Root) distance = Math.Min(distance, hit.Distance);
        return float.IsFinite(distance);
    }

    /// <summary>
    /// Applies the force of one loaded tyre. Returns its slip angle in radians, and whether the demand exceeded the grip.
    /// </summary>
    (float Slip, bool Slides) ApplyTyre(Vector3 contact, Vector3 along, Vector3 across, float load, bool steered, Pedals pedals, float dt)
    {
        var velocity = _rb.VelocityAt(contact);
        var (forwards, sideways) = (Vector3.Dot(along, velocity), Vector3.Dot(across, velocity));
        var grip = load * agarre * _escalaG * (steered ? 1 : agarreTraseroExtra);
        var slip = MathF.Atan2(sideways, Math.Max(MathF.Abs(forwards), 1));
        var drive = steered ? 0 : pedals.Drive;

        var resistance = grip * frenoMax * pedals.Brake + load * resistenciaRodadura * _escalaG
            + (!steered && pedals.Throttle == 0 ? frenoMotor / pedals.Driven : 0);
        var force = new Vector2(
            MathF.Abs(forwards) > Standing ? drive - MathF.CopySign(resistance, forwards)
            : pedals.Throttle > 0 ? drive : -MassPerWheel * forwards / dt,
            -grip * MathF.Sin(formaDeriva * MathF.Atan(rigidezDeriva * slip)));
        var slides = force.Length() > grip;
        if (slides) force *= grip / force.Length();

        // Friction may stop the wheel's share of the lorry's mass, but never reverse it.
        var most = new Vector2(
            drive != 0 ? float.PositiveInfinity : MassPerWheel * MathF.Abs(forwards), MassPerWheel * MathF.Abs(sideways));
        var impulse = Vector2.Clamp(force * dt, -most, most);
        _rb.PushAt(along * impulse.X + across * impulse.Y, contact, PushKind.Impulse);
        return (slip, slides);
    }

    void AssistOnGround(Vector3 up, float dt)
    {
        var fastest = agarre * EarthGravity * 0.75f / Math.Max(MathF.Abs(Velocidad), 2);
        var yaw = Math.Clamp(Velocidad * MathF.Tan(_anguloRuedas * Maths.ToRadians) / _batalla, -fastest, fastest);
        _rb.Spin += up * ((yaw - Vector3.Dot(up, _rb.Spin)) * Math.Clamp(asistenciaGiro * dt * 10, 0, 1));
        if (Maths.Angle(up, Vector3.UnitY) is > 15 and < 70 and var tilt)
            _rb.Spin += Maths.Direction(Vector3.Cross(up, Vector3.UnitY)) * (Math.Min((tilt - 15) / 25, 1) * antivuelco * dt);
    }

    void AssistInAir(Vector3 up, float dt)
    {
        _rb.Spin = (_rb.Spin * Math.Clamp(1 - amortiguacionAire * dt, 0, 1)) with { Y = _rb.Spin.Y };
        if (Maths.Angle(up, Vector3.UnitY) < 100) _rb.Spin += Vector3.Cross(up, Vector3.UnitY) * (estabilizacionAire * dt);
    }
}
