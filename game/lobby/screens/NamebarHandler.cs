/*
 * Keeps the signs of one spawn point in step with the player who stands on it. PlayerID is the
 * switch: below zero the bar invites somebody to join, otherwise it shows the player. The menu's
 * bruiser manager reports changes of position, and the PlayerID setter then calls UpdateNamebar.
 * Lobby, host, ping and permission events refresh the parts they concern, and _currentUser decides
 * which of them belong to this bar.
 */
using KZ.Platform.UI;
using KZ.UI;
using KZ.UI.Bruisers;
using Lumbervane.Platform.Systems.User;
using LV.CorePlatform;

namespace KZ.Platform.Lobby;

/// <summary>
/// The signs at one spawn point of the menu: how to join, who steers the menu, and in a lobby the name, host, ping and voice.
/// </summary>
public sealed class NamebarHandler : Component
{
    /// <summary>An image that is shown from a certain ping on.</summary>
    public readonly record struct PingSetter(int number, GameObject images);

    /// <summary>
    /// Has to be sorted by rising number, because UpdatePing takes the last level that the ping
    /// reaches.
    /// </summary>
    public PingSetter[] _pingLevels = [];
    public GameObject? _hostImage, _joinSign, _uiController;
    public Label? _nameBar, _nameBarFallback;
    public Collider? _collider;
    public BruiserMenuManager? _bruiserManager;
    public int _pointID = -1;
    public MicActiveIconHandler? CachedMicIcon;

    /// <summary>
    /// The controller on the player's own machine, set with _currentUser while in a lobby.
    /// </summary>
    int _controllerID = -1;
    /// <summary>
    /// Nobody while the point is free or there is no lobby, so that events about real users do not
    /// match this bar.
    /// </summary>
    BaseUserInfo _currentUser = BaseUserInfo.Nobody;

    public Label? NameGraphic => _nameBar.Live() ?? _nameBarFallback;

    /// <summary>The collider by which a pointer selects the bar.</summary>
    public new Collider? Area => _collider;

    /// <summary>The player's rank among those of the same user; -1 outside a lobby.</summary>
    public int ControllerCounter { get; private set; } = -1;

    /// <summary>The player on the spawn point; -1 while it is free.</summary>
    public int PlayerID
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            UpdateNamebar();
        }
    } = BruiserUtils.PlayerID_None;

    static BasePlatformManager? Platform => BasePlatformManager.Instance;

    /// <summary>
    /// Does nothing until the local tracker exists, since both branches lead to code that may read
    /// the lobby's parts.
    /// </summary>
    public void UpdateNamebar()
    {
        if (LobbyParts.Local == null) return;
        if (PlayerID < 0) ShowJoinInfo();
        else ShowPlayerInfo();
    }

    public void PlayerPositionChange(int point, int playerID)
    {
        if (point == _pointID) PlayerID = playerID;
        else if (PlayerID < 0) UpdateNamebar();
    }

    /// <summary>
    /// Also called by ShowPlayerInfo with the present host, so a bar that gets its player later
    /// still shows the sign.
    /// </summary>
    public void NewHost(BaseUserInfo user)
    {
        _hostImage.Live()?.SetActive(SpeaksFor(user));
        UIControllerChange();
    }

    /// <summary>
    /// The comparison with true hides the sign when there is no input handler.
    /// </summary>
    public void UIControllerChange() => _uiController.Live()?.SetActive(KZUIInputHandler.Current.Live()?.PlayerHasUIControl(PlayerID) == true);

    /// <summary>Shows the highest level that the ping reaches, on one bar of each user.</summary>
    public void UpdatePing(BaseUserInfo user, int ping)
    {
        // With levels at 0, 100 and 200, a ping of 150 reaches the first two, and index 1 is
        // shown. A ping below the first level gives -1, which hides them all.
        if (SpeaksFor(user)) ShowPingLevel(Array.FindLastIndex(_pingLevels, level => level.number <= ping));
    }

    public void UpdateLobbyVoip(BaseUserInfo user, int controller)
    {
        if (CachedMicIcon == null || user != _currentUser || controller != _controllerID) return;
        // Both setters refresh the icon only when their value changes, so ForceUpdate follows for
        // the case that neither did.
        CachedMicIcon.Controller = controller;
        CachedMicIcon.TargetUser = user;
        CachedMicIcon.ForceUpdate();
    }

    protected override void OnCreated()
    {
        if (_bruiserManager != null)
        {
            _bruiserManager.OnPositionClear += UpdateNamebar;
            _bruiserManager.OnPositionPlayerChanged += PlayerPositionChange;
        }
        PlatformEvents.OnLobbyJoinedEvent += UpdateNamebar;
        PlatformEvents.OnLobbyLeftEvent += UpdateNamebar;
        PlatformEvents.OnLobbyNewHostEvent += NewHost;
        LobbyConnections.OnPingUpdate += UpdatePing;
        LobbyPlayerManager.OnAllawanceChange += OnAllawanceChange;
        KZUIInputHandler.OnAllowedInputChanged += UIControllerChange;
        ShowName("");
    }

    protected override void OnEnabled()
    {
        // The point may have been taken before the bar's page was first opened.
        if (_bruiserManager != null) PlayerID = _bruiserManager.GetPointPlayerID(_pointID);
        // The setter above does nothing if the player is the same, but the lobby may have changed
        // while the bar was disabled.
        UpdateNamebar();
    }

    /// <summary>
    /// Mirrors OnCreated. The static events would otherwise keep calling a destroyed bar.
    /// </summary>
    protected override void OnDestroyed()
    {
        if (_bruiserManager != null)
        {
            _bruiserManager.OnPositionClear -= UpdateNamebar;
            _bruiserManager.OnPositionPlayerChanged -= PlayerPositionChange;
        }
        PlatformEvents.OnLobbyJoinedEvent -= UpdateNamebar;
        PlatformEvents.OnLobbyLeftEvent -= UpdateNamebar;
        PlatformEvents.OnLobbyNewHostEvent -= NewHost;
        LobbyConnections.OnPingUpdate -= UpdatePing;
        LobbyPlayerManager.OnAllawanceChange -= OnAllawanceChange;
        KZUIInputHandler.OnAllowedInputChanged -= UIControllerChange;
    }

    /// <summary>Whether this is the bar of a user's main controller.</summary>
    bool SpeaksFor(BaseUserInfo user) =>
        PlayerID >= 0 && user == _currentUser && BruiserUtils.PlayerToController(PlayerID) == LobbyParts.Players.Live()?.GetPlayerMain(user);

    void OnAllawanceChange(BaseUserInfo user, int playerID, bool allowed, OnlineID id)
    {
        // Any slot that this user gains or loses can change the player's rank, so the player id is
        // not compared.
        if (user == _currentUser) UpdateNamebar();
    }

    void ShowPlayerInfo()
    {
        _joinSign.Live()?.SetActive(false);
        if (Platform.Live() is { IsInLobby: true } platform)
        {
            // A local player belongs to this machine's user. For others the remote tracker is
            // searched, which gives Nobody if no lobby user owns the id.
            _currentUser = BruiserUtils.PlayerIDLocal(PlayerID) ? platform.GetUserBaseInfo() : LobbyParts.Remote!.GetPlatformUserInfo(PlayerID);
            _controllerID = BruiserUtils.PlayerToController(PlayerID);
            ControllerCounter = LobbyParts.Players!.GetPlayerNumber(_currentUser, _controllerID);
            ShowName(LobbyParts.Players.GetPlayerName(_currentUser, _controllerID));
            // The user and controller have to be set by now, because NewHost and UpdateLobbyVoip
            // compare their arguments with them.
            NewHost(LobbyParts.State!.Host);
            UpdateLobbyVoip(_currentUser, _controllerID);
        }
        else
        {
            DisableAllOnlineInfo();
        }
        UIControllerChange();
    }

    void ShowJoinInfo()
    {
        DisableAllOnlineInfo();
        _uiController.Live()?.SetActive(false);
        if (_joinSign == null) return;
        // Asks the manager which point it would give to a player without an id, so the join sign
        // appears only there.
        var isNext = _bruiserManager != null && Platform != null && _bruiserManager.GetSpawn(BruiserUtils.PlayerID_None, -1) == _pointID;
        // In a lobby there must be a slot left under the limit; outside one, a local controller
        // that has not joined. With isNext false the rest is not evaluated, so Platform is not
        // null there.
        _joinSign.SetActive(isNext && (Platform!.IsInLobby
            ? LobbyParts.Players!.TotalCache < LobbyParts.Players.MaxAllawed
            : LobbyParts.Local!.TotalInState(BruiserUtils.PlayerState.InActive) > 0));
    }

    /// <summary>
    /// Forgets the user first, then clears the name, ping, host sign and microphone. It serves both
    /// a free point and a player outside a lobby.
    /// </summary>
    void DisableAllOnlineInfo()
    {
        _currentUser = BaseUserInfo.Nobody;
        ShowName("");
        ShowPingLevel(-1);
        _hostImage.Live()?.SetActive(false);
        CachedMicIcon.Live()?.BlankTarget();
    }

    // Names come from other machines, so markup is switched off.
    void ShowName(string name)
    {
        // Emptied before the name is written, as NameGraphic may itself be the fallback. In the
        // other order the name would be erased again.
        if (_nameBarFallback != null) _nameBarFallback.Text = "";
        if (NameGraphic.Live() is { } label) (label.Markup, label.Text) = (false, name);
    }

    /// <summary>
    /// Switches each level on or off, so the one shown before is hidden. An index of -1 matches
    /// none.
    /// </summary>
    void ShowPingLevel(int shown)
    {
        for (var i = 0; i < _pingLevels.Length; i++) _pingLevels[i].images.Live()?.SetActive(i == shown);
    }
}
