using Lumbervane.Common;

/// <summary>Runs the command-line client of Subversion, for developers' tools. Every call waits for its end.</summary>
public static class SVN
{
    const string Program = "svn";

    static bool? found;

    /// <summary>The client's record of one path.</summary>
    public record struct Info()
    {
        public const char lineSplit = ':';

        public string path = "", workingCopyRootPath = "", url = "", relativeUrl = "", repositoryRoot = "", repositoryRootUUID = "";
        public int revision = -1;
        public string nodeKind = "", schedule = "", lastChangedAuthor = "";
        public int lastChangedRevision = -1;
        public string lastChangedDate = "";
    }

    /// <summary>The client is installed; looked up when first asked.</summary>
    public static bool supported => found ??= ShellCommand.Exists(Program, false);

    /// <summary>The client's answer; null when it cannot run or takes longer.</summary>
    public static string? RunSVNCommand(string command, string args, int timeoutMS) =>
        ShellCommand.Try(command, () => ShellCommand.Run(ShellCommand.Describe(Program, $"{command} {args}"), timeoutMS));

    public static string? RunSVNCommand(string command, IEnumerable<string> args, int timeoutMS) =>
        ShellCommand.Try(command, () => ShellCommand.Run(ShellCommand.Describe(Program, [command, .. args]), timeoutMS));

    public static Info GetInfo(string path)
    {
        var told = Parse(RunOn("info", [path]));
        return new Info
        {
            path = Text("Path"),
            workingCopyRootPath = Text("Working Copy Root Path"),
            url = Text("URL"),
            relativeUrl = Text("Relative URL"),
            repositoryRoot = Text("Repository Root"),
            repositoryRootUUID = Text("Repository UUID"),
            revision = Number("Revision"),
            nodeKind = Text("Node Kind"),
            schedule = Text("Schedule"),
            lastChangedAuthor = Text("Last Changed Author"),
            lastChangedRevision = Number("Last Changed Rev"),
            lastChangedDate = Text("Last Changed Date"),
        };

        string Text(string key) => told.GetValueOrDefault(key, "");
        int Number(string key) => int.TryParse(Text(key), out var number) ? number : -1;
    }

    public static bool NeedsLock(string path) => !string.IsNullOrEmpty(RunOn("propget", ["svn:needs-lock", path]));

    public static string? Lock(string[] paths) => RunOn("lock", paths);
    public static string? Unlock(string[] paths) => RunOn("unlock", paths);
    public static string? Delete(string[] paths) => RunOn("delete", paths);

    /// <summary>All that the client says of the folder which holds the game's content.</summary>
    public static Dictionary<string, string> SVNInfo() =>
        Parse(ShellCommand.ExecuteSyncNoException(Program, ["info", "--", Path.GetDirectoryName(Application.ContentFolder)!]));

    // After "--" a path that begins with a dash is no option.
    static string? RunOn(string command, string[] operands) => RunSVNCommand(command, ["--", .. operands], int.MaxValue);

    static Dictionary<string, string> Parse(string? answer)
    {
        var told = new Dictionary<string, string>();
        foreach (var line in (answer ?? "").Split('\n'))
            if (line.Split(Info.lineSplit, 2, StringSplitOptions.TrimEntries) is [var key, var value]) told.TryAdd(key, value);
        return told;
    }

    internal static void ResetStatics() => found = null;
}
