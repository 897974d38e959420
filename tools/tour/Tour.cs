namespace KZ.Tour;

/// <summary>Plays every line that the options ask for, each seed in a process of its own, and prints what became of them.</summary>
sealed class Tour(TourOptions options)
{
    /// <summary>The exit code: 1 when a line has failed.</summary>
    public async Task<int> Run()
    {
        var plans = options.Plans();
        if (options.Pictures is { } folder) Directory.CreateDirectory(folder);
        using var places = new SemaphoreSlim(options.Jobs);
        var lines = plans.ConvertAll(plan => Play(plan, places, options.Speed));

        List<Verdict> verdicts = [], slow = [];
        foreach (var line in lines)
        {
            var verdict = await line;
            if (verdict.MissesOnlyTimes) slow.Add(verdict);
            else Tell(verdict);
        }
        // Lines that were only too slow are repeated alone and in real time: others may have kept the machine busy, and lost packets are
        // sent again by the wall clock.
        using var alone = new SemaphoreSlim(1);
        foreach (var verdict in slow) Tell(await Play(verdict.Plan, alone, speed: 1));

        if (options.Pictures is not null) Snapshot.WriteSheet(options.Pictures, plans);
        var failed = verdicts.Count(static verdict => verdict.Faults.Count > 0);
        Console.WriteLine($"{verdicts.Count - failed} of {verdicts.Count} lines are sound.");
        return failed > 0 ? 1 : 0;

        void Tell(Verdict verdict)
        {
            verdicts.Add(verdict);
            Console.WriteLine(verdict);
            if (verdict.Faults.Count == 0) return;
            // A fault of one seed is repeated by that seed alone.
            var seed = verdict.Faults.Select(static fault => fault.Seed).FirstOrDefault(static seed => seed is not null);
            var arguments = Arguments(verdict.Plan with { Seed = seed ?? verdict.Plan.Seed });
            if (seed is null && options.Seeds > 1) arguments.AddRange(["--seeds", $"{options.Seeds}"]);
            Console.WriteLine($"       dotnet run -c Release --project tools/tour -- {string.Join(' ', arguments)}");
        }
    }

    async Task<Verdict> Play(MatchPlan plan, SemaphoreSlim places, int speed)
    {
        var tallies = await Task.WhenAll(Enumerable.Range(plan.Seed, options.Seeds).Select(async seed =>
        {
            var arguments = Arguments(plan with { Seed = seed });
            if (options.Pictures is { } folder && seed == plan.Seed) arguments.AddRange(["--pictures", folder]);
            if (options.Quality is { } quality) arguments.AddRange(["--quality", $"{quality}"]);
            arguments.AddRange(["--speed", $"{speed}"]);
            await places.WaitAsync();
            try
            {
                return await LineProcess.Run(arguments, seed);
            }
            finally
            {
                places.Release();
            }
        }));
        return new Verdict(plan, Tally.Of(tallies), shares: !options.Short);
    }

    List<string> Arguments(MatchPlan plan) =>
    [
        "--stage", plan.Stage, "--mode", plan.ModeId, "--players", $"{plan.Players}", "--seed", $"{plan.Seed}", "--minutes", $"{options.Minutes}",
        .. plan.WithGuest ? [TourOptions.GuestOption] : Array.Empty<string>(),
    ];
}
