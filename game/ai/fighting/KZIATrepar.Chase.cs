using Voriz;

namespace KZ.Game;

// The destinations of the navigation agent.
partial class KZIATrepar
{
    /// <summary>The least seconds between two destinations that lie close together.</summary>
    const float IntervaloDestino = 0.25f;

    Vector3 _astuciaOffset, _ultimoPedido;
    Vector3? _destinoPrevio;
    double _astuciaProx, _proximoDestino;

    /// <summary>Aims ahead of a running victim, and spreads its hunters out for as long as they are far from it.</summary>
    public Vector3 DestinoAstuto(Actor? victim, Vector3 target)
    {
        if (!Avanzada || victim == null) return target;
        var lead = Plano2(victim.bodyHandeler.Waist.PartRigidbody!.Velocity) * 0.6f;
        target += Maths.MoveTowards(Vector3.Zero, lead, 1.8f);
        if (IsDue(ref _astuciaProx, 0.5f)) _astuciaOffset = Spread(victim, target);
        return target + _astuciaOffset * Math.Clamp((DistanceTo(target) - 2) / 3, 0, 1);
    }

    public void FijarDestino(Vector3 point)
    {
        if (Clock.StepNow < _proximoDestino && Vector3.Distance(point, _ultimoPedido) < 1) return;
        _proximoDestino = Clock.StepNow + IntervaloDestino;
        _ultimoPedido = point;
        Agent.Destination = Proyectar(point);
    }

    Vector3 Spread(Actor victim, Vector3 target)
    {
        var rank = 0;
        var hunters = 0;
        foreach (var other in Actor.CachedActors)
        {
            if (!other.IsAI || other.actorState == Actor.ActorState.Dead || other.targetingHandeler.Live()?.currentTargetActor != victim) continue;
            if (other == _actor) rank = hunters;
            hunters++;
        }
        if (hunters < 2) return Vector3.Zero;
        return Vector3.Transform(Plano(PosBola - target) * 2.2f, Maths.AxisAngle(Vector3.UnitY, 160f * rank / (hunters - 1) - 80));
    }

    /// <summary>
    /// The point of the navigation mesh nearest to a destination. It stays on the previous floor unless another one is clearly nearer.
    /// </summary>
    Vector3 Proyectar(Vector3 point)
    {
        const float Within = 3;
        if (!NavMesh.NearestPoint(point, Within, out var nearest)) return point;
        if (_destinoPrevio is { } before && Math.Abs(nearest.Position.Y - before.Y) > 0.5f
            && nearest.Distance > Vector3.Distance(before, point) - 0.75f)
            return NavMesh.NearestPoint(point with { Y = before.Y }, Within, out var level) ? level.Position : before;
        _destinoPrevio = nearest.Position;
        return nearest.Position;
    }
}
