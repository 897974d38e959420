/*
 * Decides whether a microphone picture is visible for one user and controller. ForceUpdate finds
 * the account that really talks, and that account's mute state picks the picture. Voice changes
 * come from the chats of the followed network model or from the lobby's voice states, and mute and
 * enable changes from the platform. They lead to Show, which sets VoIPActive and switches the
 * image.
 */
using KZ.Networking.Model;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using KZ.Platform.Lobby;
using LV.CorePlatform;
using Skein.Model;

namespace KZ.Platform.UI;

/// <summary>Shows a microphone while one controller of a user talks, or a crossed-out one if that user is muted.</summary>
public sealed class MicActiveIconHandler : Component
{
    public Image? imageTarget;
    public Texture? imageActive, imageMuted;

    /// <summary>Whether to read the lobby's voice states instead of the voice records of a match.</summary>
    public bool lobbyPlatformVoip;

    /// <summary>
    /// The first is the user that the owner asked for and the second the account whose voice and
    /// mute state are looked up. They differ for a guest, so lobby voice events are matched against
    /// the first and mute events against the second.
    /// </summary>
    BaseUserInfo targetUser = BaseUserInfo.Nobody, _trueTarget = BaseUserInfo.Nobody;
    /// <summary>
    /// Remembered so that Follow can unsubscribe from the same model it subscribed to.
    /// </summary>
    NetModel? followed;

    /// <summary>Whether the watched controller talks.</summary>
    public bool VoIPActive { get; private set; }

    public int Controller
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            ForceUpdate();
        }
    } = -1;

    public BaseUserInfo TargetUser
    {
        get => targetUser;
        set
        {
            if (targetUser == value) return;
            targetUser = value;
            ForceUpdate();
        }
    }

    /// <summary>
    /// Selects which chat OnChat listens to. Setting it refreshes the icon even if the number is
    /// the same.
    /// </summary>
    public int ConnectionID
    {
        get;
        set
        {
            field = value;
            Show(GetUserActive());
        }
    } = -1;

    static BasePlatformManager? Platform => BasePlatformManager.Instance;
    static bool VozActiva => Platform != null && Platform.VoiceEnabled;

    public void ForceUpdate()
    {
        // A user of another platform has no picture here, because mute states are asked of this
        // platform.
        if (Platform.Live()?.Key != targetUser.platformKey)
        {
            RemovePicture();
            return;
        }
        // A guest talks under an account of their own.
        _trueTarget = KZNetUtils.GetPlatform(targetUser)?.GetUserInfo(Controller) ?? targetUser;
        OnMuteChanged(_trueTarget, Platform!.GetVoiceMuted(_trueTarget));
    }

    public void BlankTarget()
    {
        // Sets the field and not the property, whose setter would call ForceUpdate.
        targetUser = _trueTarget = BaseUserInfo.Nobody;
        VoIPActive = false;
        RemovePicture();
    }

    /// <summary>
    /// The comparison with true turns a missing lobby, chat or voice state into false.
    /// </summary>
    public bool GetUserActive() => VozActiva && (lobbyPlatformVoip
        ? LobbyManager.Instance.Live()?.VoiceStates.Live()?.GetVoiceState(_trueTarget, Controller)
        : KZNetUtils.GetChat(_trueTarget)?.GetVoice(Controller)) == true;

    protected override void OnCreated()
    {
        Follow(KZNetUtils.Model);
        if (lobbyPlatformVoip) LobbyVoiceStates.OnStateChange += OnLobbyVoice;
        PlatformEvents.OnVoiceMuteStateChangedEvent += OnMuteChanged;
        PlatformEvents.OnVoiceEnabledStateChangedEvent += OnVoiceEnabled;
        Scenes.Loaded += OnSceneLoaded;
    }

    protected override void OnDestroyed()
    {
        Follow(null);
        // Done whatever lobbyPlatformVoip says, as removing a handler that was not added has no
        // effect.
        LobbyVoiceStates.OnStateChange -= OnLobbyVoice;
        PlatformEvents.OnVoiceMuteStateChangedEvent -= OnMuteChanged;
        PlatformEvents.OnVoiceEnabledStateChangedEvent -= OnVoiceEnabled;
        Scenes.Loaded -= OnSceneLoaded;
    }

    /// <summary>
    /// Leaves the old model before taking the new one, so no chat is heard twice. Null only
    /// unsubscribes.
    /// </summary>
    void Follow(NetModel? model)
    {
        followed.Live()?.Unsubscribe<NetChat>(KZModelKeys.NET_CHAT, null, OnChat, null);
        followed = model;
        followed.Live()?.Subscribe<NetChat>(KZModelKeys.NET_CHAT, null, OnChat, null);
    }

    void OnSceneLoaded(Scene scene, LoadMode mode)
    {
        // An icon may outlive a session, and with it the model.
        Follow(KZNetUtils.Model);
        ForceUpdate();
    }

    void OnChat(NetChat chat)
    {
        if (chat.ConnectionId == ConnectionID) Show(chat.GetVoice(Controller));
    }

    void OnLobbyVoice(BaseUserInfo user, int controller, bool active)
    {
        if (user == targetUser && controller == Controller) Show(active);
    }

    void OnMuteChanged(BaseUserInfo user, bool muted)
    {
        if (user != _trueTarget) return;
        // The picture has to be set before Show, which keeps the image hidden while it has none.
        imageTarget.Live()?.Texture = muted ? imageMuted : imageActive;
        Show(GetUserActive());
    }

    void OnVoiceEnabled(bool enabled)
    {
        if (Controller < 0) return;
        OnMuteChanged(_trueTarget, Platform != null && Platform.GetVoiceMuted(_trueTarget));
        // Without a picture, later calls of Show cannot reveal the image until a mute update sets
        // one again.
        if (!enabled) RemovePicture();
    }

    void Show(bool talking)
    {
        VoIPActive = talking && VozActiva;
        // Without a picture the image would be a white square.
        if (imageTarget != null) imageTarget.Enabled = VoIPActive && imageTarget.Texture != null;
    }

    void RemovePicture()
    {
        if (imageTarget != null) (imageTarget.Texture, imageTarget.Enabled) = (null, false);
    }
}
