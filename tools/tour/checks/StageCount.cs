namespace KZ.Tour;

/// <summary>A stage's own count: the share of its rounds in which something happened, such as its joke.</summary>
public abstract class StageCount(string stage, string name) : Check
{
    bool happened;

    public override Place Order => Place.Stage;

    public override bool Suits(MatchPlan plan) => plan.Stage == stage && plan.HasRounds;

    public override void RoundBegan(Line line) => happened = false;

    public override void RoundEnded(Line line)
    {
        if (happened) line.Tally.Add(name);
    }

    public override string Column(MatchPlan plan, Tally tally) =>
        $"{name} in {tally.Count(name) / Math.Max(1.0, tally.Count(RoundsEnd.Lengths)):0%}";

    /// <summary>Counts the present round.</summary>
    protected void Happened() => happened = true;
}
