/*
 * Marks one entry of _spawnOrders while its control is selected, and kicks or mutes the player
 * there. OnSelect subscribes to _bruiserOwners through Follow and picks an entry with
 * ReselectLast; moves and the pointer then go through Selection and Search. These paths end in
 * Refresh, which recolours the names and offers the prompts again. _selectingSpawn is only an
 * index whose player is looked up at each use, while _lastSelectedPlayerID remembers who it was,
 * so that the selection can follow them to another spawn point.
 */
using KZ.Core;
using KZ.Input;
using KZ.Menu;
using KZ.UI;
using KZ.UI.Bruisers;
using KZ.Utils;
using KZ.View;
using LV.CorePlatform;

namespace KZ.Platform.Lobby;

/// <summary>Selects a bruiser in a lobby, with a control or by pointing at one, to kick or mute that player.</summary>
public sealed class BruiserBasedSelection : Component, ITakesSelect, ITakesDeselect, ITakesMove, ITakesSubmit
{
    /// <summary>As a selection, makes the next search take the first occupied entry.</summary>
    public const int Reset = int.MinValue;

    public readonly record struct OrderCarrier(int spawnID, NamebarHandler nameBar);

    /// <summary>The spawn points from left to right, with their name bars.</summary>
    public OrderCarrier[] _spawnOrders = [];

    public BruiserMenuManager _bruiserOwners = null!;

    /// <summary>The control whose colours tint the names; null for the one on this object.</summary>
    public Control? _selectable;

    /// <summary>The range of the pointer's ray.</summary>
    public float _startRange = 20;

    public bool _showKick, _showMute;

    /// <summary>Not used: a click only selects.</summary>
    public string _onClickInputCode = "";

    public string _kickInputCode = "Menu_Lobby_Kick", _kickTextCode = "MENU_LOBBY_KICK";
    public string _muteInputCode = "Menu_Lobby_Mute", _muteTextCode = "MENU_LOBBY_MUTE";

    // Caches actions, because looking one up by its path allocates.
    readonly Dictionary<(ActionSet, string), InputAction?> actions = [];
    readonly RayHit[] hits = new RayHit[32];
    bool _selected;
    /// <summary>
    /// _selectingSpawn is negative (-1 or Reset) while nothing has been picked. Neither field is
    /// cleared on deselecting, so ReselectLast can return to the same player.
    /// </summary>
    int _selectingSpawn = -1, _lastSelectedPlayerID = -1;
    Camera? _cameraRef;
    Vector2 _lastMouse;

    /// <summary>The index of the selected entry. A free entry leads on to the next occupied one, in the direction of the change.</summary>
    public int Selection
    {
        get => _selectingSpawn;
        set
        {
            // Reset is below every index, so the next value counts as a step upwards: a move to
            // the right then searches from 0.
            if (value == Reset) _selectingSpawn = _lastSelectedPlayerID = Reset;
            else if (value != _selectingSpawn) Search(value, value > _selectingSpawn ? 1 : -1);
            Refresh();
        }
    }

    static BasePlatformManager Platform => BasePlatformManager.Instance;

    int SelectedPlayer => PlayerAt(_selectingSpawn);

    public void KickSelected()
    {
        if (SelectedPlayer is not (>= 0 and var player) || Platform.UserIsLobbyHost(UserOf(player))) return;
        LobbyParts.Players!.KickUser(UserOf(player), BruiserUtils.PlayerToController(player));
    }

    public void MuteSelected()
    {
        if (SelectedPlayer is not (>= 0 and var player)) return;
        var owner = UserOf(player);
        var user = new BaseUserInfo(LobbyParts.Players!.GetPlayerOnlineID(owner, BruiserUtils.PlayerToController(player)), owner.platformKey, "");
        Platform.SetVoiceMuted(user, !Platform.GetVoiceMuted(user));
    }

    /// <summary>Selects the last player again, wherever they stand now, or else the first one who is there.</summary>
    public void ReselectLast()
    {
        // The test for an occupied point is needed because _lastSelectedPlayerID can be negative
        // itself, and a free point must not match it. If player 5 moved from entry 2 to entry 0,
        // this finds 0. With nobody on any entry, the old selection stays.
        var entry = Array.FindIndex(_spawnOrders, order => PlayerOn(order) >= 0 && PlayerOn(order) == _lastSelectedPlayerID);
        if (entry < 0) entry = Array.FindIndex(_spawnOrders, order => PlayerOn(order) >= 0);
        if (entry >= 0) (_selectingSpawn, _lastSelectedPlayerID) = (entry, PlayerAt(entry));
        Refresh();
    }

    public void OnSelect(InterfaceEvent e)
    {
        // Follow comes first, because the Refresh in ReselectLast marks a name only while
        // _selected is true.
        Follow(true);
        ReselectLast();
    }

    public void OnDeselect(InterfaceEvent e)
    {
        Follow(false);
        Refresh();
    }

    public void OnMove(MoveEvent e)
    {
        if (e.Direction is not (MoveDirection.Left or MoveDirection.Right)) return;
        // Math.Max keeps Reset from overflowing, as int.MinValue - 1 would wrap to int.MaxValue.
        Selection = Math.Max(Selection, -1) + (e.Direction == MoveDirection.Left ? -1 : 1);
        e.Use();
    }

    public void OnSubmit(InterfaceEvent e) { }
    public void InfoSelected() { }

    protected override void OnEnabled()
    {
        _cameraRef = GlobalCamera.Current.Live()?.CameraRef;
        if (_selectable == null) _selectable = Get<Control>();
    }

    protected override void OnFrame()
    {
        if (KZUIInputHandler.Current.Live() is not { } input) return;
        // Ignores input while the control is disabled, or lies under a dialog.
        if (_selectable.Live() is { IsInteractable: false }) return;
        // Comes before the test of _selected, because pointing at a name can itself select this
        // object.
        if (input.PlayerHasUIControl(0)) CheckPointer();
        // Without a selection a press would hit a player who is not marked.
        if (!_selected) return;
        foreach (var player in input.AllowedInputPlayerID)
        {
            if (_showKick && Pressed(player, _kickInputCode)) KickSelected();
            if (_showMute && Pressed(player, _muteInputCode)) MuteSelected();
        }
    }

    protected override void OnDisabled()
    {
        // Ends the subscriptions if no deselect came before, or _bruiserOwners would go on calling
        // a disabled component.
        if (!_selected) return;
        Follow(false);
        Refresh();
    }

    static BaseUserInfo UserOf(int player) =>
        BruiserUtils.PlayerIDLocal(player) ? Platform.GetUserBaseInfo() : LobbyParts.Remote!.GetPlatformUserInfo(player);

    static void Offer(InputMapActions prompt, bool shown, string key, Action click)
    {
        if (PersistantButtonController.Current.Live() is not { } prompts) return;
        // Refresh calls this repeatedly, so the callback of the last call is removed before it is
        // set again. The removal finds it because delegates for the same method and instance are
        // equal.
        prompts.RemoveButtonCallback(prompt, click);
        prompts.HideButton(prompt);
        if (!shown) return;
        prompts.ShowButton(prompt);
        prompts.UpdateButtonText(prompt, key);
        prompts.SetButtonCallback(prompt, click);
    }

    int PlayerOn(OrderCarrier order) => _bruiserOwners.GetPointPlayerID(order.spawnID);
    int PlayerAt(int entry) => entry >= 0 && entry < _spawnOrders.Length ? PlayerOn(_spawnOrders[entry]) : BruiserUtils.PlayerID_None;

    void Search(int from, int step)
    {
        // With entry 1 selected and entry 2 free, a move to the right tries 2, then takes 3 if a
        // player is there. Coming round to the current entry ends the search and changes nothing.
        for (var tried = 0; tried < _spawnOrders.Length; tried++)
        {
            var entry = KZMath.Loop(from + tried * step, 0, _spawnOrders.Length - 1);
            if (entry == _selectingSpawn) return;
            if (PlayerAt(entry) < 0) continue;
            (_selectingSpawn, _lastSelectedPlayerID) = (entry, PlayerAt(entry));
            return;
        }
    }

    void Follow(bool selected)
    {
        _selected = selected;
        // Unsubscribing first keeps each handler attached once, even if Follow(true) runs twice in
        // a row.
        _bruiserOwners.OnPositionSet -= OnPosition;
        _bruiserOwners.OnPositionCleared -= OnPosition;
        _bruiserOwners.OnPositionClear -= ReselectLast;
        if (!selected) return;
        _bruiserOwners.OnPositionSet += OnPosition;
        _bruiserOwners.OnPositionCleared += OnPosition;
        _bruiserOwners.OnPositionClear += ReselectLast;
    }

    void OnPosition(int point, int playerID)
    {
        // Only changes to the selected point or player matter here. The test for a negative index
        // must come first, since it guards the array access.
        if (_selectingSpawn >= 0 && (point == _spawnOrders[_selectingSpawn].spawnID || playerID == _lastSelectedPlayerID)) ReselectLast();
    }

    void Refresh()
    {
        for (var entry = 0; entry < _spawnOrders.Length && _selectable != null; entry++)
        {
            var marked = _selected && entry == _selectingSpawn;
            _spawnOrders[entry].nameBar.NameGraphic.Live()?.Colour = marked ? _selectable.Colours.Highlighted : _selectable.Colours.Normal;
        }
        var isHost = _selected && SelectedPlayer >= 0 && Platform.UserIsLobbyHost(UserOf(SelectedPlayer));
        if (_showKick) Offer(InputMapActions.Kick_Bruiser, _selected && !isHost, _kickTextCode, KickSelected);
        if (_showMute) Offer(InputMapActions.Mute_Bruiser, _selected, _muteTextCode, MuteSelected);
    }

    void CheckPointer()
    {
        // A mouse at rest is ignored, so it does not take the selection back after a move with a
        // control.
        if (VRUtils.IsVR || _cameraRef == null || InputDevices.Mouse is not { } mouse || mouse.Position == _lastMouse) return;
        var (origin, direction) = _cameraRef.ScreenToRay(_lastMouse = mouse.Position);
        var count = Physics.RayAll(origin, direction, hits, _startRange, triggers: true);
        // Entries are tried in array order, so if the ray hits several areas, the lowest occupied
        // index wins, not the nearest.
        for (var entry = 0; entry < _spawnOrders.Length; entry++)
        {
            if (PlayerAt(entry) < 0 || !IsHit(_spawnOrders[entry].nameBar.Area, count)) continue;
            if (!_selected) EventSystem.Current.Live()?.Select(GameObject);
            // Compared after Select, because that can run OnSelect, where ReselectLast may have
            // changed the index.
            if (entry != _selectingSpawn) Selection = entry;
            return;
        }
    }

    bool IsHit(Collider? area, int count)
    {
        foreach (var hit in hits.AsSpan(0, count))
            if (hit.Collider == area) return true;
        return false;
    }

    bool Pressed(int player, string code)
    {
        if (!EngineInputSystemManager.Instance.TryGetUser(player, out var user) || user.Actions is not { } set) return false;
        // A missing action is cached as null too, so its path is looked up once per action set.
        if (!actions.TryGetValue((set, code), out var action)) actions[(set, code)] = action = set.FindAction(code);
        return action is { PerformedNow: true };
    }
}
