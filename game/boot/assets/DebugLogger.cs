using System.Diagnostics;

namespace KZ.Data.Loading;

/// <summary>Traces the loading of assets and scenes. The compiler removes the calls unless LOADING_TRACE is defined.</summary>
public static class DebugLogger
{
    [Conditional("LOADING_TRACE")]
    public static void LogI(string format, params object?[] args) => Log.Info(string.Format(format, args));

    [Conditional("LOADING_TRACE")]
    public static void LogW(string format, params object?[] args) => Log.Warning(string.Format(format, args));

    [Conditional("LOADING_TRACE")]
    public static void LogE(string format, params object?[] args) => Log.Error(string.Format(format, args));
}
