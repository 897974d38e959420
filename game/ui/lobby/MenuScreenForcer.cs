/*
 * Drives the main menu's pages through _menuController. ChooseStartScreen picks one from the
 * platform's and the lobby's state when the component starts and when the main user is cleared. In
 * between, static events, subscribed in OnCreated and released in OnDestroyed, bring up the page
 * for checking, creating, joining, being in or leaving a lobby. No stage is stored here: the
 * handlers read the current lobby whenever they need it.
 */
using KZ.Data;
using KZ.Offline;
using KZ.Online;
using KZ.Platform.Lobby;
using KZ.Platform.Lobby.Utils;
using LV.CorePlatform;

namespace KZ.UI.Menu;

/// <summary>
/// Chooses the first page of the main menu, depending on where the player comes from, and switches pages as the lobby's state changes.
/// </summary>
public sealed class MenuScreenForcer : Component
{
    public MenuController _menuController = null!;
    public BaseMenuScreen? _startupScreen, _mainScreen;

    /// <summary>Pages of the online lobby. A menu without them keeps its current page.</summary>
    public BaseMenuScreen? _lobbyScreen, _wirelessLobbyScreen, _onlineChecking, _onlineCreate, _onlineJoining, _onlineLeaving;

    public OnlineMenuController? _lobbyMenu;
    public WirelessMenuController? _wirelessLobbyMenu;

    /// <summary>The pages that are stacked after a local match. The last one is shown.</summary>
    public List<BaseMenuScreen> _localReturn = [];

    static LobbyManager? Lobby => LobbyManager.Instance;
    static bool IAmIn => Lobby.Live() is { } lobby && lobby.Players.IAmIn();
    static bool IsWireless => Lobby.Live()?.LobbyStates.SelfState == LobbyState.Game.Wireless;

    /// <summary>
    /// Evaluated at each use. Without a live lobby IsWireless is false, so the choice falls on
    /// _lobbyScreen.
    /// </summary>
    BaseMenuScreen? LobbyScreen => IsWireless ? _wirelessLobbyScreen : _lobbyScreen;

    protected override void OnCreated()
    {
        PlatformEvents.OnOnlineCheckStartedEvent += OnOnlineCheckStarted;
        PlatformEvents.OnLobbyCreatingEvent += OnLobbyCreatingEvent;
        PlatformEvents.OnLobbyJoiningEvent += OnLobbyJoining;
        LobbyPlayerManager.OnMeJoined += OnJoined;
        PlatformEvents.OnLobbyLeavingEvent += OnLobbyLeaving;
        PlatformEvents.OnLobbyLeftEvent += OnLobbyLeft;
        PlatformEvents.OnMainUserClearedEvent += ChooseStartScreen;

        // Changed preferences are saved first and then sent, and only when the platform is set up
        // and the player is in no lobby.
        if (!PrefManager.Dirty || !BasePlatformManager.Initialized || !BasePlatformManager.GameSetup) return;
        if (BasePlatformManager.Instance.IsInLobby) return;
        PrefManager.SaveData();
        BasePlatformManager.Instance.SendSavedData();
    }

    protected override void OnStarted() => ChooseStartScreen();

    protected override void OnDestroyed()
    {
        // The events are static and would go on calling a destroyed menu, so each subscription in
        // OnCreated needs its counterpart here.
        PlatformEvents.OnOnlineCheckStartedEvent -= OnOnlineCheckStarted;
        PlatformEvents.OnLobbyCreatingEvent -= OnLobbyCreatingEvent;
        PlatformEvents.OnLobbyJoiningEvent -= OnLobbyJoining;
        LobbyPlayerManager.OnMeJoined -= OnJoined;
        PlatformEvents.OnLobbyLeavingEvent -= OnLobbyLeaving;
        PlatformEvents.OnLobbyLeftEvent -= OnLobbyLeft;
        PlatformEvents.OnMainUserClearedEvent -= ChooseStartScreen;
    }

    /// <summary>
    /// The first condition that holds decides. Being in a lobby isn't enough for its page: until
    /// the own player is in, the joining page shows, and OnJoined replaces it later.
    /// </summary>
    void ChooseStartScreen()
    {
        KZOfflineMode.Reparar();
        KZSalaRed.VolverTrasPartida();
        var platform = BasePlatformManager.Instance;
        if (!BasePlatformManager.Initialized || platform.MainUserID < 0)
        {
            _menuController.ClearScreens();
            Show(_startupScreen);
        }
        else if (platform.IsJoiningLobby) Show(_onlineJoining);
        else if (platform.IsInLobby) Show(IAmIn ? LobbyScreen : _onlineJoining);
        else if (Lobby.Live() is { } lobby) ComeBackFrom(lobby.LobbyStates);
        else Show(_startupScreen);
    }

    void ComeBackFrom(LobbyState state)
    {
        switch (state.SelfState)
        {
            case LobbyState.Game.Unknown:
                Show(_startupScreen);
                break;
            // The state goes back to Menu before the page is shown, so the next call of
            // ChooseStartScreen takes the Menu case and doesn't repeat this reset.
            case LobbyState.Game.Online or LobbyState.Game.Wireless:
                (state.SelfState, state.CurrentState) = (LobbyState.Game.Menu, LobbyState.State.Unknown);
                KZConexionDirecta.ReiniciarTrasVolverAlMenu();
                _menuController.ClearScreens();
                Show(_mainScreen);
                break;
            case LobbyState.Game.Local:
                _menuController.ChangeActiveScreen(_localReturn);
                break;
            case LobbyState.Game.Menu:
                Show(_mainScreen);
                break;
        }
    }

    void OnOnlineCheckStarted(int controller)
    {
        // A check that starts while the player is already in a lobby must not replace the lobby's
        // page.
        if (!IAmIn) ShowAlone(_onlineChecking);
    }

    void OnLobbyCreatingEvent() => ShowAlone(_onlineCreate);
    void OnLobbyJoining() => ShowAlone(_onlineJoining);
    void OnJoined() => ShowAlone(LobbyScreen);

    void OnLobbyLeaving()
    {
        // The menu that belongs to the kind of lobby is closed before the leaving page replaces
        // the stack.
        if (IsWireless) _wirelessLobbyMenu.Live()?.Close();
        else _lobbyMenu.Live()?.Close();
        ShowAlone(_onlineLeaving);
    }

    void OnLobbyLeft()
    {
        // When the reason for leaving has to be told to the player, the pages stay as they are.
        if (LobbyCodes.NeedsInforming(Lobby.Live()?.Players.LeaveReason)) return;
        _menuController.ClearScreens();
        _menuController.PopScreen();
    }

    void Show(BaseMenuScreen? screen) => _menuController.ChangeActiveScreen(screen);

    void ShowAlone(BaseMenuScreen? screen)
    {
        // This must come before ClearScreens, or a menu without the page would end up with an
        // empty stack.
        if (screen == null) return;
        _menuController.ClearScreens();
        _menuController.PushScreen(screen);
    }
}
