using Skein.Components;

namespace KZ.DebugTools;

/// <summary>The sandbox has no session, and a stage's machinery waits for the round's events.</summary>
sealed class SandboxRoundOrganiser : NetRoundOrganiser;
