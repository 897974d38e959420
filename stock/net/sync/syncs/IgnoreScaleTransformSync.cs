namespace Skein.StateSync.Syncs;

/// <summary>Plays back a pose without its scale.</summary>
public sealed class IgnoreScaleTransformSync : TransformSync;
