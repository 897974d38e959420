using Voriz;

namespace KZ.Vehiculos;

// The driver: boarding, the joints that hold the bruiser in the seat, and getting out.
partial class KZCamionManejable
{
    /// <summary>
    /// In seconds: how long a new driver stays whatever happens, how long the hips can't be torn loose, and how long an empty seat stays
    /// closed.
    /// </summary>
    const float SettlingSeconds = 0.5f, UnbreakableSeconds = 1, SeatClosedSeconds = 1.2f;

    /// <summary>Position of the hips in the seat, and where the driver is put on leaving.</summary>
    public Transform? asiento, salida;

    /// <summary>The steering wheel, which has a hinge, and the places where the hands hold it.</summary>
    public Transform? volante, agarreIzquierdo, agarreDerecho;

    /// <summary>Force, and torque, that tears the driver out of the seat.</summary>
    public float fuerzaRomperCadera = 150_000;

    readonly List<Collider> _colisionesConductor = [];
    Body[] _partes = [];
    Actor? _ultimo;
    double _desde, _bloqueoHasta;
    ConfigurableJoint? _cadera, _manoIzq, _manoDer;

    public Actor? conductor { get; private set; }

    /// <summary>Whether the seat is taken. Also true after the driver has been destroyed in it, until the joints are removed.</summary>
    bool IsOccupied => _partes.Length > 0;

    /// <summary>Whether a bruiser may board: only a conscious player. The last driver must wait a second longer than others.</summary>
    public bool PuedeSubir(Actor? a) =>
        Autoridad && a != null && !IsOccupied && asiento != null && Clock.Now >= _bloqueoHasta + (a == _ultimo ? 1 : 0)
        && a.controlHandeler is ControlHandeler_Human { driving: false } && a.bodyHandeler.Live()?.Hips is { Found: true } && !a.IsLimp;

    public void Subir(Actor a)
    {
        if (!PuedeSubir(a)) return;
        Preparar();
        conductor = a;
        _desde = Clock.Now;
        _partes = a.bodyHandeler.GetAllRigidbodies();
        _colisionesConductor.AddRange(a.Transform.Root.GetAllInChildren<Collider>(inactive: true));
        Ignorar(true);

        var hips = a.bodyHandeler.Hips;
        var ahead = Maths.Direction(Frente with { Y = 0 });
        var facing = hips.Forward with { Y = 0 } is var level && level.LengthSquared() > 0.001f ? level : Vector3.UnitZ;
        // Turns about the vertical axis only: the shortest rotation might stand a driver who faces backwards on the head.
        var turn = Maths.LookRotation(ahead, Vector3.UnitY) * Quaternion.Inverse(Maths.LookRotation(facing, Vector3.UnitY));
        Mover(_partes, hips.Position, asiento!.Position, turn, _rb.Velocity);

        _cadera = GameObject.Add<ConfigurableJoint>(joint =>
        {
            (joint.Anchor, joint.Connected) = (Transform.PointToLocal(asiento.Position), hips.PartRigidbody);
            Bloquear(joint);
        });
        (_manoIzq, _manoDer) = (Mano(agarreIzquierdo, a.bodyHandeler.LeftHand), Mano(agarreDerecho, a.bodyHandeler.RightHand));
        Later(Endurecer, UnbreakableSeconds);
        a.controlHandeler.direction = ahead;
        a.controlHandeler.SetDriveTarget(this);
    }

    public void ReleaseDriveTarget() => Expulsar();

    /// <summary>Puts the driver out at the exit, at the lorry's speed.</summary>
    public void Expulsar()
    {
        CancelLater(Endurecer);
        _ultimo = conductor;
        conductor = null;
        _bloqueoHasta = Clock.Now + SeatClosedSeconds;
        Quitar(ref _cadera);
        Quitar(ref _manoIzq);
        Quitar(ref _manoDer);
        if (_ultimo != null)
        {
            _ultimo.controlHandeler?.driving = false;
            if (_ultimo.actorState == Actor.ActorState.Drive) _ultimo.actorState = Actor.ActorState.Fall;
            if (salida != null && _ultimo.bodyHandeler.Live()?.Hips is { Found: true } hips)
                Mover(_partes, hips.Position, salida.Position, Quaternion.Identity, _rb.Velocity);
        }
        Ignorar(false);
        _colisionesConductor.Clear();
        _partes = [];
    }

    /// <summary>Teleports bodies together, rotated about the origin, and gives them all the same velocity.</summary>
    public static void Mover(Body?[] partes, Vector3 origen, Vector3 destino, Quaternion giro, Vector3 velocidad)
    {
        foreach (var part in partes)
        {
            if (part == null) continue;
            part.Teleport(destino + Vector3.Transform(part.Position - origen, giro), giro * part.Rotation);
            (part.Velocity, part.Spin) = (velocidad, Vector3.Zero);
        }
    }

    public static void Bloquear(ConfigurableJoint joint)
    {
        joint.MoveX = joint.MoveY = joint.MoveZ = joint.TurnX = joint.TurnY = joint.TurnZ = JointMotion.Locked;
        joint.ProjectionDistance = 0.05f;
        joint.ProjectionAngle = 5;
        joint.Collides = false;
    }

    /// <summary>Pulls a hand to a grip with a spring. Null when either has no body.</summary>
    public static ConfigurableJoint? Mano(Transform? agarre, BodyPart? mano)
    {
        if (agarre == null || mano is null || mano.PartRigidbody == null || agarre.GetInParents<Body>() is not { } held) return null;
        return held.GameObject.Add<ConfigurableJoint>(joint =>
        {
            (joint.Connected, joint.Anchor) = (mano.PartRigidbody, held.Transform.PointToLocal(agarre.Position));
            joint.AutoAnchor = false;
            joint.ConnectedAnchor = Vector3.Zero;
            joint.Collides = false;
            joint.MoveX = joint.MoveY = joint.MoveZ = joint.TurnX = joint.TurnY = joint.TurnZ = JointMotion.Free;
            joint.DriveX = joint.DriveY = joint.DriveZ = new JointDrive(Spring: 1500, Damper: 40, Force: 3000);
        });
    }

    public static void Quitar(ref ConfigurableJoint? joint)
    {
        joint.Live()?.Destroy();
        joint = null;
    }

    void Endurecer()
    {
        if (_cadera != null) _cadera.BreakForce = _cadera.BreakTorque = fuerzaRomperCadera;
    }

    bool ConductorSigue() =>
        conductor != null && conductor.bodyHandeler != null && conductor.controlHandeler != null
            && conductor.actorState != Actor.ActorState.Dead
        && (Clock.Now - _desde < SettlingSeconds || _cadera != null && conductor.controlHandeler.driving);

    (float Pedal, float Giro) Mando() => MandoDesde(conductor!.controlHandeler.rawDirection);

    /// <summary>Makes the driver look into the bend.</summary>
    void Postura() =>
        conductor!.controlHandeler.drivingLookDirection = 2 * (Frente + 0.6f * _giroActual * Vector3.Cross(Vector3.UnitY, Frente));

    /// <summary>Carries the driver's limbs along, which their drag would leave behind.</summary>
    void PegarConductor()
    {
        foreach (var part in _partes)
        {
            if (part == null) continue;
            part.Velocity = Vector3.Lerp(part.Velocity, _rb.VelocityAt(part.WorldCentreOfMass), 0.6f);
            part.Spin = Vector3.Lerp(part.Spin, _rb.Spin, 0.3f);
        }
    }

    void Ignorar(bool ignore)
    {
        foreach (var limb in _colisionesConductor)
            foreach (var own in _colisionesCamion)
                if (limb != null && own != null && !limb.Trigger && !own.Trigger) Physics.Ignore(limb, own, ignore);
    }
}
