using Audio;
using LV.CorePlatform;

namespace KZ.UI.Menu;

/// <summary>Base of the menus of a lobby, in which the host and its clients may see different pages.</summary>
public abstract class LobbyMenuController : MenuController
{
    const uint Slots = 8;

    /// <summary>Raised when the menu has closed.</summary>
    public readonly Bindable _exit = new();

    public BaseMenuScreen? defaultClientScreen, defaultHostScreen;
    public BaseMenuScreen[]? _hostScreens, _clientScreens;

    protected static BasePlatformManager Platform => BasePlatformManager.Instance;

    /// <summary>Opens a public lobby, unless one is being joined.</summary>
    public virtual void CreateLobby() => CreateLobbyInternal();

    public virtual void Close()
    {
        ClearScreens();
        _exit.Raise();
    }

    public void GoToRoot() => ChangeActiveScreen(Platform.IsLobbyHost ? defaultHostScreen : defaultClientScreen);

    public bool ScreenAllowedCheck(BaseMenuScreen? screen) =>
        screen != null && (LobbyParts.State.Live()?.Host == Platform.GetUserBaseInfo() ? _hostScreens : _clientScreens)?.Contains(screen) == true;

    public override void PushScreen(BaseMenuScreen? screen)
    {
        if (ScreenAllowedCheck(screen)) base.PushScreen(screen);
        else LogLV.LogFormatW("[MENU] Instructed to change to menu '{0}', but was not found in allowed groups.", screen.Live()?.Name);
    }

    /// <summary>Returns to the last page that this member may still see.</summary>
    public override void PopScreen()
    {
        while (_activeQueue.Count > 0)
        {
            var screen = _activeQueue[^1];
            _activeQueue.RemoveAt(_activeQueue.Count - 1);
            if (!ScreenAllowedCheck(screen)) continue;
            InterfaceSounds.Play(InterfaceSound.PageBack);
            ActivateScreen(screen, lastSelect: true);
            return;
        }
        GoToRoot();
    }

    /// <summary>Leaves a page that the new role must not see. A closed menu stays closed.</summary>
    public void LobbyNewHost(BaseUserInfo user)
    {
        if (currentScreen != null && !ScreenAllowedCheck(currentScreen)) PopScreen();
    }

    protected static void CreateLobbyInternal()
    {
        if (!Platform.IsJoiningLobby) Platform.CreateLobby(LOBBY_TYPE.PUBLIC, Slots);
    }

    protected override void OnCreated() => PlatformEvents.OnLobbyNewHostEvent += LobbyNewHost;

    protected override void OnEnabled()
    {
        _activeQueue.Clear();
        if (Platform.IsInLobby) GoToRoot();
        else Close();
    }

    protected override void OnStarted()
    {
        EventSystemRef = EventSystem.Current;
        _activeQueue.Clear();
        // Outside a lobby the menu has just closed. A page would take the prompts from the one that is shown now.
        if (Platform.IsInLobby) GoToRoot();
    }

    protected override void OnDestroyed() => PlatformEvents.OnLobbyNewHostEvent -= LobbyNewHost;
}
