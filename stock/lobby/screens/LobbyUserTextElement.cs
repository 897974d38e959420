using LV.CorePlatform;

namespace KZ.Platform.UI.Lobby;

/// <summary>An entry for a user in a list of the lobby: name, picture, host and voice, and a line for each guest.</summary>
public sealed class LobbyUserTextElement : Component
{
    public BaseUserInfo userInfo;
    public Control? selectable;
    public GameObject? hostImage;
    public Image? avatarImage;
    public Label userName = null!;
    public Texture? avatarTexture;
    public MicActiveIconHandler? micIcon;

    /// <summary>The line that is copied for each guest, and where the copies hang.</summary>
    public GameObject guestBase = null!, guestParent = null!;

    readonly List<GameObject> guestList = [];
    bool _isHost;

    public int TotalGuests
    {
        get => guestList.Count;
        set
        {
            while (guestList.Count < value) guestList.Add(MakeGuest(guestList.Count + 1));
            while (guestList.Count > Math.Max(value, 0))
            {
                guestList[^1].Destroy();
                guestList.RemoveAt(guestList.Count - 1);
            }
        }
    }

    public void SetUpElement()
    {
        (userName.Markup, userName.Text) = (false, userInfo.userName);
        SetHostIcon(_isHost);
        BasePlatformManager.Instance.Live()?.SetToUserImage(userInfo, ref avatarTexture);
        if (avatarImage != null) avatarImage.Texture = avatarTexture;
        if (micIcon != null) micIcon.TargetUser = userInfo;
    }

    public void SetHostIcon(BaseUserInfo host) => SetHostIcon(userInfo == host);

    public void SetHostIcon(bool isHost)
    {
        _isHost = isHost;
        hostImage.Live()?.SetActive(isHost);
    }

    /// <summary>The host sends this user away; anybody else opens their profile.</summary>
    public void KickMe()
    {
        if (BasePlatformManager.Instance.Live() is not { } platform) return;
        if (platform.IsLobbyHost) platform.LobbyKickUser(userInfo);
        else platform.OpenUserProfile(userInfo);
    }

    GameObject MakeGuest(int number)
    {
        var line = guestBase.Copy(guestParent.Transform)!;
        if (line.GetInChildren<Label>(inactive: true) is { } label) (label.Markup, label.Text) = (false, $"{userInfo.userName} ({number})");
        line.SetActive(true);
        return line;
    }
}
