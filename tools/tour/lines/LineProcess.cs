using System.Diagnostics;
using System.Text.Json;
using KZ.App;
using KZ.Setup;

namespace KZ.Tour;

/// <summary>Both ends of the process that plays one seed. The child says that it lives, and at last its tally as one line of JSON.</summary>
static class LineProcess
{
    public const string ChildOption = "--child";

    const string Alive = ".";

    /// <summary>The time without a sign of life after which a child hangs.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromMinutes(2);

    /// <summary>A crash or a hang comes back as a tally with that fault.</summary>
    public static async Task<Tally> Run(List<string> arguments, int seed)
    {
        var user = Directory.CreateTempSubdirectory("tour-");
        using var child = Process.Start(new ProcessStartInfo("dotnet", [typeof(Tour).Assembly.Location, ChildOption, user.FullName, .. arguments])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        var complaints = child.StandardError.ReadToEndAsync();
        try
        {
            while (await child.StandardOutput.ReadLineAsync().WaitAsync(Patience) is { } said)
                if (said.StartsWith('{')) return JsonSerializer.Deserialize<Tally>(said)!;
            await child.WaitForExitAsync().WaitAsync(Patience);
            return Failed($"it crashed with exit code {child.ExitCode}: {LastWords(await complaints)}");
        }
        catch (TimeoutException)
        {
            return Failed($"it hung for {Patience.TotalSeconds} s");
        }
        finally
        {
            child.Kill();
            await child.WaitForExitAsync();
            user.Delete(recursive: true);
        }

        Tally Failed(string why) => new() { Faults = [new Fault(why, seed)] };
    }

    public static void BeChild(TourOptions options)
    {
        var parent = Console.Out;
        Console.SetOut(TextWriter.Null);
        var plan = options.Plans()[0];
        var start = GameStart.Options("-userfolder", options.Text(ChildOption)!, GlobalSceneLoader.NoIntroOption);
        Dice.StartRun(plan.Seed);
        Engine.Start(options.Pictures is null || plan.WithGuest ? start with { Headless = true } : start with { Offscreen = true, Width = 960, Height = 540 });
        Window.Paused = true;
        var line = new Line(plan, options.Minutes)
        {
            Pictures = options.Pictures,
            Quality = options.Quality,
            Speed = options.Speed,
            Heartbeat = () => parent.WriteLine(Alive),
        };
        var tally = line.Play();
        parent.WriteLine(JsonSerializer.Serialize(tally));
    }

    /// <summary>An exception that nobody caught, or else the last line.</summary>
    static string LastWords(string errors)
    {
        var at = errors.LastIndexOf("Unhandled exception", StringComparison.Ordinal);
        return at >= 0 ? errors[at..] : errors.TrimEnd().Split('\n')[^1];
    }
}
