using Costumes;
using LV.CorePlatform;
using LV.CorePlatform.None.Client;

namespace KZ.DebugTools;

/// <summary>Runs a feature test unattended, and ends the program with its result.</summary>
public sealed class FeatureTestRun : Component
{
    /// <summary>The time limit of a test, in seconds of the game's clock.</summary>
    public const float TimeLimit = 300;

    bool costumesBuilt;

    /// <summary>The tests, with their names on the command line and their captions in the sandbox.</summary>
    public static (string Name, string Caption, Func<FeatureTest> Launch)[] Tests =>
    [
        ("shield", "escudo", KZPruebaEscudo.Lanzar),
        ("skeleton", "esqueleto", KZPruebaEsqueleto.Lanzar),
        ("zombie", "zombi", KZPruebaZombi.Lanzar),
    ];

    public FeatureTest Test { get; private set; } = null!;

    /// <summary>Whether the run has finished, and was not ended early by closing the window or interrupting the program.</summary>
    public bool Finished { get; private set; }

    public static FeatureTestRun RunUnattended(FeatureTest test) => test.GameObject.Add<FeatureTestRun>(run => run.Test = test);

    protected override void OnLateFrame()
    {
        WaitForWorkers();
        // In real time, because the scaled time may stand still.
        if (Finished || !Test.Ended && Clock.RealNow <= TimeLimit) return;
        if (!Test.Ended) Log.Error($"{Test.Prefix}The test has not ended within {TimeLimit} s.");
        Finished = true;
        Engine.Quit(Test.Passed ? 0 : 1);
    }

    /// <summary>
    /// Waits for the workers that save files and build costumes. Frames run faster than they do, so that results would differ between runs.
    /// </summary>
    void WaitForWorkers()
    {
        if (BasePlatformManager.Instance.Live() is NonePlatformManager platform) platform.Storage.WaitForWorker();
        if (costumesBuilt || Application.Headless || CostumePool.I.Live()?.CostumeDatabase.Live() is not { } items) return;
        costumesBuilt = true;
        Task.WaitAll(items.GetAllCostumeObjects().Select(static item => item.Grow()));
    }
}
