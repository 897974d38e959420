namespace KZ.Platform.Lobby.Utils;

/// <summary>The lobby's trace. It is switched off: nothing handed to it reaches the log.</summary>
public static class Debug
{
    public static bool IsDebug => false;

    public static void LogInfo(string format, params ReadOnlySpan<object?> args) { }
    public static void LogWarning(string format, params ReadOnlySpan<object?> args) { }
    public static void LogError(string format, params ReadOnlySpan<object?> args) { }
}
