/*
 * Measures the start of the game, the title, trips into a stage and the developer modes, over four
 * engines that Run and Developing start and close one after the other. Start opens an engine, and
 * the helpers below it then step that engine by hand, so they only work between Start and
 * Engine.Close. Two clocks are in use: Clock.SinceStart for the figures in real seconds, and
 * Clock.RealNow, through Until, for waits on the game's clock. The order within the second engine
 * matters, as each figure goes on from the state that the one before has left.
 */
using KZ.App;
using KZ.Canal;
using KZ.Content;
using KZ.Core;
using KZ.Core.Loading;
using KZ.Data.Loading;
using KZ.DebugTools;
using KZ.Setup;
using Voriz;

namespace Bench;

/// <summary>The ways to the title and into a stage, drawn offscreen and timed on the game's clock; and what they leave behind.</summary>
sealed class BootGroup : Group
{
    const double Tick = 1 / 60.0;

    public override string Name => "boot";

    /// <summary>
    /// Looked up at each use, because every Start brings up another engine and a kept reference
    /// would belong to a closed one.
    /// </summary>
    static LoadScreenSystem LoadScreen => Global.Instance.LevelLoadSystem!;

    public override void Run()
    {
        var began = Clock.SinceStart;
        Start();
        Engine.Frame(Tick);
        Engine.Frame(Tick);
        Figure("to the first picture", Clock.SinceStart - began, "real seconds");
        Until(static () => Global.HasInstance && !GlobalSceneLoader.Instance!.IsWaitingOnAsyncResourceLoading);
        Figure("to the end of loading", Clock.SinceStart - began, "real seconds");
        Figure("from the press on the notice to the title", NoticeToTitle(skipping: false), "seconds", 4.2);
        Engine.Close();

        Start();
        Figure("the same, skipping both logos", NoticeToTitle(skipping: true), "seconds", 3);
        Seconds(3);
        // Something happens in the zoo now and then, and a buffer grows; work done in every frame shows in nearly all of them.
        var frames = Enumerable.Range(0, 600).Select(static _ => AllocatedInFrame()).Order().ToList();
        // Sorted upwards, index 600 * 98 / 100 = 588 leaves the 11 largest frames out, so rare
        // events do not decide the figure.
        Figure("allocated in a steady frame at the title (98 of 100 frames)", frames[frames.Count * 98 / 100], "bytes", 0);
        Figure("the mean over all frames", frames.Average(), "bytes");
        Figure("from Start to a clear view of the stage", Enter(), "seconds", 6.3);
        Figure("shader programs compiled in the first 20 s of a brawl", CompiledInBrawl(), "programs", 0);

        Window.Paused = true;
        Leave();
        // The baseline comes after one whole trip, so what the first visit builds and keeps is not
        // taken for a leak. The loop adds nine trips to make ten.
        var first = Held();
        for (var trip = 1; trip < 10; trip++)
        {
            Enter();
            Leave();
        }
        var tenth = Held();
        // The absolute difference lets a loss show as well as a growth.
        Figure("objects after ten trips, against after one", Math.Abs(tenth.Objects - first.Objects), "more or fewer", 0);
        Figure("load items, the same", Math.Abs(tenth.Items - first.Items), "more or fewer", 0);
        Figure("registered templates, the same", Math.Abs(tenth.Templates - first.Templates), "more or fewer", 0);
        Engine.Close();
        Developing();
    }

    void Developing()
    {
        Start(KZDebugMap.Option);
        Figure("to a sandbox that is ready", Until(static () => KZDebugMap.Instance is { Ready: true }), "seconds", 2);
        Engine.Close();

        Start("-dev", GlobalSceneLoader.NoIntroOption);
        Until(static () => GameStart.Done);
        Window.Paused = true;
        Enter();
        var overlay = Find.First<DeveloperOverlay>()!;
        // Shown for eight seconds and then hidden, so that the frames below are those of an
        // overlay that has already been in use.
        overlay.Shown = true;
        Seconds(8);
        overlay.Shown = false;
        Window.Paused = false;
        var frames = Enumerable.Range(0, 200).Select(static _ => AllocatedInFrame()).Order().ToList();
        Figure("allocated in a steady frame of a match with -dev, overlay hidden (95 of 100)", frames[frames.Count * 95 / 100], "bytes", 0);
        Engine.Close();
    }

    static void Start(params string[] more)
    {
        Engine.Start(GameStart.Options([.. Arguments(), .. more]) with { Offscreen = true, Width = 320, Height = 180 });
        // NoticeToTitle relies on a keyboard being there, so one is added when the engine has
        // found none.
        if (InputDevices.Keyboard is null) InputDevices.Add(new Keyboard());
    }

    static double NoticeToTitle(bool skipping)
    {
        Seconds(KZAvisoLegal.Ignorar * 2);
        var keyboard = InputDevices.Keyboard!;
        keyboard.Queue(Key.Space);
        Engine.Frame(Tick);
        // Every eighth frame presses Space and the fourth after it sends an empty list, which lets
        // go: frame 8 presses, 12 releases, 16 presses. Without skipping, only releases are sent.
        // The Tick added is the frame above, which ran before Until began to count.
        return Tick + Until(() =>
        {
            // The key is hammered until the title shows, where it would choose a page.
            if (Clock.Frame % 4 == 0) keyboard.Queue(skipping && Clock.Frame % 8 == 0 && !Global.StartupSequenceComplete ? [Key.Space] : []);
            return GameStart.Done;
        });
    }

    /// <summary>
    /// Counts this thread only; what workers allocate meanwhile stays out.
    /// </summary>
    static long AllocatedInFrame()
    {
        var before = GC.GetAllocatedBytesForCurrentThread();
        Engine.Frame(Tick);
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }

    static double Enter()
    {
        LocalGame.EnterMany(8);
        LoadScreen.ShowLoadingScreen(3, static () => LocalGame.Start(Arena.Key));
        // The condition is tested before the first frame, so the time is only right if showing the
        // loading screen has already ended the clear view.
        return Until(static () => LoadScreen.IsClear);
    }

    static void Leave()
    {
        Global.Instance.SceneLoader!.LoadMainMenuWithLoadingScreen();
        Until(static () => LoadScreen.IsClear);
        Seconds(1);
    }

    static int CompiledInBrawl()
    {
        var before = ShaderWarmup.ProgramsCompiled;
        // Needs the match that Enter has begun, and must come before Leave.
        KZ.Tour.Pilots.TakeOver();
        // Only every third frame is drawn: all that a brawl shows stays for longer.
        for (var frame = 0; frame < 20 * 60; frame++)
        {
            Window.Paused = frame % 3 != 0;
            Engine.Frame(Tick);
        }
        if (Actor.CachedActors.Count < 8) throw new InvalidOperationException("The brawl has not got its eight bruisers.");
        return ShaderWarmup.ProgramsCompiled - before;
    }

    /// <summary>
    /// Nodes directly under the tip's layer are left out; a node without a parent counts.
    /// </summary>
    static (int Objects, int Items, int Templates) Held() => (
        // The last tip stays built, and tips differ in size.
        Find.All<Transform>(inactive: true).Count(static node => node.Parent.Live()?.Name != KZPantallaCargaClasica.NombreCapa),
        Resources.DebugRawAssets.Sum(static item => item.References),
        NetObjectRegistery.Templates.Count);

    /// <summary>
    /// The condition never holds, so StepUntil runs to its time limit, and its false is no failure
    /// here.
    /// </summary>
    static void Seconds(double seconds) => GameStart.StepUntil(static () => false, seconds, Tick);

    static double Until(Func<bool> holds)
    {
        var from = Clock.RealNow;
        // A wait that fails within 30 seconds gives infinity, which is above any limit, instead of
        // stopping the group.
        return GameStart.StepUntil(holds, 30, Tick) ? Clock.RealNow - from : double.PositiveInfinity;
    }
}
