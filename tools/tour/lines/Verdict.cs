namespace KZ.Tour;

/// <summary>A line as it is printed: its columns, and below them its faults.</summary>
public sealed class Verdict
{
    const int MostFaults = 8, MostLinesOfFault = 6;

    readonly List<string> columns;

    /// <param name="shares">Judges also what takes many rounds to tell.</param>
    public Verdict(MatchPlan plan, Tally tally, bool shares = true)
    {
        Plan = plan;
        // Where every seed has crashed, nothing has been seen that could be judged.
        var checks = tally.Values.Count > 0 ? Check.For(plan) : [];
        columns = [.. checks.Select(check => check.Column(plan, tally)).OfType<string>()];
        Faults = shares ? [.. tally.Faults, .. checks.SelectMany(check => check.Judge(plan, tally))] : tally.Faults;
    }

    public MatchPlan Plan { get; }
    public List<Fault> Faults { get; }

    public bool MissesOnlyTimes => Faults.Count > 0 && Faults.TrueForAll(static fault => fault.IsTime);

    public override string ToString() => string.Join('\n',
    [
        $"{(Faults.Count > 0 ? "FAILED" : "ok"),-6} {$"{Plan.Stage} {Plan.ModeId} x{Plan.Players}",-24} {string.Join(" | ", columns)}",
        .. Faults.DistinctBy(static fault => fault.Text).Take(MostFaults).SelectMany(static fault =>
            $"{(fault.Seed is { } seed ? $"seed {seed}: " : "")}{fault.Text}".Split('\n').Take(MostLinesOfFault).Select(static text => "       " + text)),
    ]);
}
