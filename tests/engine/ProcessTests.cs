/*
 * Runs the built program through dotnet and judges it from outside, by its exit code, its output
 * and the folders it makes. xUnit makes a new instance for each case, so each has its own
 * temporary folder, environment and list of processes. Start enters a process in that list, and
 * Dispose ends what still runs before it deletes the folder.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Tests.engine;

/// <summary>The program as its own process.</summary>
public class ProcessTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("toybox-process-").FullName;

    readonly List<Process> started = [];
    readonly Dictionary<string, string?> environment = new() { ["SDL_VIDEODRIVER"] = "offscreen" };

    public void Dispose()
    {
        foreach (var process in started)
        {
            if (!process.HasExited) process.Kill();
            // Kill returns before the process is gone; waiting lets it give up its files before
            // the folder is deleted.
            process.WaitForExit();
            process.Dispose();
        }
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData("-userfolder", "below")]
    [InlineData("-userfolder", "-nointro")]
    [InlineData]
    public void An_unusable_user_folder_ends_the_start_with_one_line(params string[] arguments)
    {
        // A server often runs as a user without a home.
        var home = Path.Combine(folder, "a file");
        File.WriteAllText(home, "");
        environment["HOME"] = environment["XDG_DATA_HOME"] = home;
        // home is a file, so no folder can be made below it. The cases are a path below it, an
        // option where the value should be, and no option, which leaves the environment to decide.
        var process = Start(["-headless", .. arguments.Select(word => word == "below" ? Path.Combine(home, word) : word)]);
        var complaint = process.StandardError.ReadToEnd();
        process.WaitForExit();

        Assert.Equal(2, process.ExitCode);
        Assert.Single(complaint.Split('\n', StringSplitOptions.RemoveEmptyEntries));
    }

    [Fact]
    public void Two_copies_run_side_by_side_and_end_in_order_when_told()
    {
        var first = Start("-userfolder", Path.Combine(folder, "one"));
        var second = Start("-headless", "-userfolder", Path.Combine(folder, "two"));
        foreach (var process in new[] { first, second })
        {
            // The signal has to wait until the program runs. A null line, the end of the output,
            // stops the loop if it dies earlier.
            while (process.StandardOutput.ReadLine() is { } line && line != "Kerfuffle Zoo runs.") { }
            if (OperatingSystem.IsWindows()) continue;
            // 15 is SIGTERM, which a program can answer, and exit code 0 shows an orderly end. On
            // Windows this part is skipped and Dispose kills both.
            Assert.Equal(0, kill(process.Id, 15));
            Assert.True(process.WaitForExit(20_000));
            Assert.Equal(0, process.ExitCode);
        }
        Assert.Equal(2, Directory.GetDirectories(folder).Length);
    }

    [Theory]
    [InlineData(0, "[Zombi] PRUEBA FIN ok=6 fallos=0", "zombie")]
    [InlineData(1, "No se pudo cargar la escena Nowhere", "zombie", "-sandbox", "Nowhere")]
    [InlineData(2, "shield, skeleton, zombie, all", "sword")]
    [InlineData(2, "cannot be used", "zombie", "-captures", "KerfuffleZoo.dll/below")]
    public async Task A_feature_test_answers_with_its_exit_code(int code, string line, params string[] arguments)
    {
        var process = Start(["-headless", "-userfolder", folder, "-featuretest", .. arguments]);
        // Both streams are read at once, because a child blocks when a pipe that nobody reads is
        // full. The line may come on either.
        var output = await Task.WhenAll(process.StandardOutput.ReadToEndAsync(), process.StandardError.ReadToEndAsync());
        await process.WaitForExitAsync();
        Assert.Contains(line, string.Concat(output));
        Assert.Equal(code, process.ExitCode);
    }

    Process Start(params string[] arguments)
    {
        var program = Path.Combine(AppContext.BaseDirectory, "KerfuffleZoo.dll");
        var start = new ProcessStartInfo("dotnet", [program, .. arguments])
        {
            WorkingDirectory = AppContext.BaseDirectory,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        foreach (var (name, value) in environment) start.Environment[name] = value;
        var process = Process.Start(start)!;
        started.Add(process);
        return process;
    }

    /// <summary>
    /// Looked up at the first call, which Windows doesn't reach.
    /// </summary>
    [DllImport("libc")]
    static extern int kill(int process, int signal);
}
