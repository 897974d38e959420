using System.Diagnostics;
using System.Runtime.InteropServices;
using KZ.App;
using KZ.Content;
using KZ.Tour;

namespace Bench;

/// <summary>
/// Plays with the same seed in two processes: every pose of every step must be the same, for ten minutes of a brawl and for a minute and a
/// half on each stage.
/// </summary>
sealed class RepeatGroup : Group
{
    const string ChildMark = "BENCH_REPEAT_CHILD";
    const int Brawl = 10 * 60 * 50, Match = 90 * 50;

    public override string Name => "repeat";

    public override void Run()
    {
        if (Environment.GetEnvironmentVariable(ChildMark) is not null)
        {
            Play();
            return;
        }
        Task<ILookup<string, string>>[] runs = [Child(), Child()];
        Compare("a brawl", Brawl);
        foreach (var stage in Stages.All) Compare(stage.Key, Match);

        void Compare(string what, int steps)
        {
            var same = runs[0].Result[what].ToArray().AsSpan().CommonPrefixLength(runs[1].Result[what].ToArray());
            Figure($"{what}, steps from the first difference between two processes on", steps - same, "steps", 0);
        }
    }

    async Task<ILookup<string, string>> Child()
    {
        var start = new ProcessStartInfo("dotnet", [typeof(RepeatGroup).Assembly.Location, Name]) { RedirectStandardOutput = true };
        start.Environment[ChildMark] = "1";
        using var child = Process.Start(start)!;
        var lines = (await child.StandardOutput.ReadToEndAsync()).Split('\n');
        return lines.Select(static line => line.Split('\t')).Where(static parts => parts is ["poses", _, _])
            .ToLookup(static parts => parts[1], static parts => parts[2]);
    }

    static void Play()
    {
        BrawlGroup.Start();
        Record("a brawl", Brawl);
        Engine.Close();
        foreach (var stage in Stages.All)
        {
            Dice.StartRun(1);
            Engine.Start(GameStart.WithoutMenu(Arguments("-headless")));
            Physics.Parallel = false;
            GameStart.StepUntil(static () => GameStart.Done);
            using (new TourOptions(["--stage", stage.Key, TourOptions.ShortOption]).Plans()[0].Launch()) Record(stage.Key, Match);
            Engine.Close();
        }
    }

    static void Record(string what, int steps)
    {
        for (var step = 0; step < steps; step++)
        {
            Engine.Frame(Clock.Step);
            // An empty stage would repeat whatever is wrong.
            if (step == 1000 && Voriz.Actor.CachedActors.Count < 2) break;
            var sum = 0L;
            foreach (var body in Find.All<Body>())
                foreach (var bits in MemoryMarshal.Cast<Matrix4x4, int>([body.Transform.WorldMatrix])) sum = unchecked(sum * 31 + bits);
            Console.WriteLine($"poses\t{what}\t{sum}");
        }
    }
}
