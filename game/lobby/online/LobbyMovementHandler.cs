using KZ.Data;
using KZ.Menu;
using KZ.Platform;
using KZ.Platform.Lobby;
using KZ.Platform.Lobby.Utils;
using LV.CorePlatform;

namespace KZ.UI.Lobby;

/// <summary>
/// A panel that waits while a lobby is checked, joined, created or left. On a failure it shows the reason once, and offers prompts to go
/// on.
/// </summary>
public sealed class LobbyMovementHandler : Component
{
    public enum Blocker { Checking, Joined, Created, Leave, None }

    public Blocker _type = Blocker.None;

    /// <summary>Raised when the panel opens, and when its step has failed.</summary>
    public readonly Bindable _startEvents = new(), Fail = new();

    /// <summary>Raised when one of the two prompts has been used.</summary>
    public readonly Bindable _actionEvents = new(), _cancelEvents = new();

    public Label? _infoText;

    /// <summary>
    /// Whether a failure offers the action without a local wireless network, and with one, and whether it offers to cancel.
    /// </summary>
    public bool _showAction, _showActionForWireless, _showCancel;

    /// <summary>The text keys of the two prompts.</summary>
    public string _actionCode = "", _cancelString = "";

    /// <summary>An object that is shown while the panel waits.</summary>
    public GameObject? _loader;

    bool _alreadyFailed;

    static BasePlatformManager Platform => BasePlatformManager.Instance;

    public void SetFailedFlag(bool failed) => _alreadyFailed = failed;

    protected override void OnEnabled()
    {
        _loader.Live()?.SetActive(true);
        _alreadyFailed = false;
        _startEvents.Raise();
        switch (_type)
        {
            case Blocker.Checking:
                PlatformEvents.OnOnlineCheckCompleteEvent += OnOnlineCheckComplete;
                break;
            case Blocker.Joined:
                PlatformEvents.OnLobbyJoiningFailedEvent += OnError;
                LobbyPlayerManager.OnNoRoomForMe += OnNoRoomForMe;
                break;
            case Blocker.Created:
                PlatformEvents.OnLobbyCreationFailedEvent += OnError;
                LobbyPlayerManager.OnNoRoomForMe += OnNoRoomForMe;
                break;
            case Blocker.Leave when LobbyParts.Players.Live()?.LeaveReason is var reason && LobbyCodes.NeedsInforming(reason):
                ShowReason(LobbyCodes.CodeToKey(reason));
                PlatformEvents.OnLobbyLeftEvent += Failed;
                break;
            case Blocker.Leave:
                _infoText.Live()?.Text = "";
                break;
        }
    }

    protected override void OnDisabled()
    {
        _loader.Live()?.SetActive(false);
        PlatformEvents.OnOnlineCheckCompleteEvent -= OnOnlineCheckComplete;
        PlatformEvents.OnLobbyJoiningFailedEvent -= OnError;
        PlatformEvents.OnLobbyCreationFailedEvent -= OnError;
        PlatformEvents.OnLobbyLeftEvent -= Failed;
        LobbyPlayerManager.OnNoRoomForMe -= OnNoRoomForMe;
        KZUIInputHandler.OnSubmit -= OnSubmit;
        KZUIInputHandler.OnCancel -= OnCancel;
    }

    static void Offer(InputMapActions prompt, string key)
    {
        PersistantButtonController.Current.Live()?.ShowButton(prompt);
        PersistantButtonController.Current.Live()?.UpdateButtonText(prompt, key);
    }

    void OnOnlineCheckComplete(int controller, TryOnlineResult result)
    {
        if (controller == Platform.MainController && Platform.TryToGoOnline(controller, showMessage: false) == TryOnlineResult.FAIL) Failed();
    }

    void OnError(ErrorCode code)
    {
        ShowReason(KZPlatformUtils.ErrorCodeToKey(code));
        Failed();
    }

    void OnNoRoomForMe()
    {
        ShowReason("LOBBY_ERROR_NO_ROOM");
        Failed();
    }

    void ShowReason(string key) => _infoText.Live()?.Text = StringLoader.LoadString(key) ?? key;
    void OnSubmit(KZUIInputHandler module, InterfaceEvent data) => _actionEvents.Raise();
    void OnCancel(KZUIInputHandler module, InterfaceEvent data) => _cancelEvents.Raise();

    void Failed()
    {
        _loader.Live()?.SetActive(false);
        if (!GameObject.Active || _alreadyFailed) return;
        _alreadyFailed = true;
        if (Platform.IsLocalWirelessNetworkAvailable() ? _showActionForWireless : _showAction)
        {
            Offer(InputMapActions.Accept, _actionCode);
            KZUIInputHandler.OnSubmit += OnSubmit;
        }
        if (_showCancel)
        {
            Offer(InputMapActions.Cancel, _cancelString);
            KZUIInputHandler.OnCancel += OnCancel;
        }
        Fail.Raise();
    }
}
