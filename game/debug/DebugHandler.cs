namespace KZ.Core;

/// <summary>The developer's switches on the global object; it has none yet.</summary>
public sealed class DebugHandler : Component;
