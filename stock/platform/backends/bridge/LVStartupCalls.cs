using Lumbervane.Platform;
using Lumbervane.Platform.Systems;

namespace LV.CorePlatform;

/// <summary>A shell for starting the platform library: it starts no back-end.</summary>
public static class LVStartupCalls
{
    /// <summary>Bits that say what the library logs; 0 for nothing.</summary>
    public static int DebugLevel;

    public static Dictionary<string, ushort>? connectionPorts;
    public static Dictionary<string, bool>? connectionTypes;

    public static string[] ConnectionChannels => ["TestConnection", "OtherTest"];

    public static IPlatformCore? Initialize() => null;

    public static IPlatformCore? SetupSteam(out ITaskResult? task)
    {
        task = null;
        return null;
    }

    public static void CheckError(ITaskResult? task) { }
    public static void LogLine(string line) { }
    public static void Destroy() { }

    internal static void ResetStatics()
    {
        DebugLevel = 0;
        connectionPorts = null;
        connectionTypes = null;
    }
}
