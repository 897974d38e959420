using System.Diagnostics;
using System.Globalization;

namespace Tests.game.net;

/// <summary>
/// A second process that joins the host of a test and tells what happens to it. The test leads it frame by frame, so that both
/// live in the same time however busy the machine is.
/// </summary>
public sealed class Guest : IDisposable
{
    const int LongestLife = 300_000;

    readonly Process process;
    readonly Timer end;
    readonly List<string> told = [];

    public Guest(int port, params string[] more)
    {
        Folder = Directory.CreateTempSubdirectory("toybox-guest-").FullName;
        string[] arguments =
        [
            Path.Combine(AppContext.BaseDirectory, "Show.dll"), "net-join", "--led", "-headless", "-userfolder", Folder, "-port", $"{port}",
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

    /// <summary>What has happened to it, in order.</summary>
    public string[] Events => [.. told.Where(static line => line.StartsWith("> ")).Select(static line => line[2..])];

    /// <summary>Lets it run a frame that ends at a time.</summary>
    public void Lead(double time)
    {
        if (!Ended) process.StandardInput.WriteLine(time.ToString("R", CultureInfo.InvariantCulture));
    }

    /// <summary>Waits until the frame is over.</summary>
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
    }
}
