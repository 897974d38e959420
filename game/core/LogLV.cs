using System.Diagnostics;
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text;

/// <summary>The game's log. A normal run writes errors only; other lines must be asked for with <c>alwaysLog</c>.</summary>
public static class LogLV
{
    [Flags]
    public enum LogType { LogInfo = 2, LogWarning = 4, LogError = 8 }

    /// <summary>Master switch for all lines without <c>alwaysLog</c>.</summary>
    public static bool loggingEnabled = true;

    /// <summary>Whether the calling class is written with its namespace.</summary>
    public static bool VerboseStackClassLogs;

    /// <summary>Whether anything reaches the engine's log at all.</summary>
    public static bool LogToEngineConsole = true;

    /// <summary>There is no log file besides the engine's.</summary>
    public static bool LogToCustomFile => false;

    /// <summary>Does nothing.</summary>
    public static void Setup(string logFile) { }

    /// <summary>Writes a line with the UTC time and the caller; a depth of 2 names the calling method.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static void Log(object? logMessage, LogType type, int stackTraceDepth = 2, bool alwaysLog = false)
    {
        if (!alwaysLog && (!loggingEnabled || (type & ~LogType.LogError) != 0)) return;
        if (!LogToEngineConsole) return;

        var caller = stackTraceDepth < 1 ? GetPreviousMethodCaller() : GetStackTrace(stackTraceDepth);
#pragma warning disable RS0030 // A log line carries the time of day.
        var time = DateTime.UtcNow.ToString(CultureInfo.CurrentCulture);
#pragma warning restore RS0030
        var line = $"LogLV: {logMessage}\n{time}\n{caller}";
        switch (type)
        {
            case LogType.LogError: Toybox.Log.Error(line); break;
            case LogType.LogWarning: Toybox.Log.Warning(line); break;
            case LogType.LogInfo: Toybox.Log.Info(line); break;
        }
    }

    public static void LogFormatI(string format, params object?[] args) => LogFormat(format, args, LogType.LogInfo);
    public static void LogFormatW(string format, params object?[] args) => LogFormat(format, args, LogType.LogWarning);
    public static void LogFormatE(string format, params object?[] args) => LogFormat(format, args, LogType.LogError);

    static void LogFormat(string format, object?[] args, LogType type)
    {
        // Without alwaysLog only errors are written, so other lines need not be formatted.
        if (type == LogType.LogError && loggingEnabled) Log(string.Format(CultureInfo.CurrentCulture, format, args), type);
    }

    static string GetPreviousMethodCaller() => Describe(Callers()[0]) + " : ";

    static string GetStackTrace(int stackDepth)
    {
        var text = new StringBuilder();
        var callers = Callers();
        foreach (var frame in callers[..Math.Min(stackDepth - 1, callers.Length)]) text.Append(Describe(frame)).Append(" \n");
        return text.ToString();
    }

    static ReadOnlySpan<StackFrame> Callers()
    {
        var frames = new StackTrace(fNeedFileInfo: true).GetFrames();
        return frames.AsSpan(Array.FindIndex(frames, static frame => Owner(frame) != typeof(LogLV)));
    }

    static Type? Owner(StackFrame frame) => frame.GetMethod()?.DeclaringType;

    static string Describe(StackFrame frame)
    {
        var name = Owner(frame)?.FullName ?? "";
        if (!VerboseStackClassLogs) name = name[(name.LastIndexOf('.') + 1)..];
        return $"{name}.{frame.GetMethod()?.Name}(). Line: {frame.GetFileLineNumber()}";
    }

    internal static void ResetStatics()
    {
        loggingEnabled = LogToEngineConsole = true;
        VerboseStackClassLogs = false;
    }
}
