using System.Diagnostics;
using KZ.App;

namespace Bench;

/// <summary>Eight bruisers who fight in the arena for a minute: what a fixed step costs, physics and game together.</summary>
sealed class BrawlGroup : Group
{
    public override string Name => "brawl";

    /// <summary>Starts the engine with the brawl of seed 1, on one thread.</summary>
    public static void Start(KZ.Show.Brawl? brawl = null)
    {
        Dice.StartRun(1);
        brawl ??= new KZ.Show.Brawl();
        Engine.Start(brawl.Options(Arguments("-headless")));
        GameStart.StepUntil(() => brawl.Ready);
        Physics.Parallel = false;
    }

    public override void Run()
    {
        Start();
        for (var i = 0; i < 500; i++) Engine.Frame(Clock.Step);

        var times = new double[3000];
        var bytes = new long[3000];
        for (var i = 0; i < times.Length; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            Engine.Frame(Clock.Step);
            times[i] = Stopwatch.GetElapsedTime(start).TotalSeconds / Clock.Step;
            bytes[i] = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        Engine.Close();

        Array.Sort(times);
        Array.Sort(bytes);
        Figure("eight brawling bruisers, share of the step on one thread", times[times.Length / 2], "steps", 0.25);
        Figure("the same, slowest of a hundred steps", times[times.Length * 99 / 100], "steps");
        // Most steps are steady: nobody dies, comes back, speaks or lets go.
        Figure("allocated in a steady step", bytes[bytes.Length / 2], "bytes", 0);
    }
}
