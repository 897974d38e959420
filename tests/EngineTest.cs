using KZ.Core;

[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Tests;

/// <summary>Starts an engine for each test, headless if nothing else is said, and steps it by hand.</summary>
/// <remarks>An error line that the test does not expect fails it, and so does a static that keeps a trace of it.</remarks>
public abstract class EngineTest : IDisposable
{
    // Tests roll the same dice every time, so that a failure can be repeated. Set KZ_SEED to try others.
    static readonly int Seed = int.Parse(Environment.GetEnvironmentVariable("KZ_SEED") ?? "1");

    readonly EngineOptions options;
    readonly string folder = Directory.CreateTempSubdirectory("toybox-test-").FullName;
    readonly List<LogLine> lines = [];
    readonly List<string> expected = [];
    int seen;

    protected EngineTest() : this(new EngineOptions { Headless = true }) { }

    protected EngineTest(EngineOptions options)
    {
        this.options = options;
        Start();
    }

    /// <summary>Warnings and errors logged since the start of the test. Reading them counts as having expected the errors.</summary>
    protected IReadOnlyList<string> Complaints
    {
        get
        {
            lock (lines)
            {
                seen = lines.Count;
                return [.. lines.Where(static line => line.Kind != LogKind.Info).Select(static line => line.Text)];
            }
        }
    }

    /// <summary>Error lines with this text are meant, however often they come.</summary>
    protected void Expect(string text) => expected.Add(text);

    /// <summary>Starts the engine anew with the same user folder, as a second start of the program would.</summary>
    protected void Restart(params string[] arguments)
    {
        Engine.Close();
        Start(arguments);
    }

    protected static void Frames(int count, double seconds = 1 / 60.0)
    {
        for (var i = 0; i < count; i++) Engine.Frame(seconds);
    }

    /// <summary>Frames with exactly one physics step each.</summary>
    protected static void Steps(int count) => Frames(count, 0.02);

    /// <summary>Frames of one physics step until so much time has passed.</summary>
    protected static void Seconds(double seconds) => Steps((int)Math.Round(seconds / 0.02));

    public virtual void Dispose()
    {
        if (Engine.Running) Engine.Close();
        Directory.Delete(folder, recursive: true);
        GC.SuppressFinalize(this);
        Assert.Empty(FirstValues.Changed());
        Assert.Empty(lines.Skip(seen).Where(line => line.Kind == LogKind.Error && !expected.Exists(line.Text.Contains)).Select(static line => line.Text));
    }

    /// <summary>Bytes that this thread allocates in repeatable work: the least of several runs.</summary>
    /// <remarks>A collection during a run, also one in the background, adds the unused rest of the thread's buffer.</remarks>
    protected static long Allocated(Action work)
    {
        var least = long.MaxValue;
        for (var run = 0; run < 5 && least > 0; run++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            work();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }

    void Start(params string[] arguments)
    {
        Engine.Start(options with
        {
            Arguments = ["-userfolder", folder, .. options.Arguments, .. arguments],
            StaticResets = [.. GameHooks.StaticResets, .. StockHooks.StaticResets],
        });
        Dice.StartRun(Seed);
        Languages.TextMissing += static key =>
        {
            if (KZ.Core.MissingTexts.IsMissing(key)) Log.Error($"There is no text for {key}.");
        };
        Log.Written += line =>
        {
            lock (lines) lines.Add(line);
        };
    }
}
