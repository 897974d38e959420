/// <summary>Placeholder for diagnostics of loading times. It records nothing.</summary>
public static class AssetLoadDiagnostics
{
    public const string LOG_PREFIX = "[AssetLoadDiagnostics]";

    public static bool VerboseLogging, ReportLogging, _enabled;

    public sealed class Manager
    {
        /// <summary>
        /// ResetStatics clears it, and with it the way to the manager's sessions.
        /// </summary>
        public static Manager? Instance;

        public readonly Lock Lock = new();
        public string[] ReportHeaders = [];
        public List<Session> Sessions = [];
        public Session? ActiveSession;

        public void Init() { }
        public void Quit() { }
        public void OnDiagnosticEvent(int operation, string name) { }
        public void WriteReport(Session session) { }
    }

    public sealed class Session
    {
        public double TotalWallTime, LoadingStartTime;
        public long TotalBytesDownloaded;
        public string Name = "";
        public Dictionary<int, string> OperationsById = [];
        public bool ShouldLogEmptySession;

        /// <summary>
        /// Zero whatever TotalWallTime and LoadingStartTime hold. GetTotalSize ignores
        /// TotalBytesDownloaded in the same way.
        /// </summary>
        public double GetTotalLoadTime() => 0;
        public long GetTotalSize() => 0;
    }

    /// <summary>
    /// Doesn't read _enabled, so setting that field switches nothing on here.
    /// </summary>
    public static bool Enabled => false;
    /// <summary>
    /// Null, as is ReportFilePath, so a caller must check before building a path from either.
    /// </summary>
    public static string? ReportsDirectory => null;
    public static string? ReportFilePath => null;

    public static void OnStartUp() { }
    public static void StartSession(string name, bool logEmptySession) { }
    public static void StopSession() { }
    /// <summary>
    /// Gives null for every count, 0 included.
    /// </summary>
    public static string? BytesToString(long bytes) => null;

    /// <summary>
    /// Puts the static fields back to their initial values. A new static field needs its own line
    /// here.
    /// </summary>
    internal static void ResetStatics()
    {
        VerboseLogging = false;
        ReportLogging = false;
        _enabled = false;
        Manager.Instance = null;
    }
}
