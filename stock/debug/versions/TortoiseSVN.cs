using Lumbervane.Common;

/// <summary>Opens the graphical client of Subversion on some files, for developers' tools.</summary>
public static class TortoiseSVN
{
    const string Program = "tortoiseproc";
    const char Separator = '*';

    static bool? found;

    /// <summary>The client is installed; looked up when first asked.</summary>
    public static bool supported => found ??= ShellCommand.Exists(Program, false);

    /// <summary>Waits until the client's window is closed.</summary>
    public static void Lock(string[] paths) => Open("lock", paths, wait: true);

    public static void Unlock(string[] paths) => Open("unlock", paths, wait: true);

    /// <summary>Returns at once.</summary>
    public static void Update(string[] paths) => Open("update", paths, wait: false);

    public static void Log(string[] paths) => Open("log", paths, wait: false);

    public static string ToPathArgumentValue(string[] paths) => string.Join(Separator, paths);

    static void Open(string command, string[] paths, bool wait)
    {
        if (Array.Find(paths, static path => path.Contains(Separator)) is { } refused)
        {
            Toybox.Log.Error($"The path \"{refused}\" cannot be given to {Program}: it would take it for two.");
            return;
        }
        string[] args = [$"/command:{command}", $"/path:{ToPathArgumentValue(paths)}"];
        if (wait) ShellCommand.ExecuteSync(Program, args);
        else ShellCommand.ExecuteASync(Program, args);
    }

    internal static void ResetStatics() => found = null;
}
