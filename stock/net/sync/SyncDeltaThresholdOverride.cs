namespace KZ.Networking.Utils;

/// <summary>Holds a threshold for a template. Has no effect, as routers use their own.</summary>
public sealed class SyncDeltaThresholdOverride : Component
{
    public float DeltaThreshold;
}
