using KZ.Content;
using KZ.Gamemodes;

namespace KZ.Tour;

/// <summary>Like players, some pilots make for the box between the quays when a round begins, and fight it out there.</summary>
sealed class BoardingBoxes : Habit
{
    const float Keen = 0.55f, Patience = 6;

    static readonly Vector3 Berth = Vector3.UnitX * Containers.Berth;

    double? triesUntil;

    public override bool Suits(string stage, GameModeEnum mode) =>
        stage == Containers.Key && GameModes.Of(mode).IsElimination;

    public override bool Act(Pilot pilot)
    {
        triesUntil ??= pilot.Dice.Chance(Keen) ? Clock.Now + Patience : 0;
        if (pilot.DistanceTo(Berth) < 1.8f || !Ground.IsBelow(Berth + Vector3.UnitY)) triesUntil = 0;
        if (Clock.Now > triesUntil) return false;
        pilot.Travel(Berth, run: true);
        return true;
    }
}
