namespace KZ.UI.Utils;

/// <summary>For platforms on which the game must itself warn of a lost controller. Ours leave that to the platform layer: it does nothing.</summary>
public sealed class ControllerDisconnectUI : Component
{
    public string CONTROLLER_DISCONNECT_KEY = "";
    public int _lostController;
    public readonly List<int> _userCache = [], _freeInputs = [];

    bool _isShowingDisconnect;

    public bool IsShowing => _isShowingDisconnect;

    public bool ShowDisconnectMessage() => false;
    public void OnControllerDisconnected() { }
    public void OnControllerConnected() { }
    public void OnDismissDisconnectWarning() { }
    public void ControllerSetupSwitcher() { }
    public void CleanLostPlayers() { }
    public void ReassignControllerLost() { }
    public void RegisterInputEvents() { }

    public IEnumerator<Wait> OnDismissDisconnectWarningCoroutine()
    {
        _isShowingDisconnect = false;
        yield return Wait.NextFrame;
    }
}
