using System.Diagnostics;

namespace Tests.Net;

/// <summary>A second process that joins the host of a test and tells what happens to it.</summary>
public sealed class Guest : IDisposable
{
    readonly Process process;
    readonly List<string> told = [];

    public Guest(int port, params string[] more)
    {
        Folder = Directory.CreateTempSubdirectory("toybox-guest-").FullName;
        string[] arguments =
            [Path.Combine(AppContext.BaseDirectory, "Show.dll"), "net-join", "-headless", "-userfolder", Folder, "-port", $"{port}", "-record", Recording, .. more];
        process = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        process.OutputDataReceived += Take;
        process.ErrorDataReceived += Take;
        process.BeginOutputReadLine();
        process.BeginErrorReadLine();
    }

    public string Folder { get; }

    /// <summary>The movement as it was there, once it has ended.</summary>
    public string Recording => Path.Combine(Folder, "movement");

    public bool Ended => process.HasExited;

    /// <summary>All lines so far.</summary>
    public string[] Lines
    {
        get
        {
            lock (told) return [.. told];
        }
    }

    /// <summary>What has happened to it, in order.</summary>
    public string[] Events => [.. Lines.Where(static line => line.StartsWith("> ")).Select(static line => line[2..])];

    public void Dispose()
    {
        if (!process.HasExited) process.Kill(entireProcessTree: true);
        process.WaitForExit();
        process.Dispose();
        Directory.Delete(Folder, recursive: true);
    }

    void Take(object sender, DataReceivedEventArgs line)
    {
        if (line.Data is not { } text) return;
        lock (told) told.Add(text);
    }
}
