/*
 * Decides on each frame who has the input in a lobby: the slots, where players dress, or the menu
 * beside them. OnFrame gathers the current page, whether a local player is ready and whether
 * something else covers the lobby, and calls Show when any of these has changed. Show then
 * switches the slots, the steering and the menu's controls. The last state is kept in shown, which
 * OnFocusGained clears so that a reopened page is set up afresh. LobbyPage.Build must fill the
 * four public fields before the first frame.
 */
using KZ.Core;
using KZ.Core.UI;
using KZ.Menu;
using KZ.Platform.Lobby;
using KZ.UI;
using KZ.UI.Bruisers;
using KZ.UI.Lobby;
using KZ.UI.Menu;
using LV.CorePlatform;

namespace KZ.Content;

/// <summary>
/// Shares the input between the lobby's slots and its menu: players who are ready control the menu, and on a further page nobody can dress.
/// </summary>
sealed class LobbyScreen : BaseMenuScreen
{
    public LobbyBruiserCostumeApplicator Slots = null!;
    public OnlineMenuController Menu = null!;
    public UIPlayerInputManager Steering = null!;

    /// <summary>While this object is on, the slots ignore input.</summary>
    public GameObject Aside = null!;

    (BaseMenuScreen? Page, bool Ready, bool Free) shown;

    static LobbyManager Lobby => LobbyManager.Instance!;

    public override void OnFocusGained(MenuController controller, bool lastSelect)
    {
        GlobalCamera.Current.Live()?.EnableTargetOverride();
        // Read before the base call, which may change it. A page that was on already goes back to
        // its root page if the platform is in a lobby.
        var wasOn = GameObject.Active;
        base.OnFocusGained(controller, lastSelect);
        if (wasOn && BasePlatformManager.Instance.IsInLobby) Menu.GoToRoot();
        shown = default;
    }

    public override void OnFocusLost()
    {
        Menu.ClearScreens();
        base.OnFocusLost();
    }

    protected override void OnCreated()
    {
        LocalScreen.GiveFirstColours();
        // The manager must exist by now, since the handlers are reached through it.
        LobbyPlayerManager.OnPlayerJoined += Lobby.OnlineBruisers.OnPlayerJoined;
        LobbyPlayerManager.OnPlayerLeft += Lobby.OnlineBruisers.OnPlayerLeft;
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        // A missing director counts as no modal, because the pattern rejects just a live one that
        // shows a modal.
        var free = HasFocus && !Slots._ExitPrompt!.HasFocus && UIDirector.Current.Live() is not { ShowingModal: true };
        var now = (Page: Menu.CurrentScreen, Ready: Lobby.LocalBruisers.TotalInState(BruiserUtils.PlayerState.Ready) > 0, Free: free);
        if (now != shown) Show(shown = now);
        // A countdown disables the controls, and enables them without a selection.
        var choosing = free && now.Ready && Lobby.LobbyStates.CurrentState == LobbyState.SetStates.LobbyIdle;
        if (choosing && EventSystem.Current.Live()?.Selected.Live() is not { Active: true }) Menu.SelectActiveScreenButton(false);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // Both handlers are reached through the manager, so without one the lines below would fail
        // on null.
        if (LobbyManager.Instance == null) return;
        LobbyPlayerManager.OnPlayerJoined -= Lobby.OnlineBruisers.OnPlayerJoined;
        LobbyPlayerManager.OnPlayerLeft -= Lobby.OnlineBruisers.OnPlayerLeft;
    }

    void Show((BaseMenuScreen? Page, bool Ready, bool Free) now)
    {
        var atRoot = now.Page == Menu.defaultHostScreen || now.Page == Menu.defaultClientScreen;
        Aside.SetActive(!atRoot);
        Steering.Enabled = now.Free && atRoot;
        // At a root page with nobody ready, steering is on and the menu off; with one player ready
        // both are on. On a further page the menu is on and steering off. Without focus both are
        // off.
        Menu.Get<ControlGroup>()!.Interactive = now.Free && (now.Ready || !atRoot);
        if (!now.Free || !atRoot) return;
        Slots.ClaimPrompts();
        PersistantButtonController.Current.Live()?.UpdateButtonText(InputMapActions.Accept, now.Ready ? null : "MENU_READY");
        if (!now.Ready) Menu.Deselect();
    }
}
