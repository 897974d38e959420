using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Bench;

/// <summary>Plays a brawl with the same seed in two processes: every pose of every step must be the same for ten minutes.</summary>
sealed class RepeatGroup : Group
{
    const string ChildMark = "BENCH_REPEAT_CHILD";
    const int Steps = 10 * 60 * 50;

    public override string Name => "repeat";

    public override void Run()
    {
        if (Environment.GetEnvironmentVariable(ChildMark) is not null)
        {
            Play();
            return;
        }
        Task<string[]>[] runs = [Child(), Child()];
        var same = runs[0].Result.AsSpan().CommonPrefixLength(runs[1].Result);
        Figure("steps from the first difference between two processes on", Steps - same, "steps", 0);
    }

    async Task<string[]> Child()
    {
        var start = new ProcessStartInfo("dotnet", [typeof(RepeatGroup).Assembly.Location, Name]) { RedirectStandardOutput = true };
        start.Environment[ChildMark] = "1";
        using var child = Process.Start(start)!;
        var lines = (await child.StandardOutput.ReadToEndAsync()).Split('\n');
        return Array.FindAll(lines, static line => line.StartsWith("poses", StringComparison.Ordinal));
    }

    static void Play()
    {
        BrawlGroup.Start();
        for (var step = 0; step < Steps; step++)
        {
            Engine.Frame(Clock.Step);
            // An empty arena would repeat whatever is wrong.
            if (step == 500 && Voriz.Actor.CachedActors.Count < 2) break;
            var sum = 0L;
            foreach (var body in Find.All<Body>())
                foreach (var bits in MemoryMarshal.Cast<Matrix4x4, int>([body.Transform.WorldMatrix])) sum = unchecked(sum * 31 + bits);
            Console.WriteLine($"poses {sum}");
        }
        Engine.Close();
    }
}
