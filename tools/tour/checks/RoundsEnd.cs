/*
 * Tallies the length of each round and whether it beat the timer, and fails the line if play is
 * over and no round has ended.
 */
using KZ.Game;

namespace KZ.Tour;

/// <summary>A round must end; how long it takes, and whether the timer had to end it.</summary>
sealed class RoundsEnd : Check
{
    /// <summary>
    /// FlagsLast and HillHeld judge by these entries too, so a change in their meaning changes
    /// those verdicts.
    /// </summary>
    public const string Lengths = "round", InTime = "round before the timer";

    public override Place Order => Place.Rounds;

    public override bool Suits(MatchPlan plan) => plan.HasRounds;

    public override void RoundEnded(Line line)
    {
        line.Tally.Add(Lengths, line.StateTime);
        // Without a manager or an active mode the comparison is with null, and the round does not
        // count as ended before the timer.
        if (GameManagerNew.Instance.Live()?.ActiveGameMode?.IsTimerExpired() == false) line.Tally.Add(InTime);
    }

    public override void AfterPlay(Line line)
    {
        if (line.Tally.Count(Lengths) > 0) return;
        var standing = line.Living.Select(static life => $"{(life.IsComputer ? "a computer's" : "a player's")} at {Where(life.Place)}");
        line.Fail($"no round ended; there stand {string.Join(", ", standing)}");
    }

    public override string Column(MatchPlan plan, Tally tally) =>
        $"{tally.Count(Lengths)} rounds, {tally.Count(InTime)} before the timer, median {tally.Median(Lengths):0} s";
}
