using LV.CorePlatform;

namespace KZ.Platform.UI;

/// <summary>The icon that shows who talks. There is no voice chat, so it only remembers whom it watches.</summary>
public sealed class MicActiveIconHandler : Component
{
    public int Controller { get; set; }
    public BaseUserInfo TargetUser { get; set; }
    public int ConnectionID { get; set; }

    /// <summary>The player is talking.</summary>
    public bool _voipActive { get; set; }

    public void BlankTarget() => TargetUser = BaseUserInfo.Nobody;
}
