using KZ.Online;

namespace KZ.Stages.Dam;

/// <summary>A door that swings about its own up axis, and pushes whoever is in the way. It is shut as it stands in the scene.</summary>
/// <remarks>Every machine swings its own; the relay carries the target, and the opening for one that has fallen behind.</remarks>
public sealed class KZPuertaBatiente : Relayed
{
    const float MostLag = 0.15f;

    /// <summary>Degrees when fully open; the sign is the direction.</summary>
    public float angulo = -105;

    /// <summary>Seconds for a full swing.</summary>
    public float duracion = 0.8f;

    public bool abiertaAlInicio;

    Body _rb = null!;
    Quaternion _cerrada;
    float _objetivo;
    bool _iniciada;

    /// <summary>It is open, or opening.</summary>
    public bool Abierta => _objetivo >= 1;

    /// <summary>From 0, shut, to 1.</summary>
    public float Apertura { get; private set; }

    /// <summary>It swings fastest near its frame.</summary>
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

    public void Abrir() => Aim(1);

    public void Cerrar() => Aim(0);

    public override void EscribirEstado(BinaryWriter escritor)
    {
        escritor.Write(_objetivo);
        escritor.Write(Apertura);
    }

    public override void LeerEstado(BinaryReader lector)
    {
        var (target, opening) = (Math.Clamp(lector.ReadSingle(), 0, 1), Math.Clamp(lector.ReadSingle(), 0, 1));
        if (float.IsNaN(target + opening)) return;
        Aim(target);
        if (Math.Abs(opening - Apertura) > MostLag) Colocar(opening);
    }

    protected override void OnCreated() => Iniciar();

    protected override void OnStep()
    {
        if (Apertura != _objetivo) Colocar(Maths.MoveTowards(Apertura, _objetivo, duracion > 0 ? Clock.Step / duracion : 1));
    }

    void Aim(float target)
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
