using System.Diagnostics;
using KZ.App;
using KZ.Content;
using KZ.Game;
using KZ.Show;
using Voriz;

namespace Bench;

/// <summary>Measures the cost of the stages' props, each against the same scene without it.</summary>
sealed partial class ThingsGroup : Group
{
    public override string Name => "things";

    public override void Run()
    {
        MeasureBreaking();
        MeasureWaiting();
        MeasureWater();
        MeasureShield();
    }

    static void Boot()
    {
        Dice.StartRun(1);
        Engine.Start(GameStart.WithoutMenu(Arguments("-headless")));
        GameStart.StepUntil(static () => GameStart.Done);
        Physics.Parallel = false;
    }

    static void StartMatch(string stage, int players)
    {
        LocalGame.EnterMany(players);
        LocalGame.Start(stage);
        GameStart.StepUntil(static () => GameManagerNew.Instance.Live()?.CurrentState == GameManagerNew.GameState.Active);
    }

    /// <summary>Steers all bruisers in small circles. Answers the time of a step that others have not disturbed, and the median bytes.</summary>
    static (double Seconds, long Bytes) Circle(int steps)
    {
        var all = Actor.CachedActors;
        var times = new double[steps];
        var bytes = new long[steps];
        for (var step = -200; step < steps; step++)
        {
            for (var i = 0; i < all.Count; i++) all[i].Steer(new Vector3(MathF.Cos(step * 0.08f + i), 0, MathF.Sin(step * 0.08f + i)));
            var before = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            Engine.Frame(Clock.Step);
            if (step < 0) continue;
            (times[step], bytes[step]) = (Stopwatch.GetElapsedTime(start).TotalSeconds, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        Array.Sort(times);
        Array.Sort(bytes);
        return (times[steps / 10], bytes[steps / 2]);
    }
}
