using KZ.Utils;
using LV.CorePlatform;

namespace KZ.UI;

/// <summary>A player in a <see cref="PlayerList"/>: the name, and icons for talking and muted.</summary>
public sealed class PlayerListButton : Component
{
    public Label? _text;
    public GameObject? _talking, _muted;

    /// <summary>The control for navigation; null if the row can't be selected.</summary>
    public Control? UINav;

    bool _voiceActive;

    public BaseUserInfo UserTarget { get; set; }
    public int ConnectionID { get; set; }
    public int UserController { get; set; }

    /// <summary>The player's index among the players of the same machine, or -1.</summary>
    public int UserCounter { get; set; }

    bool IsMuted => BasePlatformManager.Instance.Live()?.GetVoiceMuted(UserTarget) == true;

    public void UpdateVoiceChat(bool active)
    {
        _voiceActive = active;
        _muted.Live()?.SetActive(IsMuted);
        _talking.Live()?.SetActive(active && !IsMuted);
    }

    /// <summary>Sets the name, which may contain tokens.</summary>
    public void SetText(string text) => _text.Live()?.Text = KZUtils.StringConvert(text);
    public void SetColour(Colour colour) => _text.Live()?.Colour = colour;

    public void ToggleMute() => BasePlatformManager.Instance.Live()?.SetVoiceMuted(UserTarget, !IsMuted);
    public void ShowInfo() => BasePlatformManager.Instance.Live()?.OpenUserProfile(UserTarget);

    protected override void OnEnabled() => PlatformEvents.OnVoiceMuteStateChangedEvent += OnMuteChanged;
    protected override void OnDisabled() => PlatformEvents.OnVoiceMuteStateChangedEvent -= OnMuteChanged;

    void OnMuteChanged(BaseUserInfo user, bool muted) => UpdateVoiceChat(_voiceActive);
}
