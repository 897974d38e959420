using LV.CorePlatform;
using Skein.Utils;
using Wire;

/// <summary>Shows the round-trip time to the host while the player is in a platform's lobby.</summary>
public sealed class PingDisplay : Component
{
    public Label _valueText = null!;

    int? shown = -1;

    protected override void OnFrame()
    {
        var connected = BasePlatformManager.Instance.Live() is { IsInLobby: true } && NetworkClient.active;
        var ping = connected ? NetUtils.NManager.Live()?.client?.GetRTT() : null;
        if (ping == shown) return;
        shown = ping;
        _valueText.Text = ping is null ? "NaN" : $"{ping}ms";
    }
}
