/*
 * Measures in each round the time from the first step that finds a living player hit to the
 * round's end. Step notes that moment, RoundEnded tallies the difference, and Judge compares the
 * median of all rounds with the least that is wanted.
 */
namespace KZ.Tour;

/// <summary>How long two players fight: whoever is out at the first blow waits for the next round longer than it has lasted.</summary>
sealed class FirstBlow : Check
{
    const string Name = "duel";
    const int RoundsToJudge = 20;
    const double LeastSeconds = 8;

    double? first;

    public override Place Order => Place.Rounds;

    public override bool Suits(MatchPlan plan) => plan is { Players: 2, HasRounds: true, IsAboutPoints: false };

    public override void RoundBegan(Line line) => first = null;

    public override void Step(Line line)
    {
        // Only the first blow counts, so later steps leave it alone until RoundBegan clears it.
        if (first is not null || !line.InRound || !line.Pilots.HaveBegun) return;
        foreach (var life in line.Living)
            if (life.WasHit) first = line.StateTime;
    }

    /// <summary>
    /// A blow at 12 s in a round of 30 s gives 18; a round without any blow gives 0 and pulls the
    /// median down.
    /// </summary>
    public override void RoundEnded(Line line) => line.Tally.Add(Name, first is { } blow ? line.StateTime - blow : 0);

    public override string Column(MatchPlan plan, Tally tally) => $"{tally.Median(Name):0.0} s from the first blow";

    public override IEnumerable<Fault> Judge(MatchPlan plan, Tally tally) =>
        tally.Count(Name) < RoundsToJudge || tally.Median(Name) >= LeastSeconds ? []
            : [new Fault($"two players fight for less than {LeastSeconds} s")];
}
