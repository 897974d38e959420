using KZ.Platform.Lobby;

namespace KZ.UI.Utils;

/// <summary>Announces the player's place to the lobby whenever the page opens.</summary>
public sealed class SelfStateChanger : Component
{
    public LobbyState.Game _setTo = LobbyState.Game.Menu;

    protected override void OnEnabled()
    {
        if (LobbyManager.Instance != null) LobbyManager.Instance.LobbyStates.SelfState = _setTo;
    }
}
