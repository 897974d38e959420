using KZ.Gamemodes;
using KZ.Networking.Utils;

namespace KZ.Tour;

/// <summary>Football must flow: at least a goal a minute, at most two balls out, and goals for both sides.</summary>
sealed class FootballFlows : Check
{
    const string Minutes = "minutes of football", Pops = "pops", GoalsOf = "goals of ";

    /// <summary>Fewer minutes than these say nothing about a rate.</summary>
    const double Enough = 10;

    bool popped;

    public override bool Suits(MatchPlan plan) => plan.Mode == GameModeEnum.Football;

    public override void Step(Line line)
    {
        var now = Football.Current.Live() is { HasPopped: true };
        if (now && !popped) line.Tally.Add(Pops);
        popped = now;
    }

    public override void RoundEnded(Line line)
    {
        line.Tally.Add(Minutes, line.StateTime / 60);
        for (var crew = 0; crew < 2; crew++) line.Tally.Add(GoalsOf + crew, Math.Max(KZNetUtils.GetCrewMapScore(crew), 0));
    }

    public override string Column(MatchPlan plan, Tally tally) =>
        $"{tally.Sum(GoalsOf + 0)}:{tally.Sum(GoalsOf + 1)}, {Goals(tally):0.0} goals and {Outs(tally):0.0} pops a minute";

    public override IEnumerable<Fault> Judge(MatchPlan plan, Tally tally)
    {
        if (tally.Sum(Minutes) < Enough) yield break;
        if (Goals(tally) < 1) yield return new Fault("less than a goal a minute");
        if (Outs(tally) > 2) yield return new Fault("more than two pops a minute");
        if (tally.Sum(GoalsOf + 0) == 0 || tally.Sum(GoalsOf + 1) == 0) yield return new Fault("one side never scored");
    }

    static double Goals(Tally tally) => (tally.Sum(GoalsOf + 0) + tally.Sum(GoalsOf + 1)) / Math.Max(tally.Sum(Minutes), 0.01);

    // A goal pops the ball too.
    static double Outs(Tally tally) => tally.Count(Pops) / Math.Max(tally.Sum(Minutes), 0.01) - Goals(tally);
}
