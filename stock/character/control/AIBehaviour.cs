namespace Voriz;

/// <summary>The kind of asset that describes a computer bruiser's behaviour. It holds no data.</summary>
public sealed class AIBehaviour : Asset;
