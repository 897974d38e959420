/*
 * Compares a brawl in costumes with a bare one, and gives most costs as multiples of the bare step
 * so that the speed of the machine largely cancels out. Run plays the bare brawl, the dressed one,
 * the one in special skins and a start to the title, each in an engine of its own, which must be
 * closed before the next begins. Steps, Time and Triangles do the measuring on whatever brawl is
 * running.
 */
using System.Diagnostics;
using Costumes;
using KZ.App;
using KZ.Core;
using KZ.Show;
using KZ.Zombis;
using Voriz;

namespace Bench;

/// <summary>Measures the cost of costumes in a brawl of eight.</summary>
sealed class CostumesGroup : Group
{
    public override string Name => "costumes";

    public override void Run()
    {
        Start(new Brawl());
        // The result is dropped: these 1,500 steps only warm up the code before the bare step is
        // taken as the yardstick.
        Steps();
        var (bareStep, _) = Steps();
        var bareTriangles = Triangles();
        Engine.Close();

        Start(new DressedBrawl());
        foreach (var actor in Actor.CachedActors)
        {
            // Headless actors grow no meshes unless told to. All must be finished here, or the
            // growing would run into the timings below.
            actor.CostumeCompRef!.GrowsMeshes = true;
            Task.WaitAll(actor.CostumeCompRef.Items.Select(static item => item.Grow()));
        }
        // Goes round the brawlers, so with eight of them each is dressed five times.
        var changes = Enumerable.Range(0, 40)
            .Select(static i => Time(() => Redress(Actor.CachedActors.ElementAt(i % Actor.CachedActors.Count)))).Order().ToList();
        // Before anybody comes back: without a window they would do so without meshes.
        var triangles = Triangles();
        var (step, bytes) = Steps();
        // Comes last in this engine, because it cuts up the brawlers that the other figures need
        // whole.
        var cut = Cut();
        Engine.Close();

        Figure("step of eight dressed brawlers against eight bare ones", step / bareStep, "times", 1.15);
        Figure("their triangles", triangles / bareTriangles, "times", 2.5);
        Figure("putting on a grown costume, against a bare step", changes[changes.Count / 2] / bareStep, "times", 5);
        Figure("cutting a dressed bruiser into chunks, against a bare step", cut / bareStep, "times", 15);
        Figure("allocated in a steady step", bytes, "bytes", 0);
        Figure("allocated in a steady step with all special skins on", InSkins(), "bytes", 0);
        Figure("costume meshes grown before the title shows", GrownAtTitle(), "meshes", 0);
    }

    /// <summary>The median of a cut of each brawler, in its costume.</summary>
    static double Cut()
    {
        var actors = Actor.CachedActors.ToList();
        // All are dressed again before the first cut, as some may have come back without meshes
        // during Steps.
        foreach (var actor in actors)
        {
            actor.CostumeCompRef!.GrowsMeshes = true;
            Redress(actor);
        }
        return actors.Select(static actor => Time(() => KZDesmembrar.Desmembrar(actor, 4))).Order().ElementAt(actors.Count / 2);
    }

    static long InSkins()
    {
        Start(new SkinsBrawl());
        var (_, bytes) = Steps();
        Engine.Close();
        return bytes;
    }

    /// <summary>Drawn offscreen, for a headless game would grow none anyway.</summary>
    static int GrownAtTitle()
    {
        Engine.Start(GameStart.Options(Arguments()) with { Offscreen = true, Width = 160, Height = 90 });
        // Nothing needs to be drawn: only the count of meshes matters.
        Window.Paused = true;
        if (InputDevices.Keyboard is null) InputDevices.Add(new Keyboard());
        var reached = GameStart.StepUntil(static () =>
        {
            // Space is down for one frame in eight and let go in the next, until the start
            // sequence is complete.
            InputDevices.Keyboard!.Queue(Clock.Frame % 8 == 0 && !Global.StartupSequenceComplete ? [Key.Space] : []);
            return GameStart.Done;
        });
        // A start that never reaches the title gives the largest number, so it cannot pass for
        // zero meshes.
        var grown = reached ? CostumePool.I!.CostumeDatabase!.GetAllCostumeObjects().Count(static item => item.IsGrowing) : int.MaxValue;
        Engine.Close();
        return grown;
    }

    static void Start(Brawl brawl)
    {
        BrawlGroup.Start(brawl);
        // Lets the brawl get going before anything is measured.
        for (var i = 0; i < 500; i++) Engine.Frame(Clock.Step);
    }

    /// <summary>
    /// Puts on the costume that the actor already wears, so the look stays and only the work is
    /// timed.
    /// </summary>
    static void Redress(Actor actor) => actor.CostumeCompRef!.SetCostumeSeq(actor.Costume!);

    /// <summary>
    /// The mean per actor, which does not depend on how many are present; with none, Average
    /// throws.
    /// </summary>
    static double Triangles() => Actor.CachedActors.Average(
        static actor => actor.GetAllInChildren<SkinnedRenderer>().Sum(static renderer => renderer.Mesh!.TriangleCount));

    /// <summary>The medians of many steps.</summary>
    static (double Seconds, long Bytes) Steps()
    {
        var times = new double[1500];
        var bytes = new long[1500];
        for (var i = 0; i < times.Length; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            // The lambda captures nothing, so its delegate is made once and does not show in the
            // bytes of each step.
            times[i] = Time(static () => Engine.Frame(Clock.Step));
            bytes[i] = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        // Each list is sorted by itself, so the two medians may come from different steps.
        return (times.Order().ElementAt(times.Length / 2), bytes.Order().ElementAt(bytes.Length / 2));
    }

    static double Time(Action work)
    {
        var start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }
}
