using System.Globalization;
using KZ.DebugTools;

namespace KZ.App;

/// <summary>The start with -featuretest: the tests play by themselves, and the exit code is the answer.</summary>
public static class FeatureTests
{
    public const string Option = "-featuretest";

    const string All = "all", SeedOption = "-seed", CapturesOption = "-captures";

    /// <summary>0 when all that were asked for have passed without an error line, else 1.</summary>
    /// <exception cref="StartException">An option is wrong.</exception>
    public static int Run(string[] arguments)
    {
        var asked = ValueOf(Option, arguments);
        var names = Array.ConvertAll(FeatureTestRun.Tests, static test => test.Name);
        if (asked != All && !names.Contains(asked)) throw new StartException($"{Option} needs one of: {string.Join(", ", names)}, {All}.");

        var failed = false;
        // Each has an engine of its own, so that it plays the same among the others as alone.
        foreach (var name in asked == All ? names : [asked!])
        {
            FeatureTestRun? run = null;
            Log.Written += line => failed |= line.Kind == LogKind.Error;
            Engine.Start(Options(name, arguments, begun => run = begun));
            if (Engine.Run() != 0) failed = true;
            if (ReferenceEquals(run, null) || !run.Finished) return 1;
        }
        return failed ? 1 : 0;
    }

    /// <summary>The sandbox with one test in it, on frames, dice and physics that repeat.</summary>
    public static EngineOptions Options(string name, string[] arguments, Action<FeatureTestRun>? begun = null)
    {
        if (!int.TryParse(ValueOf(SeedOption, arguments) ?? "1", CultureInfo.InvariantCulture, out var seed))
            throw new StartException($"{SeedOption} needs a whole number.");
        var captures = ValueOf(CapturesOption, arguments) is { } folder ? Application.UsableFolder("folder for captures", folder) : null;
        var sandbox = GameStart.Options(arguments.Contains(KZDebugMap.Option) ? arguments : [.. arguments, KZDebugMap.Option]);
        return sandbox with
        {
            FrameLength = 1 / 60.0,
            Offscreen = captures is not null,
            BeforeFirstScene = [Prepare, .. sandbox.BeforeFirstScene],
            AfterFirstScene = [.. sandbox.AfterFirstScene, Launch],
        };

        void Prepare()
        {
            Dice.StartRun(seed);
            Physics.Parallel = false;
            if (captures is not null) (KZPruebaZombi.CarpetaCapturas, Window.Paused) = (captures, true);
        }

        void Launch()
        {
            var run = FeatureTestRun.RunUnattended(FeatureTestRun.Tests.Single(test => test.Name == name).Launch());
            begun?.Invoke(run);
        }
    }

    /// <summary>The value after an option; null without the option, empty when another option follows.</summary>
    static string? ValueOf(string option, string[] arguments) => Array.IndexOf(arguments, option) is >= 0 and var at
        ? arguments.ElementAtOrDefault(at + 1) is { } value && value is not ['-', not (>= '0' and <= '9'), ..] ? value : ""
        : null;
}
