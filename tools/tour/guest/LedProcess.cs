using System.Diagnostics;
using System.Globalization;

namespace KZ.Tour;

/// <summary>A second process of the game that is led frame by frame, so that both live in the same time however busy the machine is.</summary>
/// <remarks>The process reads a time, runs one frame, and answers with a dot; its other output is kept.</remarks>
public class LedProcess : IDisposable
{
    /// <summary>How much faster than the wall clock both sides live, if the machine can.</summary>
    public const int Speed = 4;

    readonly Process process;
    readonly Timer end;
    readonly List<string> told = [];

    /// <param name="arguments">The assembly and its command line, for a user folder.</param>
    public LedProcess(Func<string, string[]> arguments, TimeSpan longestLife)
    {
        Folder = Directory.CreateTempSubdirectory("toybox-guest-").FullName;
        process = Process.Start(new ProcessStartInfo("dotnet", arguments(Folder)) { RedirectStandardInput = true, RedirectStandardOutput = true })!;
        end = new Timer(_ => process.Kill(), null, longestLife, Timeout.InfiniteTimeSpan);
    }

    public string Folder { get; }

    /// <summary>The file of the movement as it was there.</summary>
    public string Recording => RecordingIn(Folder);

    public bool Ended { get; private set; }

    /// <summary>The bytes of the machine's memory that it takes.</summary>
    public long Memory
    {
        get
        {
            process.Refresh();
            return process.HasExited ? 0 : process.WorkingSet64;
        }
    }

    /// <summary>All lines so far.</summary>
    public IReadOnlyList<string> Lines => told;

    /// <summary>The events that the process has reported, in order.</summary>
    public string[] Events => [.. told.Where(static line => line.StartsWith("> ")).Select(static line => line[2..])];

    /// <summary>How many error lines it has written.</summary>
    public int ErrorLines => Events.Count(static told => told.StartsWith("error ", StringComparison.Ordinal));

    public static string RecordingIn(string folder) => Path.Combine(folder, "movement");

    /// <summary>On the led side: tells the leader of an error line.</summary>
    public static void PassOn(LogLine line, TextWriter leader)
    {
        if (line.Kind == LogKind.Error) leader.WriteLine($"> error {line.Text.ReplaceLineEndings(" ")}");
    }

    /// <summary>Waits out a frame that began at a timestamp: the sockets live by the wall clock.</summary>
    public static void Pace(long began, double frameTime, int speed = Speed)
    {
        var left = frameTime / speed - Stopwatch.GetElapsedTime(began).TotalSeconds;
        if (left > 0) Thread.Sleep(TimeSpan.FromSeconds(left));
    }

    /// <summary>Lets it begin the frame that ends at a time.</summary>
    public void Lead(double time) => Order(time.ToString("R", CultureInfo.InvariantCulture));

    /// <summary>Sends a line that it reads before its next frame.</summary>
    public void Order(string line)
    {
        try
        {
            if (!Ended) process.StandardInput.WriteLine(line);
        }
        catch (IOException)
        {
            // The process has ended, which the next wait finds out.
        }
    }

    /// <summary>Waits for the end of its frame.</summary>
    public void Await()
    {
        while (!Ended)
        {
            if (process.StandardOutput.ReadLine() is not { } line) Ended = true;
            else if (line == ".") break;
            else told.Add(line);
        }
    }

    public void Dispose()
    {
        end.Dispose();
        process.Kill(entireProcessTree: true);
        process.WaitForExit();
        process.Dispose();
        Directory.Delete(Folder, recursive: true);
        GC.SuppressFinalize(this);
    }
}
