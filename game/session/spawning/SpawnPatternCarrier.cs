namespace KZ.Networking.Utils.Spawn;

/// <summary>A stage's spawn patterns; it has none yet.</summary>
public sealed class SpawnPatternCarrier : Asset;
