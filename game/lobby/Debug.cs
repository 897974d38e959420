namespace KZ.Platform.Lobby.Utils;

/// <summary>The lobby's trace log. It is switched off: nothing passed to it reaches the log.</summary>
public static class Debug
{
    public static bool IsDebug => false;

    public static void LogInfo(string format, params ReadOnlySpan<object?> args) { }
    public static void LogWarning(string format, params ReadOnlySpan<object?> args) { }
    public static void LogError(string format, params ReadOnlySpan<object?> args) { }
}
