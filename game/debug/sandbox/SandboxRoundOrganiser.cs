using Skein.Components;

namespace KZ.DebugTools;

/// <summary>Raises the round's events in the sandbox, which has no session. A stage's machinery waits for them.</summary>
sealed class SandboxRoundOrganiser : NetRoundOrganiser;
