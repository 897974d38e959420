using KZ.Content;
using KZ.Gamemodes;

namespace KZ.Tour;

/// <summary>Where the last one standing wins, a pilot steps back from whoever is on the way down, so as not to be pulled along.</summary>
sealed class LettingThemFall : Habit
{
    /// <summary>The distances within which a pilot watches somebody who falls, and steps back.</summary>
    const float Near = 2, ArmsLength = 1.4f;

    public override bool Suits(string stage, GameModeEnum mode) =>
        (stage is Dam.Key or Subway.Key) && GameModes.Of(mode).IsElimination;

    public override bool Act(Pilot pilot)
    {
        if (!pilot.OnGround || pilot.Load != null || pilot.NearestEnemy(pilot.Place, Near).Live() is not { } enemy) return false;
        var there = Pilot.PlaceOf(enemy);
        if (Ground.IsBelow(there)) return false;
        if (pilot.DistanceTo(there) < ArmsLength) pilot.Walk(2 * pilot.Place - there);
        else pilot.Face(there);
        return true;
    }
}
