using KZ.Networking.Utils;

namespace KZ.Tour;

/// <summary>Where points decide, somebody must score.</summary>
sealed class Scoring : Check
{
    const string Points = "points";

    int score;

    public override bool Suits(MatchPlan plan) => plan.IsAboutPoints;

    static int Score => KZNetUtils.GetActiveCrewIDs().Sum(KZNetUtils.GetCrewMapScore);

    public override void RoundBegan(Line line) => score = Score;

    public override void Step(Line line)
    {
        if (line.InRound) Count(line);
    }

    public override void RoundEnded(Line line) => Count(line);

    public override string Column(MatchPlan plan, Tally tally) => $"{tally.Sum(Points)} points";

    public override IEnumerable<Fault> Judge(MatchPlan plan, Tally tally) =>
        plan.IsPractice || tally.Sum(Points) > 0 ? [] : [new Fault("nothing was decided: nobody scored")];

    void Count(Line line)
    {
        var now = Score;
        if (now > score) line.Tally.Add(Points, now - score);
        score = now;
    }
}
