using KZ.Platform.Lobby;

namespace KZ.UI.Utils;

/// <summary>Tells the lobby where the player is whenever its page appears.</summary>
public sealed class SelfStateChanger : Component
{
    public LobbyState.Game _setTo = LobbyState.Game.Menu;

    protected override void OnEnabled()
    {
        if (LobbyManager.Instance != null) LobbyManager.Instance.LobbyStates.SelfState = _setTo;
    }
}
