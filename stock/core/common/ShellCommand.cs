using System.ComponentModel;
using System.Diagnostics;

namespace Lumbervane.Common;

/// <summary>Starts other programs. Despite its name nothing goes through a shell, and a bare name is looked for on PATH only.</summary>
/// <remarks>Arguments given as one text are split as a command line; whatever comes from outside belongs in a list.</remarks>
public static class ShellCommand
{
    /// <param name="defaultTo">The answer when PATH cannot be read.</param>
    public static bool Exists(string command, bool defaultTo)
    {
        try
        {
            return Locate(command) is not null;
        }
        catch (Exception error) when (IsFailureToRun(error))
        {
            Log.Error($"Exception when running \"where\" command for \"{command}\": {error.Message}");
            return defaultTo;
        }
    }

    /// <summary>Waits for the program's end, and gives its standard output; empty when it cannot run.</summary>
    public static string ExecuteSync(string command, string args) => Try(command, () => Run(Describe(command, args))) ?? "";

    public static string ExecuteSync(string command, IEnumerable<string> args) => Try(command, () => Run(Describe(command, args))) ?? "";

    /// <summary>Returns at once, and says whether the program has started.</summary>
    public static bool ExecuteASync(string command, string args) => Try(command, () => Launch(Describe(command, args)));

    public static bool ExecuteASync(string command, IEnumerable<string> args) => Try(command, () => Launch(Describe(command, args)));

    public static string ExecuteSyncNoException(string command, string args) => Try(null, () => Run(Describe(command, args))) ?? "";

    public static string ExecuteSyncNoException(string command, IEnumerable<string> args) =>
        Try(null, () => Run(Describe(command, args))) ?? "";

    public static bool ExecuteASyncNoException(string command, string args) => Try(null, () => Launch(Describe(command, args)));

    public static bool ExecuteASyncNoException(string command, IEnumerable<string> args) =>
        Try(null, () => Launch(Describe(command, args)));

    /// <param name="reportAs">The name in the error line; null writes none.</param>
    internal static T? Try<T>(string? reportAs, Func<T> run)
    {
        try
        {
            return run();
        }
        catch (Exception error) when (IsFailureToRun(error))
        {
            if (reportAs is not null) Log.Error($"Exception when running command \"{reportAs}\": {error.Message}");
            return default;
        }
    }

    internal static ProcessStartInfo Describe(string command, string args) => new(Resolve(command), args);

    internal static ProcessStartInfo Describe(string command, IEnumerable<string> args)
    {
        var program = Resolve(command);
        // Windows hands these to a shell, which reads the arguments anew.
        if (Path.GetExtension(program).ToLowerInvariant() is ".bat" or ".cmd") throw new ArgumentException("Batch files are not run.");
        return new ProcessStartInfo(program, args);
    }

    /// <summary>The whole standard output; null when the time is up, and then the program and all it has started are ended.</summary>
    internal static string? Run(ProcessStartInfo program, int timeoutMS = Timeout.Infinite)
    {
        using var process = Start(program);
        var output = process.StandardOutput.ReadToEndAsync();
        if (Task.WaitAll([output, process.WaitForExitAsync()], timeoutMS)) return output.Result;
        process.Kill(entireProcessTree: true);
        process.WaitForExit();
        return null;
    }

    static bool Launch(ProcessStartInfo program)
    {
        var process = Start(program);
        Task.WhenAll(process.StandardOutput.BaseStream.CopyToAsync(Stream.Null), process.WaitForExitAsync())
            .ContinueWith(_ => process.Dispose());
        return true;
    }

    static Process Start(ProcessStartInfo program)
    {
        program.CreateNoWindow = program.RedirectStandardInput = program.RedirectStandardOutput = program.RedirectStandardError = true;
        var process = Process.Start(program)!;
        // A question for a password must not wait for ever, nor a full pipe.
        process.StandardInput.Close();
        _ = process.StandardError.BaseStream.CopyToAsync(Stream.Null);
        return process;
    }

    static string Resolve(string command) => Locate(command) ?? throw new FileNotFoundException("No such program was found.");

    // Left to itself, the framework would also look in the working folder. So does an entry of PATH that is empty or relative.
    static string? Locate(string command)
    {
        if (Path.GetFileName(command) != command) return Spellings(Path.GetFullPath(command)).FirstOrDefault(IsProgram);
        var folders = Environment.GetEnvironmentVariable("PATH") ?? throw new InvalidOperationException("PATH is not set.");
        return folders.Split(Path.PathSeparator).Where(Path.IsPathFullyQualified)
            .SelectMany(folder => Spellings(Path.Combine(folder, command))).FirstOrDefault(IsProgram);
    }

    static string[] Spellings(string file) =>
        OperatingSystem.IsWindows() && !Path.HasExtension(file) ? [file + ".exe", file + ".com", file + ".bat", file + ".cmd"] : [file];

    static bool IsProgram(string file) => File.Exists(file) && (OperatingSystem.IsWindows()
        || (File.GetUnixFileMode(file) & (UnixFileMode.UserExecute | UnixFileMode.GroupExecute | UnixFileMode.OtherExecute)) != 0);

    static bool IsFailureToRun(Exception error) => error is IOException or Win32Exception or InvalidOperationException
        or ArgumentException or UnauthorizedAccessException or PlatformNotSupportedException or AggregateException;
}
