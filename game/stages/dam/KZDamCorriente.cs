using KZ.Online;
using Voriz;

namespace KZ.Stages.Dam;

/// <summary>
/// A water current: a box that carries off bruisers whose hips are inside, along its forward axis. Other bodies are not affected.
/// </summary>
public sealed class KZDamCorriente : Component
{
    const float SweepEvery = 10;

    /// <summary>Size in metres, regardless of the object's scale.</summary>
    public Vector3 tamano = new(6, 3, 6);

    /// <summary>Accelerations along the current, and downwards.</summary>
    public float fuerza = 28, empujeAbajo = 4;

    public bool soloHorizontal = true;

    readonly BruiserBodies _cuerpos = new();
    double _limpiarCache;

    public Vector3 Direccion =>
        (soloHorizontal ? Transform.Forward with { Y = 0 } : Transform.Forward) is var way && way.LengthSquared() > 1e-6f
            ? Vector3.Normalize(way)
            : Vector3.UnitZ;

    public bool Contiene(Vector3 punto) =>
        Vector3.LessThanOrEqualAll(Vector3.Abs(Transform.DirectionToLocal(punto - Transform.Position)), tamano / 2);

    protected override void OnStep()
    {
        if (KZRedEscena.EsClienteRemoto) return;
        var pull = Direccion * fuerza - Vector3.UnitY * empujeAbajo;
        foreach (var actor in Actor.CachedActors)
            if (BruiserBodies.PlaceOfLiving(actor) is { } hips && Contiene(hips)) _cuerpos.Push(actor, pull, PushKind.Acceleration);
        if (Clock.Now <= _limpiarCache) return;
        _limpiarCache = Clock.Now + SweepEvery;
        _cuerpos.Sweep();
    }
}
