/*
 * Each step casts a short ray down from every living fighter and keeps in a set those whose last
 * ground carried a ContainerTinter. A death then tallies 1 or 0, and the column shows the sum over
 * the count.
 */
using KZ.Content;

namespace KZ.Tour;

/// <summary>How many of those who drown in the harbour last stood on a hanging box.</summary>
sealed class BoxDeaths : Check
{
    const string Name = "death from a box";

    readonly HashSet<Life> aboard = new(32);

    public override Place Order => Place.Stage;

    public override bool Suits(MatchPlan plan) => plan.Stage == Containers.Key && !plan.IsAboutPoints;

    public override void Step(Line line)
    {
        foreach (var life in line.Living)
        {
            // In the air the ray misses and the last ground stands, so a fall from a box still
            // counts.
            if (!Physics.Ray(life.Place, -Vector3.UnitY, out var ground, 0.8f, Ground.Stage)) continue;
            if (ground.Collider.Get<ContainerTinter>() != null) aboard.Add(life);
            else aboard.Remove(life);
        }
    }

    public override void Died(Line line, Life life) => line.Tally.Add(Name, aboard.Remove(life) ? 1 : 0);

    public override string Column(MatchPlan plan, Tally tally) =>
        $"{tally.Sum(Name) / Math.Max(1, tally.Count(Name)):0%} of deaths from a box";
}
