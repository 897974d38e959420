/*
 * Searches for nearby lobbies and shows them in a fixed number of rows. Enabling the menu resets
 * the platform's network, whose callback starts a repeating GatherLobbies. Each round refills
 * lobbyInfo, makes sure that the rows exist and redraws them. A row's position is also the index
 * into lobbyInfo, which is what JoinLobby expects. Disabling the menu stops the rounds.
 */
using KZ.UI.Widgets;
using LV.CorePlatform;

namespace KZ.UI.Menu;

/// <summary>Lists the platform's nearby lobbies, on the objects "Room0" and "Player0", "Room1" and "Player1".</summary>
public sealed class WirelessModeMenuController : MenuController
{
    /// <summary>
    /// Also the limit of what is shown: further lobbies stay in lobbyInfo but get no row.
    /// </summary>
    public const int ROOM_COUNT = 2;

    const float GatherEvery = 3;

    /// <summary>A row of the list.</summary>
    public readonly record struct RoomsAndPlayers(Button? roomButton, Label? roomText, Label? playersPerRoomText, TextReplacer? roomTextReplacer)
    {
        public void Enable(bool value)
        {
            if (roomButton != null) roomButton.Enabled = roomButton.Interactable = value;
            roomText.Live()?.Enabled = value;
            playersPerRoomText.Live()?.Enabled = value;
        }
    }

    /// <summary>Raised when the menu has closed, and when it has started.</summary>
    public readonly Bindable _exit = new(), OnReady = new();

    public Button? _createButton;
    public Label? _searchingText;
    public readonly List<LobbyInformation> lobbyInfo = [];

    readonly List<RoomsAndPlayers> _roomsAndPlayers = [];

    static BasePlatformManager Platform => BasePlatformManager.Instance;

    /// <summary>Starts the search when the platform has reset its network, unless the menu has closed meanwhile.</summary>
    public void Enable()
    {
        if (!ActiveAndEnabled) return;
        // Cancelled before it is scheduled, so that a second call leaves one repeating search and
        // not two.
        CancelLater(GatherLobbies);
        Repeat(GatherLobbies, 0, GatherEvery);
        _activeQueue.Clear();
        GoToRoot();
    }

    public void GoToRoot() => ChangeActiveScreen(defaultScreen);

    public void Close()
    {
        ClearScreens();
        _exit.Raise();
    }

    public void JoinLobby(int index)
    {
        // The index refers to the list as the latest round left it. One outside the list gives a
        // default entry, and only a non-null id is joined.
        if (lobbyInfo.ElementAtOrDefault(index).lobbyId is { } id) Platform.JoinLobby(id);
    }

    public void GatherLobbies()
    {
        // The list is emptied first, so that lobbies which have gone don't stay from the round
        // before.
        lobbyInfo.Clear();
        Platform.GatherLobbies(lobbyInfo);
        FillRoomsAndPlayersList();
        UpdateUI();
    }

    public void FillRoomsAndPlayersList()
    {
        // The count serves as the number of the next row: at 0 it looks up "Room0" and "Player0",
        // at 1 "Room1" and "Player1", and at 2 it stops. Later rounds skip the loop. A row is
        // added even if its objects are not found, so the loop ends in any case.
        while (_roomsAndPlayers.Count < ROOM_COUNT)
        {
            var room = Find.ByName($"Room{_roomsAndPlayers.Count}").Live();
            var name = room.Live()?.GetInChildren<Label>();
            // The names come from other players, so markup is switched off.
            if (name != null) (name.Style, name.Markup) = (name.Style with { Align = Align.TopLeft }, false);
            var players = Find.ByName($"Player{_roomsAndPlayers.Count}").Live()?.Get<Label>();
            _roomsAndPlayers.Add(new RoomsAndPlayers(room.Live()?.Get<Button>(), name, players, room.Live()?.Get<TextReplacer>()));
        }
    }

    public void UpdateUI()
    {
        _createButton.Live()?.Interactable = Platform.IsLocalWirelessNetworkAvailable();
        _searchingText.Live()?.Enabled = lobbyInfo.Count == 0;
        for (var i = 0; i < _roomsAndPlayers.Count; i++)
        {
            var row = _roomsAndPlayers[i];
            row.Enable(i < lobbyInfo.Count);
            // With one lobby, row 0 is filled and row 1 is only switched off. Going on would read
            // lobbyInfo past its end.
            if (i >= lobbyInfo.Count) continue;
            row.roomText.Live()?.Text = lobbyInfo[i].host.userName;
            row.playersPerRoomText.Live()?.Text = $"{lobbyInfo[i].userCount}/{lobbyInfo[i].maxSlots}";
        }
    }

    /// <summary>
    /// The search begins in the callback, not here, so it waits for the reset.
    /// </summary>
    protected override void OnEnabled() => Platform.ResetNetworkSettings(Enable);

    protected override void OnStarted()
    {
        EventSystemRef = EventSystem.Current;
        _activeQueue.Clear();
        GoToRoot();
        OnReady.Raise();
    }

    /// <summary>
    /// A reset that finishes after this is caught by the check at the top of Enable.
    /// </summary>
    protected override void OnDisabled() => CancelLater(GatherLobbies);
}
