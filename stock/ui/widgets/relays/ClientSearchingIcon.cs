using KZ.Platform.Lobby;

namespace KZ.UI.Widgets;

/// <summary>Shows the image on its object while the lobby searches for a match and does nothing else.</summary>
public sealed class ClientSearchingIcon : Component
{
    Image loadingSprite = null!;

    protected override void OnStarted()
    {
        loadingSprite = Get<Image>()!;
        loadingSprite.Enabled = false;
        LobbyState.OnStateChange += OnStateChange;
    }

    protected override void OnDestroyed() => LobbyState.OnStateChange -= OnStateChange;

    void OnStateChange()
    {
        loadingSprite.Enabled = LobbyManager.Instance.Live()?.LobbyStates.CurrentState == (LobbyState.State.Ready | LobbyState.State.Matching);
        if (loadingSprite.Enabled) Transform.LocalRotation = Quaternion.Identity;
    }
}
