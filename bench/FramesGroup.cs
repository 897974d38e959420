using System.Runtime.InteropServices;
using KZ.App;
using KZ.Content;
using KZ.Core;
using KZ.Tour;
using Silk.NET.OpenGL;

namespace Bench;

/// <summary>Measures the frame time of a match of eight on every stage, at the settings of a first start.</summary>
/// <remarks>The driver gets everything but the draw calls themselves, so that no time goes into rasterising, whoever does that here.</remarks>
public sealed class FramesGroup : Group
{
    const double Tick = 1 / 60.0;

    /// <summary>Seconds of the fight in which frames are measured, and those that are played on for the longest frame.</summary>
    const double Measured = 10, Rest = 10;

    const double LongestWait = 60;

    static int calls;
    static long triangles;
    static readonly float[] walked = new float[20_000];

    public override string Name => "frames";

    public override void Run()
    {
        // The first run compiles the code.
        Play(Arena.Key);
        var arena = Play(Arena.Key);
        foreach (var stage in Stages.All)
        {
            var frame = stage.Key == Arena.Key ? arena : Play(stage.Key);
            Figure($"{stage.Key}, draw calls", frame.Calls, "calls", 1000);
            Figure($"{stage.Key}, triangles", frame.Triangles, "triangles", 500_000);
            Figure($"{stage.Key}, own work against the arena's", frame.Work / arena.Work, "times", 2);
            Figure($"{stage.Key}, allocated", frame.Bytes, "bytes", 0);
            Figure($"{stage.Key}, shaders compiled in view", frame.Shaders, "shaders", 0);
            // A window shows 60 frames a second, so the median frame lasts a tick however quickly it is computed.
            Figure($"{stage.Key}, longest frame against the median", Math.Max(frame.Longest / Tick, 1), "times", 3);
        }
    }

    /// <summary>Starts the game as in a window, of which nothing is painted.</summary>
    internal static void Start(int seed, int width, int height)
    {
        Dice.StartRun(seed);
        Engine.Start(GameStart.WithoutMenu(Arguments()) with { Offscreen = true, Width = width, Height = height });
        Gpu.Open(GL.GetApi(Function));
        Physics.Parallel = false;
        GameStart.StepUntil(static () => GameStart.Done);
    }

    /// <summary>
    /// The medians of the first seconds of the fight, with the work in multiples of <see cref="Pace"/>; the rest counts from the opening of
    /// the loading screen.
    /// </summary>
    static (double Calls, double Triangles, double Work, double Bytes, int Shaders, double Longest) Play(string stage)
    {
        Start(seed: 1, width: 1920, height: 1080);
        var plan = new TourOptions(["--stage", stage, TourOptions.ShortOption]).Plans()[0];
        var loading = Global.Instance.LevelLoadSystem!;
        Pilots? pilots = null;
        loading.ShowLoadingScreen(onCompleteResponse: () => pilots = plan.Launch());
        GameStart.StepUntil(() => Scenes.Active.Name == stage && loading.IsClear, LongestWait);

        const int most = (int)(Measured / Tick) + 2;
        List<double> work = new(most), drawn = new(most), shapes = new(most), bytes = new(most);
        var shaders = ShaderWarmup.ProgramsCompiled;
        var longest = 0.0;
        for (var opened = Clock.Now; !pilots!.HaveBegun || Clock.Now < pilots.Begin + Measured + Rest;)
        {
            if (!pilots.HaveBegun && Clock.Now > opened + LongestWait) throw new InvalidOperationException($"No round began on {stage}.");
            calls = 0;
            triangles = 0;
            var pace = Pace();
            var began = ThreadTime();
            var allocated = GC.GetAllocatedBytesForCurrentThread();
            Engine.Frame(Tick);
            var took = ThreadTime() - began;
            var left = GC.GetAllocatedBytesForCurrentThread() - allocated;
            longest = Math.Max(longest, took);
            if (!pilots.HaveBegun || Clock.Now > pilots.Begin + Measured) continue;
            work.Add(took / pace);
            drawn.Add(calls);
            shapes.Add(triangles);
            bytes.Add(left);
        }
        shaders = ShaderWarmup.ProgramsCompiled - shaders;
        Engine.Close();
        return (Median(drawn), Median(shapes), Median(work), Median(bytes), shaders, longest);
    }

    static double Median(List<double> values) => values.Order().ElementAt(values.Count / 2);

    static unsafe nint Function(string name) => name switch
    {
        "glDrawElements" => (nint)(delegate* unmanaged<uint, uint, uint, nint, void>)&DrawElements,
        "glDrawArrays" => (nint)(delegate* unmanaged<uint, int, uint, void>)&DrawArrays,
        "glClear" => (nint)(delegate* unmanaged<uint, void>)&Clear,
        "glBlitFramebuffer" => (nint)(delegate* unmanaged<int, int, int, int, int, int, int, int, uint, uint, void>)&Blit,
        _ => SDL.SDL3.SDL_GL_GetProcAddress(name),
    };

    [UnmanagedCallersOnly]
    static void DrawElements(uint mode, uint count, uint type, nint first) => Count(count);

    [UnmanagedCallersOnly]
    static void DrawArrays(uint mode, int first, uint count) => Count(count);

    [UnmanagedCallersOnly]
    static void Clear(uint what) { }

    [UnmanagedCallersOnly]
    static void Blit(int x0, int y0, int x1, int y1, int tox0, int toy0, int tox1, int toy1, uint what, uint how) { }

    static void Count(uint vertices)
    {
        calls++;
        triangles += vertices / 3;
    }

    /// <summary>The seconds for a fixed piece of work: a processor that others use too can be half as quick for a whole match.</summary>
    static double Pace()
    {
        var began = ThreadTime();
        for (var i = 0; i < walked.Length; i++)
        {
            ref var number = ref walked[i * 7919 % walked.Length];
            number = number * 0.5f + i;
        }
        return ThreadTime() - began;
    }

    /// <summary>The seconds that the processor has spent on this thread: a busy machine lengthens a frame, but hardly its work.</summary>
    static unsafe double ThreadTime()
    {
        if (!OperatingSystem.IsLinux()) return Clock.SinceStart;
        const int thread = 3;
        var time = stackalloc long[2];
        clock_gettime(thread, time);
        return time[0] + time[1] * 1e-9;
    }

    [DllImport("libc")]
    static extern unsafe int clock_gettime(int clock, long* secondsAndNanoseconds);
}
