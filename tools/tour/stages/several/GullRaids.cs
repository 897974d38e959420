/*
 * Watches on each step whom every gull holds and how long it has been in one state. A hold stamps
 * the victim and marks the round, so that a death less than 4 seconds later and the round itself
 * are tallied as 1. Rounds under 90 seconds are tallied apart from longer ones. A gull that stays
 * in one state for over 30 seconds while its machine is in an AngryState is reported as a failure.
 */
using KZ.FSM.Bird;
using KZ.Game.Critters;
using Voriz;

namespace KZ.Tour;

/// <summary>
/// On any stage with gulls: in how many long rounds one takes a bruiser, how many they kill, and that none hunts for ever.
/// </summary>
sealed class GullRaids : Check
{
    const string Round = "round with gulls", LongRound = "long round with gulls", Dead = "death after a gull";
    const double Long = 90, Aftermath = 4, LongestHunt = 30;

    readonly Dictionary<Actor, double> lastHeld = [];
    readonly Dictionary<BirdActor, (BirdStateID State, double Since)> states = [];
    List<BirdActor> gulls = [];
    bool took;

    public override Place Order => Place.Stage;

    public override void RoundBegan(Line line) => (gulls, took) = (Find.All<BirdActor>(), false);

    public override void Step(Line line)
    {
        foreach (var gull in gulls.Where(static gull => gull != null))
        {
            if (gull.GrabbedItem.Live()?.Get<Actor>().Live() is { } held) (lastHeld[held], took) = (Clock.Now, true);
            var state = gull.GetCurrentState();
            // A gull not seen before, or a change of state, starts the time anew.
            if (!states.TryGetValue(gull, out var last) || last.State != state) states[gull] = (state, Clock.Now);
            else if (gull.birdMachine!.currentState is AngryState && Clock.Now - last.Since > LongestHunt)
            {
                line.Fail($"a gull stayed in {state} for {LongestHunt} s, at {Where(gull.body!.Position)}");
                // Clock.Now less positive infinity is never above the limit, so one stay is
                // reported once; the next change of state sets a real time again.
                states[gull] = (state, double.PositiveInfinity);
            }
        }
    }

    public override void Died(Line line, Life life)
    {
        // Stages without gulls add no entries, which lets Column return null there.
        if (gulls.Count > 0) line.Tally.Add(Dead, lastHeld.TryGetValue(life.Actor, out var when) && Clock.Now - when < Aftermath ? 1 : 0);
    }

    public override void RoundEnded(Line line)
    {
        // A round of 89 s goes under Round, one of 90 s under LongRound.
        if (gulls.Count > 0) line.Tally.Add(line.StateTime < Long ? Round : LongRound, took ? 1 : 0);
    }

    public override string? Column(MatchPlan plan, Tally tally) => tally.Count(Round) + tally.Count(LongRound) == 0 ? null
        : $"a gull takes somebody in {tally.Sum(LongRound)} of {tally.Count(LongRound)} rounds of {Long} s and {tally.Sum(Round)} of "
        + $"{tally.Count(Round)} shorter ones, {tally.Sum(Dead)} of {tally.Count(Dead)} deaths by gulls";
}
