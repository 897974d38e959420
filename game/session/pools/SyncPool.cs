namespace Skein.Pooling;

/// <summary>A pool of networked items.</summary>
public sealed class SyncPool : Pool;
