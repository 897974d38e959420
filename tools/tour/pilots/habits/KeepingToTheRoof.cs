using KZ.Content;
using KZ.Gamemodes;
using Voriz;

namespace KZ.Tour;

/// <summary>Like a player, a pilot fights those on its own lorry first, and changes over only while the other is close alongside.</summary>
sealed class KeepingToTheRoof : Habit
{
    /// <summary>The gap that it dares, and how far from the middle of the roof it turns back.</summary>
    const float Dares = 1, Wary = 0.85f;

    List<TruckBase>? lorries;

    public override bool Suits(string stage, GameModeEnum mode) => stage == Trucks.Key;

    public override bool Act(Pilot pilot)
    {
        lorries ??= Find.All<TruckBase>();
        if (pilot.Load != null || lorries[0] == null) return false;

        var own = LorryOf(pilot.Place);
        var middle = lorries[own].Transform.Position;
        var other = lorries[1 - own].Transform.Position;
        var rival = NearestOn(own, pilot);
        if (rival == null && MathF.Abs(middle.Z - other.Z) - 2 * Lorry.Flank < Dares) return false;

        if (MathF.Abs(pilot.Place.Z - middle.Z) > Wary) pilot.Walk(pilot.Place with { Z = middle.Z });
        else if (rival != null) pilot.Fight(rival);
        return true;
    }

    int LorryOf(Vector3 place) =>
        MathF.Abs(place.Z - lorries![0].Transform.Position.Z) < MathF.Abs(place.Z - lorries[1].Transform.Position.Z) ? 0 : 1;

    Actor? NearestOn(int lorry, Pilot pilot)
    {
        var (nearest, least) = ((Actor?)null, float.PositiveInfinity);
        foreach (var actor in Actor.CachedActors)
        {
            if (!pilot.IsEnemy(actor) || Pilot.PlaceOf(actor) is not { Y: > Lorry.Roof } at || LorryOf(at) != lorry) continue;
            if (pilot.DistanceTo(at) < least) (nearest, least) = (actor, pilot.DistanceTo(at));
        }
        return nearest;
    }
}
