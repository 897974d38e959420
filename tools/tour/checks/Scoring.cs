/*
 * Compares each crew's score with the one last seen and tallies every point gained, in total and
 * by crew. Step does so during a round and RoundEnded once more, for points that came after the
 * last step in it.
 */
using KZ.Networking.Utils;

namespace KZ.Tour;

/// <summary>Where points decide, somebody must score.</summary>
sealed class Scoring : Check
{
    const string Points = "points", OfCrew = "point of crew ";

    readonly Dictionary<int, int> scores = [];

    public override bool Suits(MatchPlan plan) => plan.IsAboutPoints;

    public override void RoundBegan(Line line) => scores.Clear();

    public override void Step(Line line)
    {
        if (line.InRound) Count(line);
    }

    public override void RoundEnded(Line line) => Count(line);

    public override string Column(MatchPlan plan, Tally tally) => $"{tally.Sum(Points)} points"
        + (plan.Crews is null ? "" : $" ({string.Join(" and ", tally.Under(OfCrew).Select(static crew => crew.Count))} by side)");

    public override IEnumerable<Fault> Judge(MatchPlan plan, Tally tally) =>
        plan.IsPractice || tally.Sum(Points) > 0 ? [] : [new Fault("nothing was decided: nobody scored")];

    void Count(Line line)
    {
        foreach (var crew in KZNetUtils.GetActiveCrewIDs())
        {
            var now = KZNetUtils.GetCrewMapScore(crew);
            // A crew seen for the first time in a round starts from its present score, so older
            // points are not counted again. From 2 to 4 the loop runs twice; a score that falls
            // adds nothing and becomes the new base.
            for (var point = scores.GetValueOrDefault(crew, now); point < now; point++)
            {
                line.Tally.Add(Points, 1);
                line.Tally.Add(OfCrew + crew);
            }
            scores[crew] = now;
        }
    }
}
