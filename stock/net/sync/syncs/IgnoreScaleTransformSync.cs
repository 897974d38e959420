namespace Skein.StateSync.Syncs;

/// <summary>A transform sync that leaves its object's scale alone.</summary>
public sealed class IgnoreScaleTransformSync : TransformSync;
