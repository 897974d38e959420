using System.Globalization;

namespace LV.CorePlatform.Utils;

/// <summary>The log of the platform services, with one prefix for the main thread and one for others.</summary>
public static class Debug
{
    public static void LogError(string message, params object?[]? args) => Log.Error("[LVPLATFORM] " + Format(message, args));
    public static void LogWarning(string message, params object?[]? args) => Log.Warning("[LVPLATFORM] " + Format(message, args));
    public static void ThreadLogError(string message, params object?[]? args) => Log.Error("[LVPLATFORM-THREAD] " + Format(message, args));
    public static void ThreadLogWarning(string message, params object?[]? args) => Log.Warning("[LVPLATFORM-THREAD] " + Format(message, args));

    /// <summary>Writes nothing.</summary>
    public static void LogInfo(string message, params object?[]? args) { }

    /// <summary>Writes nothing.</summary>
    public static void ThreadLogInfo(string message, params object?[]? args) { }

    /// <summary>Formats a message. One with malformed placeholders is returned as it is.</summary>
    public static string Format(string message, params object?[]? args)
    {
        if (args is null or []) return message;
        try
        {
            return string.Format(CultureInfo.InvariantCulture, message, args);
        }
        catch (FormatException)
        {
            return message;
        }
    }
}
