namespace KZ.Tour;

/// <summary>No error line is written, from the start of the game to its return to the menu.</summary>
sealed class ErrorLines : Check
{
    const string Errors = "errors";

    public override Place Order => Place.Machine;

    public override void Started(Line line) => Log.Written += written =>
    {
        if (written.Kind != LogKind.Error) return;
        // Any thread may write the log.
        Engine.Post(() =>
        {
            if (line.Tally.Count(Errors) == 0) line.Fail($"an error line was written {line.StateTime:0.0} s into {line.State}: {written.Text}");
            line.Tally.Add(Errors);
        });
    };

    public override string Column(MatchPlan plan, Tally tally) => $"{tally.Count(Errors)} errors";
}
