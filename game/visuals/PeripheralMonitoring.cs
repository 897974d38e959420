namespace KZ.Utils;

/// <summary>Whether everything that a headset needs is there. Nothing watches the devices yet: it answers what it is told.</summary>
public sealed class PeripheralMonitoring
{
    public bool allPresent { get; set; } = true;
}
