using LV.CorePlatform;

namespace KZ.Platform.UI;

/// <summary>Knows whose voice it stands for. No platform reports voices yet, so nobody ever talks.</summary>
public sealed class MicActiveIconHandler : Component
{
    public BaseUserInfo TargetUser;
    public int Controller, ConnectionID;

    /// <summary>The player is talking.</summary>
    public bool _voipActive;
}
