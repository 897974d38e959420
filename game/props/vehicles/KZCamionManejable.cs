using Voriz;
using Wire;

namespace KZ.Vehiculos;

/// <summary>A lorry that players can drive. One body, held up by a raycast for each wheel, and simulated on the host only.</summary>
/// <remarks>
/// The raycasts skip everything below the lorry's root, so it must be a scene root of its own. Its pose is sent by the ordinary body sync.
/// </remarks>
[Needs(typeof(Body))]
public sealed partial class KZCamionManejable : Component, IControlHandeler_DriveTarget
{
    const float DeadZone = 0.12f, EarthGravity = 9.81f, UsualHalfTrack = 1.4f;

    /// <summary>A visible wheel, in the local space of the body.</summary>
    /// <param name="Axle">Index of the wheel's axle; -1 for none.</param>
    /// <param name="Offset">Offset from the centre of the wheel's mesh to its pivot.</param>
    readonly record struct Wheel(Transform Look, int Axle, int Side, Quaternion Rotation, Vector3 Centre, Vector3 Offset);

    /// <summary>Axles, with a wheel on either side. The front axle steers, and all others drive.</summary>
    public Transform?[] ejes = [];

    public Transform? ejeDelantero, ejeTrasero;

    /// <summary>Visible wheels, each below its axle.</summary>
    public Transform?[] ruedas = [];

    public float radioRueda = 0.65f;
    public Body? remolque;
    public Vector3 centroMasaLocal, centroMasaRemolqueLocal;
    public bool usarCentrosDeMasa = true;

    /// <summary>Masses of tractor and trailer. With 0 a body keeps its own mass.</summary>
    public float masaTractor = 7000, masaRemolque = 3000;

    /// <summary>Test input while nobody drives: pedal and steering. The stick overrides both when it is not centred.</summary>
    public float pruebaAcelerador, pruebaGiro;

    public Vector3 pruebaStick;

    Body _rb = null!;
    List<Collider> _colisionesCamion = [];
    Wheel[] _ruedas = [];

    /// <summary>For each axle the angle that its wheels have rolled and half its track, and for each wheel how far it hangs down.</summary>
    float[] _rodado = [], _mediaVia = [], _ext = [];

    float _masaTotal;

    /// <summary>The earth's gravity against the stage's, and the wheelbase in metres.</summary>
    float _escalaG = 1, _batalla = 7;

    /// <summary>The spring rate and the damping rate of a wheel's suspension.</summary>
    float _k, _c;

    Vector3 _frenteLocal, _arribaLocal, _ejeGiroLocal;
    HingeJoint? _bisagraVolante;
    bool _listo;

    /// <summary>Whether this machine has authority over the physics.</summary>
    public static bool Autoridad => NetworkServer.active || !NetworkClient.active;

    public Vector3 Frente => Transform.DirectionToWorld(_frenteLocal);

    float MassPerWheel => _masaTotal / Math.Max(2 * ejes.Length, 1);

    /// <summary>Measures the lorry and derives its spring rates. Only the first call has an effect.</summary>
    public void Preparar()
    {
        if (_listo) return;
        _listo = true;
        _rb = Get<Body>()!;
        _colisionesCamion = Transform.Root.GetAllInChildren<Collider>(inactive: true);
        SetMasses();
        var ahead = -Transform.Right with { Y = 0 };
        if (ejeDelantero != null && ejeTrasero != null)
        {
            ahead = (ejeDelantero.Position - ejeTrasero.Position) with { Y = 0 };
            _batalla = Math.Max(ahead.Length() - 0.65f, 2);
        }
        (_frenteLocal, _arribaLocal) = (Transform.DirectionToLocal(Maths.Direction(ahead)), Transform.DirectionToLocal(Vector3.UnitY));
        _ejeGiroLocal = Vector3.Cross(_arribaLocal, _frenteLocal);
        _bisagraVolante = volante.Live()?.Get<HingeJoint>();
        MeasureWheels();

        var gravity = Physics.Gravity.Length();
        _escalaG = EarthGravity / Math.Max(gravity, 1);
        _k = MassPerWheel * gravity / Math.Max(compresionEstatica, 0.02f);
        _c = amortiguacion * 2 * MathF.Sqrt(MassPerWheel * _k);
        foreach (var axle in ejes) axle.Live()?.GetAllInChildren<Collider>(inactive: true).ForEach(static tyre => tyre.Enabled = false);
    }

    /// <summary>Advances driver and vehicle by one physics step.</summary>
    public void Paso(float dt)
    {
        Preparar();
        var (pedal, steering) = conductor == null && pruebaStick.LengthSquared() > 0.0001f
            ? MandoDesde(pruebaStick)
            : (pruebaAcelerador, pruebaGiro);
        if (ConductorSigue())
        {
            PegarConductor();
            var awake = conductor!.actorState != Actor.ActorState.Unconscious;
            (pedal, steering) = awake ? Mando() : default;
            if (awake) Postura();
        }
        else if (IsOccupied)
        {
            Expulsar();
        }
        Conducir(pedal, steering, dt);
    }

    /// <summary>Converts a stick to pedal, forwards and backwards, and steering, sideways.</summary>
    public static (float Pedal, float Giro) MandoDesde(Vector3 stick) => (ApplyDeadZone(stick.Z), ApplyDeadZone(stick.X));

    /// <summary>Updates the poses of the visible wheels from steering, rotation and suspension.</summary>
    public void ActualizarRuedas()
    {
        foreach (var (look, axle, side, rotation, centre, offset) in _ruedas)
        {
            if (look == null) continue;
            var (steer, spin, drop) = axle < 0 || axle >= ejes.Length
                ? default
                : (ejes[axle] == ejeDelantero ? _anguloRuedas : 0, _rodado[axle], _ext[2 * axle + side]);
            var turn = Maths.AxisAngle(_arribaLocal, steer) * Maths.AxisAngle(_ejeGiroLocal, spin);
            var place = centre - _arribaLocal * drop + Vector3.Transform(offset, turn);
            look.SetPose(Transform.PointToWorld(place), Transform.Rotation * turn * rotation);
        }
    }

    protected override void OnCreated() => Preparar();

    protected override void OnStep()
    {
        if (Autoridad) Paso(Clock.Step);
    }

    protected override void OnLateFrame() => ActualizarRuedas();

    protected override void OnDisabled()
    {
        if (IsOccupied) Expulsar();
    }

    static float ApplyDeadZone(float value) => MathF.Abs(value) < DeadZone ? 0 : Math.Clamp(value, -1, 1);

    void SetMasses()
    {
        if (masaTractor > 0) _rb.Mass = masaTractor;
        if (masaRemolque > 0) remolque.Live()?.Mass = masaRemolque;
        foreach (var body in Transform.Root.GetAllInChildren<Body>(inactive: true))
        {
            if (!body.Kinematic) _masaTotal += body.Mass;
            if (body != _rb) body.Drag = 0;
        }
        if (!usarCentrosDeMasa) return;
        _rb.CentreOfMass = centroMasaLocal;
        remolque.Live()?.CentreOfMass = centroMasaRemolqueLocal;
    }

    void MeasureWheels()
    {
        _ruedas = [.. ruedas.Where(static look => look != null).Select(look => Measure(look!))];
        _mediaVia = [.. ejes.Select((_, axle) => _ruedas.Where(wheel => wheel.Axle == axle)
            .Select(wheel => MathF.Abs(Aside(wheel.Centre, axle))).DefaultIfEmpty(UsualHalfTrack).Average())];
        _rodado = new float[ejes.Length];
        // A remote client casts no rays, so its wheels hang as low as those of a lorry at rest.
        _ext = [.. Enumerable.Repeat(recorridoSuspension - compresionEstatica, 2 * ejes.Length)];

        Wheel Measure(Transform look)
        {
            var axle = Array.FindLastIndex(ejes, axle => axle != null && (look == axle || look.IsBelow(axle)));
            var centre = Transform.PointToLocal(look.Get<Renderer>().Live()?.Bounds.Centre ?? look.Position);
            return new Wheel(look, axle, axle >= 0 && Aside(centre, axle) > 0 ? 1 : 0, Quaternion.Inverse(Transform.Rotation) * look.Rotation,
                centre, Transform.PointToLocal(look.Position) - centre);
        }

        float Aside(Vector3 centre, int axle) => Vector3.Dot(centre - Transform.PointToLocal(ejes[axle]!.Position), _ejeGiroLocal);
    }
}
