namespace Lumbervane.EngineServices;

/// <summary>A shell of a developers' menu for a service's lobby: nothing in it does anything.</summary>
public sealed class LobbyDebugMenu : Component
{
    public GameObject? _menuPanel, _roomCodeField, _joinLobbyButton, _crossplayToggle;
    public InputAction? _colourUpAction, _colourDownAction, _showPlayerNameAction;
    public bool _isVisible;

    public void ToggleMenu() { }
    public void SetJoinCode(string code) { }
    public void SetIsJoinButtonInteractable(bool interactable) { }
    public void SetIsCrossplayToggleInteractable(bool interactable) { }
    public void OnShowPlayerNameAction() { }
    public void OnLobbyJoined() { }
    public void OnLobbyLeft() { }
    public void OnJoinButtonPressed() { }
    public void JoinLobbyViaCodeInternal(string code) { }
    public void OnCrossplayToggled(bool on) { }
}
