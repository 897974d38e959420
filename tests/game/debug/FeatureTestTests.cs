/*
 * Plays scripted feature tests in the sandbox and judges them by the lines they log.
 * FeatureTestBed collects the lines that contain "PRUEBA " and steps the game until a condition
 * holds. PlayedFeatureTest lets a test run until the application quits, while the later classes
 * take a bruiser away in the middle of a test or start one without a sandbox.
 */
using KZ.App;
using KZ.DebugTools;

namespace Tests.game.debug;

/// <summary>The sandbox, with the lines that feature tests write in it.</summary>
public abstract class FeatureTestBed : GameTest
{
    protected readonly List<string> lines = [];

    /// <summary>
    /// The base is told not to boot, so the listener is in place before the game runs.
    /// </summary>
    protected FeatureTestBed(EngineOptions options) : base(options, boot: false) => Log.Written += line =>
    {
        if (line.Text.Contains("PRUEBA ")) lines.Add(line.Text);
    };

    protected IEnumerable<string> Failures => lines.Where(static line => line.Contains("FALLO"));

    /// <summary>
    /// Steps at 60 frames a second and fails if the condition is not met within the time limit.
    /// </summary>
    protected static void Play(Func<bool> until) => Assert.True(GameStart.StepUntil(until, FeatureTestRun.TimeLimit, 1 / 60.0));
}

/// <summary>A feature test as -featuretest plays it.</summary>
public abstract class PlayedFeatureTest(string name, int checks) : FeatureTestBed(FeatureTests.Options(name, ["-headless"]))
{
    [Fact]
    public void Every_check_passes()
    {
        Play(static () => Application.Quitting);
        Assert.False(Failures.Any(), string.Join('\n', Failures));
        // The exact number of checks is compared, so a check that was silently skipped fails as
        // well.
        Assert.EndsWith($"PRUEBA FIN ok={checks} fallos=0", lines[^1]);
        Assert.Equal(0, Engine.Close());
    }
}

public class ShieldFeatureTests() : PlayedFeatureTest("shield", checks: 12);
public class SkeletonFeatureTests() : PlayedFeatureTest("skeleton", checks: 7);
public class ZombieFeatureTests() : PlayedFeatureTest("zombie", checks: 6);

public class FeatureTestTests() : FeatureTestBed(GameStart.Options("-headless", KZDebugMap.Option))
{
    static KZDebugMap Map => KZDebugMap.Instance!;

    FeatureTest Launch(string name)
    {
        // The test is launched only once the map reports that it is ready.
        Play(static () => KZDebugMap.Instance.Live() is { Ready: true });
        return FeatureTestRun.Tests.Single(test => test.Name == name).Launch();
    }

    [Theory]
    [InlineData("zombie", "zombi de prueba", false, "FALLO golpes bajan la barra: el zombi ya no existe")]
    [InlineData("shield", "equipar", false, "FALLO blanco: el bot ya no existe")]
    [InlineData("skeleton", "poner la skin", true, "FALLO jugador: el jugador ya no existe")]
    public void A_bruiser_that_goes_in_mid_test_is_one_failed_check_and_then_the_closing_line(
        string name, string after, bool player, string failure)
    {
        var test = Launch(name);
        Play(() => lines.Exists(line => line.Contains(after)));
        Seconds(2.5);
        // Spawning a player does away with the present one, which the skeleton test is watching;
        // the other two watch a bruiser run by the AI.
        if (player) Map.SpawnPlayer();
        else Map.RemoveAllAI();
        // Leaves time for follow-up failures to show: the test must stop at the first one.
        Seconds(10);

        Assert.EndsWith(failure, Assert.Single(Failures));
        Assert.EndsWith("fallos=1", lines[^1]);
        Assert.Equal((true, false), (test.Ended, test.Passed));
        Assert.True(Map.Player!.Get<KZDebugPlayerInput>()!.Enabled);
    }
}

public class FeatureTestWithoutSandboxTests() : FeatureTestBed(new EngineOptions { Headless = true })
{
    [Fact]
    public void It_ends_after_half_a_minute_with_one_failed_check()
    {
        FeatureTestRun.RunUnattended(KZPruebaZombi.Lanzar());
        Play(static () => Application.Quitting);
        Assert.Equal(30, Clock.Now, 0.1);
        // The whole log is compared, so no closing line may follow this failure. The failure shows
        // in the exit code, 1 instead of 0.
        Assert.Equal(["[Zombi] PRUEBA FALLO arranque: no hay jugador del DebugMap"], lines);
        Assert.Equal(1, Engine.Close());
    }
}
