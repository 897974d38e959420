/*
 * Fills a scoreboard row: Initialise binds it to a connection and a controller, and UpdateUI then
 * rewrites the texts on each call. The picture is fetched only until _imageLoaded is set, or when
 * the caller forces it. LoadImage chooses between the fallback and the platform's user picture.
 */
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using KZ.Platform.UI;
using KZ.Utils;
using LV.CorePlatform;
using Skein.Utils;

namespace KZ.Core.UI;

/// <summary>A row with a player's picture, name, ping and microphone.</summary>
public sealed class ScoreboardEntry : BoardEntry
{
    public Image IconPanel = null!;
    public Label NamePanel = null!, PingPanel = null!;
    public MicActiveIconHandler? MicHandle;

    /// <summary>For players of a local game, and for guests.</summary>
    public Texture? _fallbackIcon;

    Texture? _playerIcon;
    bool _imageLoaded;

    public override void Initialise(int connId, int controllerId)
    {
        ConnectionID = connId;
        ControllerID = controllerId;
        // A row given to another player must fetch its picture anew.
        _imageLoaded = false;
    }

    public override void UpdateUI(NetBruiser bruiser, NetPlatform platform, bool forceImageReload)
    {
        if (forceImageReload || !_imageLoaded) LoadImage(bruiser, platform);
        NamePanel.Text = KZUtils.StringConvert(KZUtils.GetName(bruiser, platform));
        PingPanel.Text = "N/A";
    }

    void LoadImage(NetBruiser bruiser, NetPlatform platform)
    {
        // Online, only index 0 of a connection goes on to the platform picture; index 1 gets the
        // fallback.
        if (NetUtils.IsLocalGame || KZNetUtils.GetConnectionPlayerIndex(bruiser.ConnectionId, bruiser.ControllerId) != 0)
        {
            (IconPanel.Texture, _imageLoaded) = (_fallbackIcon, true);
            return;
        }
        if (MicHandle != null) (MicHandle.TargetUser, MicHandle.ConnectionID) = (platform.UserInfo, platform.ConnectionId);
        // On false _imageLoaded is not set, so a first load is tried again at the next UpdateUI.
        if (BasePlatformManager.Instance.SetToUserImage(platform.UserInfo, ref _playerIcon))
            (IconPanel.Texture, _imageLoaded) = (_playerIcon.Live() ?? _fallbackIcon, true);
    }
}
