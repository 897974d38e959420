using System.Diagnostics;
using KZ;
using KZ.Content;
using KZ.Show;
using KZ.Tour;
using Skein.Environment.Fracturing;

namespace Bench;

// Measures the cost of shards in flight, and of breakable things that wait.
sealed partial class ThingsGroup
{
    const int Turns = 3, Panes = 8, Steps = 100;

    void MeasureBreaking()
    {
        var (plain, flying) = (new List<Cost>(), new List<Cost>());
        for (var turn = 0; turn < Turns; turn++)
        {
            plain.Add(Wreck(null, shatters: false));
            flying.Add(Wreck(AddPanes, shatters: true));
        }
        Figure($"eight brawlers with {flying[0].Shards} flying shards against none", Least(flying) / Least(plain), "times", 3);
        Figure("allocated in a step while they land", flying[^1].Bytes, "bytes");
        Figure("allocated in a steady step once they lie", flying[^1].LaterBytes, "bytes", 0);
        Figure("meshes and hulls built at the break", flying[0].Built, "meshes", 0);

        static double Least(List<Cost> costs) => costs.Min(static cost => cost.Seconds);
    }

    void MeasureWaiting()
    {
        var (plain, waiting) = (new List<(double Seconds, long Bytes)>(), new List<(double Seconds, long Bytes)>());
        for (var turn = 0; turn < 2 * Turns; turn++)
        {
            plain.Add(Jog(null));
            waiting.Add(Jog(AddWaiting));
        }
        var ratio = waiting.Min().Seconds / plain.Min().Seconds;
        Figure("eight runners with 200 parked items and 50 breakables against none", ratio, "times", 1.05);
        Figure("allocated in a steady step with those", waiting[^1].Bytes, "bytes", 0);
    }

    /// <summary>Eight bruisers who run in circles, each by itself. No two brawls cost the same within a twentieth.</summary>
    static (double Seconds, long Bytes) Jog(Action<Stage>? more)
    {
        Boot();
        BreakYard.Register(more);
        StartMatch(BreakYard.Key, 8);
        var all = Voriz.Actor.CachedActors;
        for (var i = 0; i < all.Count; i++) all[i].Put(new Vector3(i * 3 - 10.5f, 0, -7));
        var cost = Circle(400);
        Engine.Close();
        return cost;
    }

    /// <summary>A headless host has no shards unless it is given their shape. They fall for two seconds, behind the wall.</summary>
    static void AddPanes(Stage stage)
    {
        stage.Floor("Tray", x: 14, z: (8, 16), top: 0, Stuff.Felt);
        for (var i = 0; i < Panes; i++)
        {
            var pane = Breakables.Pane("High pane", new(2, 2));
            pane.Transform.Position = new Vector3(i * 3 - 10, 3 + i * 4, 12);
            pane.Get<Fracture>()!.Shape = MeshKit.Box(2, 2, 0.12f);
        }
    }

    static void AddWaiting(Stage stage)
    {
        stage.Floor("Tray", x: 14, z: (8, 16), top: 0, Stuff.Felt);
        Pools.Synced("Parked", 200, static () => Toys.Ball());
        for (var i = 0; i < 50; i++)
        {
            var at = new Vector3(i % 10 * 2.5f - 11, 0, 9 + i / 10 * 1.4f);
            if (i % 2 == 0) stage.Toy(Toys.Crate, at);
            else Breakables.Pane("Idle pane", new(1, 1)).Transform.Position = at + Vector3.UnitY / 2;
        }
    }

    /// <summary>Medians of two seconds of a brawl in the yard, and of the two that follow.</summary>
    static Cost Wreck(Action<Stage>? more, bool shatters)
    {
        Boot();
        BreakYard.Register(more);
        Pilots.TakeOver();
        StartMatch(BreakYard.Key, 8);
        for (var step = 0; step < 600; step++) Engine.Frame(Clock.Step);

        var ready = Find.All<MeshCollider>(inactive: true).Select(static hull => hull.Mesh!).Where(MeshCollider.HasHull).ToHashSet();
        if (shatters)
            foreach (var pane in Find.All<NetFractureSync>().Where(static sync => sync.Name == "High pane")) pane.Break(pane.Transform.Position, 20);
        var shards = Shard.Alive;
        var built = Find.All<Shard>().Count(shard => !ready.Contains(shard.Get<MeshCollider>()!.Mesh!));

        var times = new double[2 * Steps];
        var bytes = new long[2 * Steps];
        for (var step = 0; step < times.Length; step++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            Engine.Frame(Clock.Step);
            (times[step], bytes[step]) = (Stopwatch.GetElapsedTime(start).TotalSeconds, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        Engine.Close();
        return new Cost(Middle(times[..Steps]), Middle(bytes[..Steps]), Middle(bytes[Steps..]), shards, built);

        static T Middle<T>(T[] values) => values.Order().ElementAt(values.Length / 2);
    }

    readonly record struct Cost(double Seconds, long Bytes, long LaterBytes, int Shards, int Built);
}
