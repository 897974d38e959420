using System.Diagnostics;
using System.Globalization;
using KZ.Tour;

namespace KZ.Show;

/// <summary>A show scene in a second process, which joins the host of this one and tells what happens to it.</summary>
/// <param name="scene">The show scene that it runs: "join" or "net-join".</param>
public sealed class Guest(string scene, int port, params string[] more) : LedProcess(
    folder => [Path.Combine(AppContext.BaseDirectory, "Show.dll"), scene, "--led", "-headless", "-userfolder", folder, "-port", $"{port}",
        "-record", RecordingIn(folder), .. more],
    longestLife: TimeSpan.FromMinutes(15))
{
    const double FrameTime = 1 / 60.0;

    /// <summary>The positions that the guest has reported for the networked things, in the order of their ids.</summary>
    public IEnumerable<Vector3> Places => Lines.Where(static line => line.StartsWith(": at ", StringComparison.Ordinal))
        .Select(static line => new Vector3([.. line.Split(' ')[2..]
            .Select(static number => float.Parse(number, CultureInfo.InvariantCulture))]));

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
            Pace(began, FrameTime);
        }
        return true;
    }
}
