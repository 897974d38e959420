using KZ.Content;
using KZ.Gamemodes;

namespace KZ.Tour;

/// <summary>Like a player, a pilot mostly gets off a hatch that rattles: it makes for the beam that the hatch hangs on.</summary>
sealed class LeavingHatches : Habit
{
    const float Attention = 0.8f;

    List<Hatch>? hatches;
    bool? heeds;

    public override Rank Urgency => Rank.Stage;

    public override bool Suits(string stage, GameModeEnum mode) => stage == Chute.Key;

    public override bool Act(Pilot pilot)
    {
        foreach (var hatch in hatches ??= Find.All<Hatch>())
        {
            if (hatch == null || !hatch.Threatens) continue;

            var off = pilot.Place - hatch.Hinge;
            if (MathF.Abs(off.X) > 2 || MathF.Abs(off.Z) > 4.1f) continue;
            if (!(heeds ??= pilot.Dice.Chance(Attention))) return false;

            // Near its end the way out is along the pit.
            var beam = pilot.Place with { X = hatch.Hinge.X + hatch.HingeSide * 0.35f };
            var goal = off.Z < -2.6f ? pilot.Place with { Z = hatch.Hinge.Z - 4.1f } : beam;
            if (pilot.DistanceTo(goal) > 0.25f) pilot.Walk(goal);
            return true;
        }
        heeds = null;
        return false;
    }
}
