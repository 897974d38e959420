/*
 * Keeps a pilot without a load at a hill that can be captured, and looks for another once that one
 * no longer can.
 */
using KZ.Gamemodes;

namespace KZ.Tour;

/// <summary>Goes to the hill, and fights whoever else stands on it.</summary>
sealed class HoldingTheHill : Habit
{
    TheHill? hill;

    public override bool Suits(string stage, GameModeEnum mode) => mode == GameModeEnum.KingOfTheHill;

    public override bool Act(Pilot pilot)
    {
        if (hill == null || !hill.Captureable) hill = Find.All<TheHill>().Find(static one => one.Captureable);
        if (hill == null || pilot.Load != null) return false;
        var top = hill.Transform.Position;
        // Beyond 3 from the top it runs, from there to 0.5 it walks, and nearer it stands.
        if (pilot.NearestEnemy(top, within: 2).Live() is { } rival) pilot.Fight(rival);
        else if (pilot.DistanceTo(top) > 0.5f) pilot.Travel(top, run: pilot.DistanceTo(top) > 3);
        else pilot.Stand();
        return true;
    }
}
