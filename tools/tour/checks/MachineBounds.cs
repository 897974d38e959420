using static KZ.Game.GameManagerNew;

namespace KZ.Tour;

/// <summary>The median step takes at most a quarter of its time and allocates nothing; the stage is built within a second.</summary>
sealed class MachineBounds : Check
{
    const string Share = "share of the step", Bytes = "bytes a step", Build = "build";
    const double MostShare = 0.25, LongestBuild = 1;

    readonly Tally steps = new();
    double building;

    public override Place Order => Place.Machine;

    // With a guest the host also records, and sends.
    public override bool Suits(MatchPlan plan) => !plan.WithGuest;

    public override void Step(Line line)
    {
        // The frame that opens the new scene is the first of the next state.
        if (line.State == GameState.ServerChangingScene || building > 0) building += line.Cost.Seconds;
        if (line.State != GameState.ServerChangingScene && building > 0)
        {
            steps.Add(Build, building);
            building = 0;
        }
        if (!line.InRound || !line.Pilots.HaveBegun) return;
        steps.Add(Share, line.Cost.Seconds / Clock.Step);
        steps.Add(Bytes, line.Cost.Bytes);
    }

    public override void AfterPlay(Line line)
    {
        // With scenery and a graphics driver it is not the host that is measured.
        if (!Application.Headless) return;
        line.Tally.Add(Share, steps.Median(Share));
        line.Tally.Add(Bytes, steps.Median(Bytes));
        line.Tally.Add(Build, steps.Max(Build));
    }

    public override string? Column(MatchPlan plan, Tally tally) =>
        tally.Count(Share) == 0 ? null : $"step {tally.Median(Share):0%}, {tally.Max(Bytes)} bytes, build {tally.Median(Build):0.00} s";

    public override IEnumerable<Fault> Judge(MatchPlan plan, Tally tally)
    {
        if (tally.Median(Share) > MostShare) yield return new Fault("the median step takes more than a quarter of its time", IsTime: true);
        if (tally.Max(Bytes) > 0) yield return new Fault("the median step allocates");
        if (tally.Median(Build) > LongestBuild) yield return new Fault("the stage takes more than a second to build", IsTime: true);
    }
}
