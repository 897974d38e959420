namespace KZ.DebugTools;

/// <summary>The developer's keys and overlay; it has none yet.</summary>
public sealed class DebugManager : Component;
