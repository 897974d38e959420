using KZ.Game;

namespace KZ.Tour;

/// <summary>How many rounds have no winner, because the last ones went down together.</summary>
sealed class Draws : Check
{
    const string Name = "draw";

    Line line = null!;

    public override Place Order => Place.Rounds;

    public override bool Suits(MatchPlan plan) => plan.HasRounds && !plan.IsAboutPoints && plan.Players > 1;

    public override void RoundBegan(Line line)
    {
        this.line = line;
        // Each session drops the manager's subscribers.
        GameManagerNew.OnRoundEnd -= Scored;
        GameManagerNew.OnRoundEnd += Scored;
    }

    public override string Column(MatchPlan plan, Tally tally) => $"{tally.Count(Name)} drawn";

    void Scored()
    {
        if (GameManagerNew.Instance.Live()?.ActiveGameMode is LastCrewStanding mode && mode.GetRoundWinners().Count == 0) line.Tally.Add(Name);
    }
}
