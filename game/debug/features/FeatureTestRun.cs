using Costumes;
using LV.CorePlatform;
using LV.CorePlatform.None.Client;

namespace KZ.DebugTools;

/// <summary>Attends a feature test that nobody watches, and ends the program with it.</summary>
public sealed class FeatureTestRun : Component
{
    /// <summary>Seconds of the game's clock that a test may take.</summary>
    public const float Longest = 300;

    bool grown;

    /// <summary>The tests, by their names on the command line and their captions in the sandbox.</summary>
    public static (string Name, string Caption, Func<FeatureTest> Launch)[] Tests =>
    [
        ("shield", "escudo", KZPruebaEscudo.Lanzar),
        ("skeleton", "esqueleto", KZPruebaEsqueleto.Lanzar),
        ("zombie", "zombi", KZPruebaZombi.Lanzar),
    ];

    public FeatureTest Test { get; private set; } = null!;

    /// <summary>It has come to its end by itself: nobody has closed the window or interrupted the program.</summary>
    public bool Over { get; private set; }

    public static FeatureTestRun Attend(FeatureTest test) => test.GameObject.Add<FeatureTestRun>(run => run.Test = test);

    protected override void OnLateFrame()
    {
        WaitForWorkers();
        // Not the scaled time, which may stand still.
        if (Over || !Test.Ended && Clock.RealNow <= Longest) return;
        if (!Test.Ended) Log.Error($"{Test.Prefix}The test has not ended within {Longest} s.");
        Over = true;
        Engine.Quit(Test.Passed ? 0 : 1);
    }

    /// <summary>The frames would outrun the disk and the tailor, each time by another number.</summary>
    void WaitForWorkers()
    {
        if (BasePlatformManager.Instance.Live() is NonePlatformManager platform) platform.Storage.WaitForWorker();
        if (grown || Application.Headless || CostumePool.I.Live()?.CostumeDatabase.Live() is not { } items) return;
        grown = true;
        Task.WaitAll(items.GetAllCostumeObjects().Select(static item => item.Grow()));
    }
}
