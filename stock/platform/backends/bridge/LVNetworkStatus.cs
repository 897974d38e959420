namespace LV.CorePlatform.LVPlatform;

/// <summary>Whether the platform is online; tells the game when it no longer is.</summary>
public sealed class LVNetworkStatus
{
    public bool HasConnection { get; private set; }

    public void OnConnectionChange(bool connected)
    {
        // As an error, which passes every filter of the log.
        Utils.Debug.LogError("LVNetworkStatus: OnConnectionChange | Status: {0}", connected);
        if (connected == HasConnection) return;
        HasConnection = connected;
        if (!connected) PlatformEvents.OnlineConnectionLost();
    }

    public void CheckSetup() { }
    public string? DebugDataInfo() => null;
}
