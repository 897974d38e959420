/*
 * Runs a second game process in lockstep with the host's match and compares what the two sides
 * saw. Each step first waits for the guest's frame begun in the step before, then sends orders,
 * and last starts the guest's next frame, which runs beside the host's. Both sides record poses in
 * stretches with the same numbers, and keep a diary. After play the recordings are compared
 * stretch by stretch, and the diaries, events and largest differences become tally entries and
 * faults.
 */
using Wire;

namespace KZ.Tour;

/// <summary>Leads the guest of a line, and fails the line where the guest sees another match than the host.</summary>
sealed class GuestSeesTheSame : Check
{
    const string Late = "guest's lag", Rate = "guest's bytes a second", Worst = "guest's worst: ";

    /// <summary>Seconds of a match that are compared at a time, and those that the last news needs to reach the guest.</summary>
    const double Stretch = 20, LastNews = 1.5;

    readonly Witness witness = new();
    /// <summary>
    /// The largest difference of each whole thing over all stretches, by the name that Compare cuts
    /// out.
    /// </summary>
    readonly Dictionary<string, PoseComparison.Difference> worst = [];
    LedGuest guest = null!;
    /// <summary>
    /// NaN until the guest is told to join, so it is both the flag for that and the start of the
    /// time that bytes are divided by.
    /// </summary>
    double joined = double.NaN, stretchBegan;
    int stretches;
    bool drawn;

    public override Place Order => Place.Machine;

    public override bool Suits(MatchPlan plan) => plan.WithGuest;

    public override void BeforeMatch(Line line)
    {
        guest = new LedGuest(line.Plan, line.Pictures is null ? [] : ["--pictures", line.Pictures]);
        Skein.NetworkManager.OnLocalClientStarted += witness.Listen;
    }

    public override void Step(Line line)
    {
        guest.AwaitFrame(line.Speed);
        if (double.IsNaN(joined) && NetworkServer.active)
        {
            joined = Clock.RealNow;
            guest.Join();
        }
        guest.RelayPilots(line);
        // LeadFrame sends the guest the host's time for its frame, so both recordings are stamped
        // by one clock.
        witness.Look(Clock.RealNow);
        // This stands before the start below, so that within a round a full stretch can end and
        // the next begin in the same step.
        if (witness.Records && (!line.InRound || Clock.RealNow - stretchBegan >= Stretch)) EndStretch();
        if (!witness.Records && line.InRound)
        {
            stretchBegan = Clock.RealNow;
            witness.Begin();
            guest.Order(GuestSide.Record);
        }
        if (line.Pictures is not null && !drawn && Clock.Now >= line.Pilots.Begin + Snapshot.Moment)
        {
            drawn = true;
            guest.Order(GuestSide.Draw);
        }
        guest.LeadFrame();
    }

    public override void AfterPlay(Line line)
    {
        guest.AwaitFrame(line.Speed);
        if (witness.Records) EndStretch();
        // Copied before the extra frames, since the guest need not have heard of what the host
        // notes during them.
        string[] diary = [.. witness.Diary];
        for (var end = Clock.RealNow + LastNews; Clock.RealNow < end; guest.AwaitFrame(line.Speed))
        {
            guest.LeadFrame();
            Engine.Frame(Clock.Step);
        }
        // Orders are read in sequence, so the dot that answers this one comes after every earlier
        // save was handled.
        guest.Order(GuestSide.Report);
        guest.Await();
        witness.Finish();
        for (var stretch = 0; stretch < stretches && !guest.Ended; stretch++) Compare(line, stretch);
        // Disposing of the guest deletes its folder with the recordings of both sides, so the
        // comparisons must come first.
        using (guest) Judge(line, diary);
    }

    public override string Column(MatchPlan plan, Tally tally)
    {
        var furthest = tally.Under(Worst).Select(static entry => entry.Name).MaxBy(name => tally.Max(Worst + name));
        return $"guest {tally.Median(Late):0.00} s late, {tally.Median(Rate) / 1000:0} KB/s, worst: {furthest ?? "nothing"}";
    }

    public override IEnumerable<Fault> Judge(MatchPlan plan, Tally tally) =>
        tally.Median(Late) > PoseComparison.MostLag ? [new Fault($"the guest is over {PoseComparison.MostLag} s late", IsTime: true)] : [];

    static bool IsBanner(string entry) => entry.StartsWith("banner");

    // Poses are compared after the match, since a long frame would hold up the packets.
    void EndStretch()
    {
        witness.End(RecordingHere(stretches));
        guest.Order($"{GuestSide.Save} {stretches++}");
    }

    string RecordingHere(int stretch) => GuestSide.RecordingIn(guest.Folder, stretch) + "-here";

    /// <summary>
    /// Stretches with less than about a second of frames are skipped. Without moving things the
    /// typical error is 0/0, and the lag then means nothing. "Car/Wheel near (1, 2, 3)" and "Car
    /// (2)" both count as "Car".
    /// </summary>
    void Compare(Line line, int stretch)
    {
        line.Heartbeat?.Invoke();
        var (here, there) = (PoseRecording.Load(RecordingHere(stretch)), PoseRecording.Load(GuestSide.RecordingIn(guest.Folder, stretch)));
        if (here.Times.Count < 1 / Clock.Step) return;
        string[] names = [.. here.Names.Union(there.Names)];
        var comparison = new PoseComparison(here.Of(names), there.Of(names));
        if (!double.IsNaN(comparison.TypicalError)) line.Tally.Add(Late, comparison.Lag);
        // The faults of all parts of a figure or machine make one line.
        foreach (var difference in comparison.Differences())
            if (difference.Thing.Split(["/", " ("], StringSplitOptions.None)[0].Split(" near")[0] is var whole && difference.Share > (worst.GetValueOrDefault(whole)?.Share ?? 0)) worst[whole] = difference;
    }

    void Judge(Line line, string[] diary)
    {
        if (guest.Ended) line.Fail("the guest's process has ended");
        if (Told("left").FirstOrDefault() is { } reason) line.Fail($"the guest has left: {reason}");
        if (Told("error").FirstOrDefault() is { } error) line.Fail($"the guest wrote an error line: {error}");
        if (!guest.Steered) line.Fail("the guest's pilots never moved");
        foreach (var bytes in Told("bytes")) line.Tally.Add(Rate, long.Parse(bytes) / (Clock.RealNow - joined));

        // Rounds travel with the model and banners by themselves, so only each kind keeps its order.
        foreach (var kind in diary.GroupBy(IsBanner))
        {
            string[] had = [.. kind], heard = [.. Told("diary").Where(entry => IsBanner(entry) == kind.Key)];
            // If the host had a, b, c and the guest a, c, the common prefix is 1 and the fault
            // names b against c. Entries that the guest has beyond the host's are no fault.
            if (had.AsSpan().CommonPrefixLength(heard) is var same && same < had.Length)
                line.Fail($"the host had \"{had[same]}\" where the guest had \"{heard.ElementAtOrDefault(same) ?? "nothing"}\"");
        }

        var differences = worst.Values.OrderByDescending(static difference => difference.Share).ToList();
        // Noted even where the share is within what is allowed, so that the column can name a
        // worst.
        if (differences is [var first, ..]) line.Tally.Add($"{Worst}{first.Thing} {first.How}", first.Share);
        foreach (var fault in differences.TakeWhile(static difference => difference.Share > 1))
            line.Tally.Faults.Add(new Fault($"the guest differs: {fault.Thing} {fault.How}", line.Plan.Seed, fault.IsTime));
    }

    IEnumerable<string> Told(string kind) => guest.Events.Where(told => told.StartsWith(kind + ' ')).Select(told => told[(kind.Length + 1)..]);
}
