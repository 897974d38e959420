/*
 * Each call searches the flags anew, then either fights a carrier or settles on the nearest
 * uncaptured foreign flag. The same flag stays wanted while it is carried, and only the goal
 * switches, from the flag to the home point.
 */
using KZ.Gamemodes;
using KZ.Gamemodes.CTF;

namespace KZ.Tour;

/// <summary>Fetches the nearest foreign flag to the own base; every third pilot hunts whoever carries a flag.</summary>
sealed class StealingFlags : Habit
{
    readonly List<Flag> flags = [];
    FlagCapturePoint? home;
    Gusts? gusts;

    public override bool Suits(string stage, GameModeEnum mode) => mode == GameModeEnum.CaptureTheFlag;

    public override bool Act(Pilot pilot)
    {
        flags.Clear();
        Find.All(Scenes.Active, flags);
        if (home == null) home = HomeOf(pilot.Actor.crewID);

        Flag? wanted = null;
        foreach (var flag in flags)
        {
            if (flag.Captured) continue;
            // Numbers 2, 5, 8 and so on hunt. This comes before the crew check, so an enemy who
            // carries the pilot's own flag counts too.
            if (pilot.Number % 3 == 2 && Pilot.HolderOf(flag.Transform).Live() is { } carrier && pilot.IsEnemy(carrier))
            {
                pilot.Fight(carrier);
                return true;
            }
            if (flag.CrewID == pilot.Actor.crewID) continue;
            if (wanted == null || pilot.DistanceTo(flag.Transform.Position) < pilot.DistanceTo(wanted.Transform.Position)) wanted = flag;
        }
        if (wanted == null || home == null) return false;

        var held = pilot.HandsOn(wanted.Transform) > 0;
        var goal = held ? home.Transform.Position : wanted.Transform.Position;
        if (!(gusts ??= new()).BarTheWay(pilot, goal)) pilot.Travel(goal);
        // The grab is asked for again on each call while the flag is held, even when the gusts bar
        // the way.
        if (held || pilot.DistanceTo(wanted.Transform.Position) < 1.2f) pilot.Grab(wanted.Transform);
        return true;
    }

    static FlagCapturePoint? HomeOf(int crew) => Find.All<FlagCapturePoint>().Find(point => point.CrewID == crew);
}
