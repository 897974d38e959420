using Voriz;

namespace KZ.Game;

/// <summary>
/// Makes computer bruisers that carry the same victim act together: they choose one throw point, throw once, and leave the victim alone for
/// a moment.
/// </summary>
public static class KZLanzamientoGrupal
{
    /// <summary>The horizontal and the vertical speed of the push that throws the victim.</summary>
    const float ImpulsoFuera = 8, ImpulsoArriba = 4;

    /// <summary>The shared state of all who carry one victim. Its times are those of the step clock.</summary>
    sealed class Eleccion
    {
        public GameObject? Punto;
        public double Hasta, CarriedSince, LastCarried = double.NegativeInfinity, LastThrown = double.NegativeInfinity;
    }

    static readonly Dictionary<Actor, Eleccion> _elecciones = new(ReferenceEqualityComparer.Instance);

    /// <summary>The number of throws, for statistics.</summary>
    public static int Lanzamientos { get; set; }

    /// <summary>The throw point of a victim: the one nearest to the first carrier. It stays for as long as carriers go on asking.</summary>
    public static GameObject? Punto(Actor? bot, Actor? victim, List<GameObject>? points)
    {
        if (bot == null || victim == null || points is not { Count: > 0 }) return null;
        var choice = Of(victim);
        if (choice.Punto == null || Clock.StepNow >= choice.Hasta) choice.Punto = Nearest(points, bot.bodyHandeler.Chest.Position);
        choice.Hasta = Clock.StepNow + 6;
        return choice.Punto;
    }

    /// <summary>The nearest point that still exists. Of equally near ones the last counts.</summary>
    public static GameObject? Nearest(List<GameObject> points, Vector3 to)
    {
        GameObject? nearest = null;
        var best = float.PositiveInfinity;
        foreach (var point in points)
            if (point != null && Vector3.DistanceSquared(point.Transform.Position, to) is var distance && distance <= best)
                (nearest, best) = (point, distance);
        return nearest;
    }

    /// <summary>Whether a victim has been carried for more than seven seconds. Must be called in every step of a carry.</summary>
    public static bool LlevaDemasiado(Actor? victim)
    {
        if (victim == null) return false;
        var carry = Of(victim);
        if (Clock.StepNow - carry.LastCarried > 1.5) carry.CarriedSince = Clock.StepNow;
        carry.LastCarried = Clock.StepNow;
        return Clock.StepNow - carry.CarriedSince > 7;
    }

    /// <summary>Whether another carrier has just thrown the victim.</summary>
    public static bool Senalado(Actor? victim) => WasThrownWithin(victim, 0.5);

    /// <summary>Whether the victim was thrown so recently that nobody may pick it up.</summary>
    public static bool Bloqueado(Actor? victim) => WasThrownWithin(victim, 2);

    /// <summary>Throws the victim towards a point. Only the first carrier's call has an effect.</summary>
    public static void Lanzar(Actor? victim, Vector3 point)
    {
        if (victim == null || Senalado(victim)) return;
        var carry = Of(victim);
        (carry.LastThrown, carry.LastCarried) = (Clock.StepNow, double.NegativeInfinity);
        Lanzamientos++;
        Log.Info($"[KZ] Lanzamiento grupal: {CountCarriers(victim)} bots la sujetaban");

        var offset = (point - victim.bodyHandeler.Chest.Position) with { Y = 0 };
        if (offset.Length() >= 0.1f) victim.bodyHandeler.PushAll(Vector3.Normalize(offset) * ImpulsoFuera + Vector3.UnitY * ImpulsoArriba);
    }

    /// <summary>Drops the state of a destroyed victim.</summary>
    internal static void Forget(Actor victim) => _elecciones.Remove(victim);

    static int CountCarriers(Actor victim) => Actor.CachedActors.Count(bot =>
        bot.IsAI && (bot.bodyHandeler.leftGrabInteractable?.actor == victim || bot.bodyHandeler.rightGrabInteractable?.actor == victim));

    static bool WasThrownWithin(Actor? victim, double seconds) =>
        victim != null && _elecciones.TryGetValue(victim, out var carry) && Clock.StepNow < carry.LastThrown + seconds;

    static Eleccion Of(Actor victim) => _elecciones.TryGetValue(victim, out var known) ? known : _elecciones[victim] = new Eleccion();

    internal static void Reiniciar()
    {
        _elecciones.Clear();
        Lanzamientos = 0;
    }
}
