using KZ.Content;
using KZ.Gamemodes;
using Voriz;

namespace KZ.Tour;

/// <summary>A pilot distrusts the towers' stair: it clears its own top, then leaps down from the tall one, or waits on the low one.</summary>
sealed class ShunningTheStair : Habit
{
    /// <summary>The distance within which an enemy is fought wherever they stand.</summary>
    const float Near = 1.4f;

    /// <summary>Seconds that it waits for somebody to come over.</summary>
    const float Patience = 20;

    static readonly Vector3 Landing = new(3.5f, Towers.Low, 3.5f), Corner = new(5.5f, Towers.Low, 3.5f);

    float waited;

    public override bool Suits(string stage, GameModeEnum mode) => stage == Towers.Key && GameModes.Of(mode).IsElimination;

    public override bool Act(Pilot pilot)
    {
        var top = TowersCrossings.TopAt(pilot.Place);
        if (top == 0 || pilot.Load != null || pilot.NearestEnemy(pilot.Place, Near) != null) return false;
        if (EnemyOn(pilot, top).Live() is { } neighbour)
        {
            waited = 0;
            pilot.Fight(neighbour);
            return true;
        }
        if (pilot.NearestEnemy() == null || (waited += Pilot.Tick) > Patience) return false;
        if (top < 0 && EnemyOn(pilot, -top) != null) pilot.Travel(Landing);
        else if (top > 0 && pilot.DistanceTo(Corner) > 1) pilot.Walk(Corner);
        return true;
    }

    static Actor? EnemyOn(Pilot pilot, int top)
    {
        var (nearest, least) = (default(Actor), float.PositiveInfinity);
        foreach (var other in Actor.CachedActors)
        {
            if (!pilot.IsEnemy(other) || TowersCrossings.TopAt(Pilot.PlaceOf(other)) != top) continue;
            if (pilot.DistanceTo(Pilot.PlaceOf(other)) is var distance && distance < least) (nearest, least) = (other, distance);
        }
        return nearest;
    }
}
