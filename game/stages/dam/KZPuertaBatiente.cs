using KZ.Online;

namespace KZ.Stages.Dam;

/// <summary>
/// A hinged door that swings about its own up axis, and pushes whoever is in the way. Its pose in the scene is the closed one.
/// </summary>
/// <remarks>Each machine animates the door by itself. The relay sends the goal, and corrects a door that is far off.</remarks>
public sealed class KZPuertaBatiente : Relayed
{
    const float MostLag = 0.15f;

    /// <summary>Angle of the open door in degrees. The sign gives the direction.</summary>
    public float angulo = -105;

    /// <summary>Seconds for opening or closing completely.</summary>
    public float duracion = 0.8f;

    public bool abiertaAlInicio;

    Body _rb = null!;
    Quaternion _cerrada;
    float _objetivo;
    bool _iniciada;

    /// <summary>Whether the door is open or opening.</summary>
    public bool Abierta => _objetivo >= 1;

    /// <summary>Opening from 0, shut, to 1, open.</summary>
    public float Apertura { get; private set; }

    /// <summary>Local rotation, eased so that the door moves fastest near the closed pose.</summary>
    Quaternion LocalTurn => _cerrada * Maths.AxisAngle(Vector3.UnitY, Apertura * (2 - Apertura) * angulo);

    public void Iniciar()
    {
        if (_iniciada) return;
        _iniciada = true;
        _cerrada = Transform.LocalRotation;
        _rb = Get<Body>().Live() ?? GameObject.Add<Body>();
        _rb.Kinematic = true;
        _rb.UsesGravity = false;
        _rb.Smoothed = true;
        Apertura = _objetivo = abiertaAlInicio ? 1 : 0;
        Transform.LocalRotation = LocalTurn;
    }

    public void Abrir() => SetGoal(1);

    public void Cerrar() => SetGoal(0);

    public override void EscribirEstado(BinaryWriter escritor)
    {
        escritor.Write(_objetivo);
        escritor.Write(Apertura);
    }

    public override void LeerEstado(BinaryReader lector)
    {
        var (target, opening) = (Math.Clamp(lector.ReadSingle(), 0, 1), Math.Clamp(lector.ReadSingle(), 0, 1));
        if (float.IsNaN(target + opening)) return;
        SetGoal(target);
        if (Math.Abs(opening - Apertura) > MostLag) Colocar(opening);
    }

    protected override void OnCreated() => Iniciar();

    protected override void OnStep()
    {
        if (Apertura != _objetivo) Colocar(Maths.MoveTowards(Apertura, _objetivo, duracion > 0 ? Clock.Step / duracion : 1));
    }

    void SetGoal(float target)
    {
        Iniciar();
        _objetivo = target;
    }

    void Colocar(float opening)
    {
        Apertura = opening;
        if (_rb != null) _rb.TurnTo((Transform.Parent.Live()?.Rotation ?? Quaternion.Identity) * LocalTurn);
        else Transform.LocalRotation = LocalTurn;
    }
}
