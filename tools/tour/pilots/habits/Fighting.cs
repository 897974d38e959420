using Voriz;

namespace KZ.Tour;

/// <summary>The pilot's behaviour when the mode asks for nothing else: it goes for the nearest enemy, and rather for one who is down.</summary>
sealed class Fighting : Habit
{
    /// <summary>Metres further that it goes for an enemy who is knocked out, and that it spares one whom another has taken.</summary>
    const float EasyPrey = 2.5f, Taken = 4;

    public override Rank Urgency => Rank.Fighting;

    public override bool Act(Pilot pilot)
    {
        var enemy = pilot.Load.Live() ?? Choose(pilot);
        if (enemy == null) return false;
        pilot.Fight(enemy);
        return true;
    }

    static Actor? Choose(Pilot pilot)
    {
        Actor? best = null;
        var least = float.PositiveInfinity;
        foreach (var other in Actor.CachedActors)
        {
            if (!pilot.IsEnemy(other)) continue;
            var cost = Vector3.Distance(pilot.Place, Pilot.PlaceOf(other));
            if (other.IsLimp) cost += Pilot.HolderOf(other.Transform) != null ? Taken : -EasyPrey;
            if (cost < least) (best, least) = (other, cost);
        }
        return best;
    }
}
