/*
 * Act goes through three stages over successive calls: a dice roll when the load changes, the
 * carry to the lane, and a short walk away once the load is there.
 */
using KZ.Content;
using KZ.Gamemodes;
using KZ.NetworkedInput;
using Voriz;

namespace KZ.Tour;

/// <summary>Like a player, a pilot on the street would now and then rather lay a sleeper in the lane than down a drain.</summary>
sealed class FeedingTheTraffic : Habit
{
    const float Mischief = 0.4f, Patience = 8, LeavesItFor = 1.5f;

    Actor? load;
    bool tempted;
    double since, left = double.NegativeInfinity;

    public override Rank Urgency => Rank.Stage;

    public override bool Suits(string stage, GameModeEnum mode) =>
        stage == StreetsRemake.Key && GameModes.Of(mode).IsElimination;

    public override bool Act(Pilot pilot)
    {
        if (Clock.Now - left < LeavesItFor)
        {
            pilot.Walk(pilot.Place with { Z = StreetsRemake.Lane - 3 });
            return true;
        }
        if (pilot.Load != load)
        {
            load = pilot.Load;
            // One roll for each change of load: rolled on every call, 0.4 would soon come up for
            // nearly every sleeper.
            tempted = pilot.Dice.Chance(Mischief);
            since = Clock.Now;
        }
        // A load taken at 10 is carried from 10.5 to 18; outside that span the habit declines.
        if (load == null || !tempted || Clock.Now - since is < 0.5 or > Patience) return false;
        if (MathF.Abs(Pilot.PlaceOf(load).Z - StreetsRemake.Lane) < 0.6f)
        {
            // This call asks for no grab or lift, and starts the 1.5 seconds of walking away.
            left = Clock.Now;
            return true;
        }
        pilot.Travel(pilot.Place with { Y = 0, Z = StreetsRemake.Lane });
        pilot.Grab(load.Transform);
        pilot.Hold(InputState.INPUT_LIFT);
        return true;
    }
}
