namespace KZ.DebugTools;

/// <summary>The developer's keys and overlay; it has none yet.</summary>
public sealed class DebugManager : Component
{
    /// <summary>Somebody asks for the frame statistics to begin anew.</summary>
    public static bool ResetFPSStats;

    internal static void ResetStatics() => ResetFPSStats = false;
}
