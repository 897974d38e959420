namespace KZ.Networking.Utils;

/// <summary>A threshold that a template may carry. Routers go by their own.</summary>
public sealed class SyncDeltaThresholdOverride : Component
{
    public float DeltaThreshold;
}
