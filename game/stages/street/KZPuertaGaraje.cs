using KZ.Online;

namespace KZ.Stages.Street;

/// <summary>A roller door of a garage. Its direct children are the slats, which vanish as they pass the top of the opening.</summary>
/// <remarks>Each machine animates the door by itself. The relay sends the goal, and corrects a door that is far off.</remarks>
public sealed class KZPuertaGaraje : Relayed
{
    const float RolledUpMargin = 0.02f, MostLag = 0.15f;

    /// <summary>Seconds for opening completely, and metres of lift beyond the top of the opening.</summary>
    public float duracion = 2.5f, margenSuperior = 0.15f;

    public bool abiertaAlInicio;

    bool _iniciada;
    Body? _rb;
    Vector3 _base;
    Renderer?[] _lamas = [];
    Collider?[] _collidersLamas = [];
    float[] _alturaLamas = [];
    float _recorrido, _tope, _apertura, _objetivo;

    /// <summary>Whether the door is open or opening.</summary>
    public bool Abierta => _objetivo >= 1;

    /// <summary>Opening from 0, shut, to 1, open.</summary>
    public float Apertura => _apertura;

    public void Abrir() => SetGoal(1);
    public void Cerrar() => SetGoal(0);

    public override void EscribirEstado(BinaryWriter escritor)
    {
        escritor.Write(_objetivo);
        escritor.Write(_apertura);
    }

    public override void LeerEstado(BinaryReader lector)
    {
        var (target, opening) = (Math.Clamp(lector.ReadSingle(), 0, 1), Math.Clamp(lector.ReadSingle(), 0, 1));
        SetGoal(target);
        if (MathF.Abs(opening - _apertura) <= MostLag) return;
        _apertura = opening;
        Colocar();
    }

    protected override void OnCreated() => Iniciar();

    protected override void OnStep()
    {
        if (_apertura == _objetivo) return;
        _apertura = Maths.MoveTowards(_apertura, _objetivo, Clock.Step / duracion);
        Colocar();
    }

    void SetGoal(float target)
    {
        Iniciar();
        _objetivo = target;
    }

    void Iniciar()
    {
        if (_iniciada) return;
        _iniciada = true;
        _rb = Get<Body>();
        _base = Transform.Position;
        if (_rb != null)
        {
            _rb.Kinematic = true;
            _rb.UsesGravity = false;
            _rb.Smoothed = true;
            _rb.ConstantForce = default;
            _rb.ConstantTorque = default;
        }

        var slats = Enumerable.Range(0, Transform.ChildCount).Select(Transform.GetChild).ToArray();
        _lamas = Array.ConvertAll(slats, static slat => slat.Get<Renderer>());
        _collidersLamas = Array.ConvertAll(slats, static slat => slat.Get<Collider>());
        _alturaLamas = [.. slats.Zip(_lamas, static (slat, look) => look != null ? look.Bounds.Min.Y : slat.Position.Y)];
        var ownTop = Get<Renderer>().Live()?.Bounds.Max.Y ?? _base.Y;
        _tope = _lamas.OfType<Renderer>().Select(static look => look.Bounds.Max.Y).DefaultIfEmpty(ownTop).Max();
        _recorrido = Math.Max(_tope - ownTop + margenSuperior, 0);
        _apertura = _objetivo = abiertaAlInicio ? 1 : 0;
        Colocar();
    }

    void Colocar()
    {
        var lift = _recorrido * _apertura * _apertura * (3 - 2 * _apertura);
        if (_rb != null) _rb.MoveTo(_base + Vector3.UnitY * lift);
        else Transform.Position = _base + Vector3.UnitY * lift;
        for (var i = 0; i < _lamas.Length; i++)
        {
            var shown = lift + _alturaLamas[i] < _tope - RolledUpMargin;
            if (_lamas[i].Live() is { } look && look.Enabled != shown) look.Enabled = shown;
            if (_collidersLamas[i].Live() is { } solid && solid.Enabled != shown) solid.Enabled = shown;
        }
    }
}
