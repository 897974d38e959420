namespace Wire;

public enum LogLevel { Developer, Debug, Info, Warn, Error, Fatal }

/// <summary>The log of the networking layer. The game turns it off, as untrusted packets must not fill its log.</summary>
public static class WireLog
{
    /// <summary>Lines below this severity are not written.</summary>
    public static LogLevel Level { get; set; } = LogLevel.Info;

    internal static void Developer(string text) => Write(LogLevel.Developer, text);
    internal static void Warn(string text) => Write(LogLevel.Warn, text);
    internal static void Error(string text) => Write(LogLevel.Error, text);

    static void Write(LogLevel severity, string text)
    {
        if (severity < Level) return;
        if (severity >= LogLevel.Error) Log.Error(text);
        else if (severity == LogLevel.Warn) Log.Warning(text);
        else Log.Info(text);
    }

    internal static void ResetStatics() => Level = LogLevel.Info;
}
