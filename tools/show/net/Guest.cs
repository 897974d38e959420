using System.Diagnostics;
using System.Globalization;

namespace KZ.Show;

/// <summary>
/// A second process that joins the host of this one and tells what happens to it. It is led frame by frame, so that both
/// live in the same time however busy the machine is.
/// </summary>
public sealed class Guest : IDisposable
{
    /// <summary>How much faster than the wall clock both sides live, if the machine can.</summary>
    public const int Speed = 4;

    const double FrameTime = 1 / 60.0;
    const int LongestLife = 300_000;

    readonly Process process;
    readonly Timer end;
    readonly List<string> told = [];

    /// <param name="scene">The show scene that it runs: "join" or "net-join".</param>
    public Guest(string scene, int port, params string[] more)
    {
        Folder = Directory.CreateTempSubdirectory("toybox-guest-").FullName;
        string[] arguments =
        [
            Path.Combine(AppContext.BaseDirectory, "Show.dll"), scene, "--led", "-headless", "-userfolder", Folder, "-port", $"{port}",
            "-record", Recording, .. more,
        ];
        process = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardInput = true, RedirectStandardOutput = true })!;
        end = new Timer(_ => process.Kill(), null, LongestLife, Timeout.Infinite);
    }

    public string Folder { get; }

    /// <summary>The movement as it was there, once it has ended.</summary>
    public string Recording => Path.Combine(Folder, "movement");

    public bool Ended { get; private set; }

    /// <summary>All lines so far.</summary>
    public IReadOnlyList<string> Lines => told;

    /// <summary>Where it has said that the networked things are, in the order of their ids.</summary>
    public IEnumerable<Vector3> Places => Lines.Where(static line => line.StartsWith(": at ", StringComparison.Ordinal))
        .Select(static line => new Vector3([.. line.Split(' ')[2..]
            .Select(static number => float.Parse(number, CultureInfo.InvariantCulture))]));

    /// <summary>What has happened to it, in order.</summary>
    public string[] Events => [.. told.Where(static line => line.StartsWith("> ")).Select(static line => line[2..])];

    /// <summary>Tells of an event, on the guest's side.</summary>
    public static void Tell(string what)
    {
        Console.WriteLine($"> {what}");
        Console.Out.Flush();
    }

    /// <summary>Makes the guest's line as bad as "-latency MILLISECONDS" and "-loss PERCENT" say.</summary>
    public static void WorsenLine(Wire.NetworkManager manager)
    {
        manager.simulatedLatency = (int)NetTrial.Number("-latency");
        manager.packetLossPercentage = NetTrial.Number("-loss");
        manager.useSimulator = manager.simulatedLatency > 0 || manager.packetLossPercentage > 0;
    }

    /// <summary>Frames here and on all guests until something holds; false when it does not within so many seconds of the game.</summary>
    public static bool Live(Func<bool> until, double seconds, params IReadOnlyList<Guest> guests)
    {
        for (var end = Clock.RealNow + seconds; !until();)
        {
            if (Clock.RealNow >= end) return false;
            var began = Stopwatch.GetTimestamp();
            foreach (var guest in guests) guest.Lead(Clock.RealNow + FrameTime);
            Engine.Frame(FrameTime);
            foreach (var guest in guests) guest.Await();
            // The sockets live by the wall clock.
            var left = FrameTime / Speed - Stopwatch.GetElapsedTime(began).TotalSeconds;
            if (left > 0) Thread.Sleep(TimeSpan.FromSeconds(left));
        }
        return true;
    }

    public void Dispose()
    {
        end.Dispose();
        process.Kill(entireProcessTree: true);
        process.WaitForExit();
        process.Dispose();
        Directory.Delete(Folder, recursive: true);
    }

    void Lead(double time)
    {
        if (!Ended) process.StandardInput.WriteLine(time.ToString("R", CultureInfo.InvariantCulture));
    }

    void Await()
    {
        while (!Ended)
        {
            if (process.StandardOutput.ReadLine() is not { } line) Ended = true;
            else if (line == ".") break;
            else told.Add(line);
        }
    }
}
