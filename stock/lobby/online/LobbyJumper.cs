using LV.CorePlatform;
using Skein.Threading;

namespace KZ.Platform.UI.Lobby;

/// <summary>Switches a group of screens to that of the lobby as soon as this machine is in one, or on its way into one.</summary>
public sealed class LobbyJumper : Component
{
    const float Delay = 0.5f;

    public GameObject? LobbyMenu, QuickfindMenu;

    /// <summary>Every screen of the group, those two among them.</summary>
    public GameObject[] Menus = [];

    public void CheckLobby()
    {
        if (BasePlatformManager.Instance.Live() is { IsInLobby: true } or { IsJoiningLobby: true })
            EngineThreadHandler.ExternalDelay(Delay, OnLobbyJoined);
    }

    public void ManualQuickfindReconnJump() => JumpTo(QuickfindMenu);

    protected override void OnCreated()
    {
        PlatformEvents.OnLobbyJoinedEvent += OnLobbyJoined;
        PlatformEvents.OnLobbyJoiningEvent += OnLobbyJoined;
    }

    protected override void OnEnabled() => Run(CheckOncePlatformIsUp());

    protected override void OnDestroyed()
    {
        PlatformEvents.OnLobbyJoinedEvent -= OnLobbyJoined;
        PlatformEvents.OnLobbyJoiningEvent -= OnLobbyJoined;
    }

    IEnumerator<Wait> CheckOncePlatformIsUp()
    {
        while (!BasePlatformManager.Initialized) yield return Wait.NextFrame;
        CheckLobby();
    }

    void OnLobbyJoined() => JumpTo(LobbyMenu);

    void JumpTo(GameObject? screen)
    {
        if (this == null || !GameObject.Active || LobbyMenu.Live() is { ActiveSelf: true }) return;
        foreach (var menu in Menus) menu.SetActive(menu == screen);
    }
}
