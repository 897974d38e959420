using Voriz;

namespace KZ.Game;

/// <summary>Lets a computer bruiser run from a shark that lunges at it, now and then. The dice are rolled once for each lunge.</summary>
public sealed class KZEsquivarTiburon(Actor actor, ControlHandeler_Computer control)
{
    /// <summary>The probability that the bruiser runs.</summary>
    public const float Probabilidad = 0.3f;

    /// <summary>The horizontal distances at which a lunge is noticed and forgotten, in metres, and the seconds of a flight.</summary>
    const float Alcance = 6, Forgotten = 9, TiempoHuida = 0.9f;

    static List<SharkActor>? _tiburones;
    [KeptOnReset("counts for nothing without the list")] static double _proximaBusquedaTiburones;

    readonly Actor _actor = actor;
    readonly ControlHandeler_Computer _control = control;
    readonly List<SharkActor> _decididos = [];
    SharkActor? _amenaza;
    double _huirHasta, _proximaRevision;

    public static bool Activo { get; set; }

    /// <summary>The numbers of rolls and of flights, of all bruisers together.</summary>
    public static int Tiradas { get; private set; }
    public static int Esquivas { get; private set; }

    /// <summary>Looks for lunging sharks. Called before the driver steers.</summary>
    public void Actualizar()
    {
        if (_actor.IsLimp)
        {
            _huirHasta = 0;
        }
        else if (Clock.StepNow >= _proximaRevision)
        {
            _proximaRevision = Clock.StepNow + 0.2;
            Revisar();
        }
    }

    /// <summary>Bends the bruiser's way off the shark. Called after the driver has steered.</summary>
    public void Ajustar()
    {
        if (Clock.StepNow >= _huirHasta || _amenaza == null || _amenaza.torso == null) return;
        var away = AwayFrom(_amenaza);
        var own = Plano(_control.direction);
        if (away.LengthSquared() < 0.01f) return;
        own = own.LengthSquared() > 0.01f ? Vector3.Normalize(own) * 0.7f : Vector3.Zero;
        _control.Steer(Vector3.Normalize(Vector3.Normalize(away) * 1.2f + own));
        _control.run = true;
    }

    internal static void Forget(SharkActor shark) => _tiburones?.Remove(shark);

    internal static void ReiniciarEstaticos()
    {
        Activo = false;
        Tiradas = 0;
        Esquivas = 0;
        _tiburones = null;
    }

    static bool Lanzado(SharkActor shark) =>
        shark != null && shark.torso != null && shark.currentState is SharkActor.State.Attacking or SharkActor.State.Breaching;

    static Vector3 Plano(Vector3 vector) => vector with { Y = 0 };

    Vector3 AwayFrom(SharkActor shark) => Plano(_actor.bodyHandeler.Ball.Position - shark.torso.Position);

    bool Threatens(SharkActor shark, float within) => Lanzado(shark) && AwayFrom(shark).LengthSquared() <= within * within;

    void Revisar()
    {
        if (_tiburones is null || Clock.StepNow >= _proximaBusquedaTiburones)
            (_tiburones, _proximaBusquedaTiburones) = (Find.All<SharkActor>(), Clock.StepNow + 2);
        for (var i = _decididos.Count - 1; i >= 0; i--)
            if (!Threatens(_decididos[i], Forgotten)) _decididos.RemoveAt(i);
        foreach (var shark in _tiburones)
        {
            if (!Threatens(shark, Alcance) || _decididos.Contains(shark)) continue;
            _decididos.Add(shark);
            Tiradas++;
            if (Dice.Shared.Unit() >= Probabilidad) continue;
            Esquivas++;
            _amenaza = shark;
            _huirHasta = Clock.StepNow + TiempoHuida;
        }
    }
}
