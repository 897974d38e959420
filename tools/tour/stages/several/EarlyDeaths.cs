using KZ.Content;

namespace KZ.Tour;

/// <summary>Counts deaths soon after the start: on high and narrow stages, a round must not be over before it has begun.</summary>
sealed class EarlyDeaths : Check
{
    const string Name = "death in the first 20 s";
    const double Early = 20;

    public override Place Order => Place.Stage;

    public override bool Suits(MatchPlan plan) =>
        plan.Stage is Billboard.Key or Subway.Key or Trucks.Key or CircusTrain.Key or StreetsRemake.Key or Towers.Key or BigWheel.Key
            or Summit.Key or Gondola.Key or Elevators.Key && !plan.IsAboutPoints;

    public override void Died(Line line, Life life)
    {
        if (line.InRound) line.Tally.Add(Name, line.StateTime < Early ? 1 : 0);
    }

    public override string Column(MatchPlan plan, Tally tally) =>
        $"{tally.Sum(Name) / Math.Max(1, tally.Count(Name)):0%} of deaths in the first {Early} s";
}
