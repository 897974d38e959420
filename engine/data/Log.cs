namespace Toybox;

public enum LogKind { Info, Warning, Error }

/// <summary>A line of the log, with the object that it concerns.</summary>
public readonly record struct LogLine(LogKind Kind, string Text, EngineObject? About);

/// <summary>The log. Any thread may write; lines go to the console and to the listeners.</summary>
public static class Log
{
    static readonly Lock ConsoleLock = new();

    /// <summary>Raised for every line that the filter lets through, on the thread that wrote it.</summary>
    public static event Action<LogLine>? Written;

    /// <summary>Decides which kinds are written at all; null lets everything through.</summary>
    public static Func<LogKind, bool>? Filter { get; set; }

    /// <summary>How many error lines have been written.</summary>
    public static int ErrorCount { get; private set; }

    public static void Info(string text, EngineObject? about = null) => Write(LogKind.Info, text, about);
    public static void Warning(string text, EngineObject? about = null) => Write(LogKind.Warning, text, about);
    public static void Error(string text, EngineObject? about = null) => Write(LogKind.Error, text, about);

    /// <summary>Logs an exception as an error.</summary>
    public static void Exception(Exception error, EngineObject? about = null) => Write(LogKind.Error, error.ToString(), about);

    static void Write(LogKind kind, string text, EngineObject? about)
    {
        if (Filter is { } filter && !filter(kind)) return;
        if (kind == LogKind.Error) ErrorCount++;
        var named = about is null ? text : $"{text} [{about}]";
        lock (ConsoleLock) (kind == LogKind.Info ? Console.Out : Console.Error).WriteLine(kind == LogKind.Info ? named : $"{kind}: {named}");
        Written?.Invoke(new LogLine(kind, text, about));
    }

    internal static void Reset()
    {
        Written = null;
        Filter = null;
        ErrorCount = 0;
    }
}
