/*
 * Turns presses on this machine's devices into joining, changes of colour or team, and the start
 * of the demo. OnCreated makes a button for each slot; OnFrame then reads the input users, passes
 * those who have joined to HandleInput and moves the devices of a newcomer to a free slot. Joining
 * and leaving go through SetJoined, which writes the state to the lobby's tracker and shows or
 * hides the button. The tracker's events repaint the buttons after a change of colour or team.
 * While the page is enabled, AllowedInputPlayerID of the menus is empty; OnDisabled restores it.
 */
using KZ.Data;
using KZ.Input;
using KZ.Platform.Lobby;
using static KZ.UI.Bruisers.BruiserUtils;

namespace KZ.UI.Menu;

/// <summary>The players' page of the demo for shows: any button joins, the punch buttons change the colour, and Space starts.</summary>
public sealed class DemoCostumeApplicator : Component
{
    public Transform? _buttonHolder;

    /// <summary>The template of a player's button, with a label.</summary>
    public Template? _buttonBase;

    public Button? _buttonElement;

    /// <summary>The label of the button that was created last.</summary>
    public Label? _buttonUI;

    public readonly Bindable _startGameOnSpace = new();
    public string _costumeColourUp = "Right Punch / Grab", _costumeColourDown = "Left Punch / Grab";
    public DemoSetup? _setupManager;

    /// <summary>The action with which players without a choice of colour flash their button, to find it.</summary>
    public string _pulseKey = "UISubmit";

    public float _pulseTime = 1;

    /// <summary>
    /// The index is the player's slot. The list is shorter than the number of slots if a button
    /// couldn't be created, so lookups check the range.
    /// </summary>
    readonly List<ButtonCarrier> _buttons = [];
    /// <summary>
    /// The menus' value from before OnEnabled emptied it; null if there is nothing to restore.
    /// </summary>
    int[]? _enableUserInputs;

    public sealed class ButtonCarrier(GameObject obj, Button button)
    {
        public readonly GameObject obj = obj;
        public readonly Button button = button;
        /// <summary>
        /// The colour to which a pulse returns. It is kept apart from the painted one, which is
        /// mixed with white during a pulse.
        /// </summary>
        public Colour colourTarget = Colour.White;

        Routine? pulse;

        public bool IsPulsing => pulse is { Finished: false };

        public void ColourUpdated(Colour colour)
        {
            colourTarget = colour;
            // A running pulse reads colourTarget on each frame and so takes up the new colour by
            // itself; painting here would interrupt the flash.
            if (!IsPulsing) Paint(colour);
        }

        /// <summary>Flashes the button in white and fades back.</summary>
        public void StartPulse(Component owner, float seconds)
        {
            // Stops an earlier pulse, so that two routines don't paint the same button.
            ClearPulse(owner);
            pulse = owner.Run(Pulse(seconds));
        }

        public void ClearPulse(Component owner)
        {
            pulse?.Stop();
            pulse = null;
            Paint(colourTarget);
        }

        IEnumerator<Wait> Pulse(float seconds)
        {
            // The share of white falls from 1 to 0: with 1 second in total and 0.25 left, it is a
            // quarter. A duration of 0 skips the loop and so the division.
            for (var left = seconds; left > 0; left -= Clock.Step)
            {
                Paint(Colour.Lerp(colourTarget, Colour.White, left / seconds));
                yield return Wait.NextFrame;
            }
            Paint(colourTarget);
        }

        void Paint(Colour colour) => button.Live()?.Colours = button.Colours with { Normal = colour };
    }

    public IReadOnlyList<ButtonCarrier> Buttons => _buttons;

    static LocalBruiserSetupTracker? Tracker => LobbyParts.Local;
    static EngineInputSystemManager Input => EngineInputSystemManager.Instance;

    public void UpdateButtons()
    {
        for (var slot = 0; slot < _buttons.Count; slot++)
        {
            if (Tracker.Live()?.GetPlayerInfo(slot) is not { } player)
            {
                _buttons[slot].obj.SetActive(false);
                continue;
            }
            // Both calls also write the state back, so a player in any state but Ready, such as
            // Designing, becomes InActive.
            if (player.CurrentState == PlayerState.Ready) AddPlayer(slot);
            else RemovePlayer(slot);
            UpdateButtonColour(player, 0);
        }
    }

    public void AddPlayer(int slot) => SetJoined(slot, true);
    public void RemovePlayer(int slot) => SetJoined(slot, false);

    /// <summary>
    /// The second parameter is not used; it lets the method be subscribed to the tracker's colour
    /// and team events.
    /// </summary>
    public void UpdateButtonColour(LocalPlayerInfomationCache player, int ignored)
    {
        // With teams, the button shows the team's colour instead of the player's own. The
        // remainder keeps an index from a larger number of teams in range: team 3 of 2 becomes 1.
        var index = LobbyParts.MaxTeam > 0 ? player.TeamIndex % LobbyParts.MaxTeam : player.ColourIndex;
        _buttons.ElementAtOrDefault(player.PlayerID)?.ColourUpdated(ColorCacheHandler.GetColourAtIndex(index).PlayerColour);
    }

    protected override void OnCreated()
    {
        foreach (var slot in Enumerable.Range(0, Tracker.Live()?.TotalPlayers ?? 0))
        {
            // Ends the loop instead of skipping a slot, since a gap would shift the later buttons
            // away from their slots.
            if (_buttonBase.Live()?.Instantiate(parent: _buttonHolder).Live()?.Get<Button>() is not { } button) break;
            (_buttonUI = button.GetInChildren<Label>(inactive: true)).Live()?.Bind("DEMO_PLAYER", slot + 1);
            button.Clicked.Add(() => RemovePlayer(slot));
            _buttons.Add(new ButtonCarrier(button.GameObject, button));
        }
        UpdateButtons();
    }

    protected override void OnEnabled()
    {
        LobbyParts.State.Live()?.SelfState = LobbyState.Game.Local;
        // The right side is evaluated first, so the old value is saved before the empty one
        // replaces it.
        if (KZUIInputHandler.Current.Live() is { } menus) (_enableUserInputs, menus.AllowedInputPlayerID) = (menus.AllowedInputPlayerID, []);
        UpdateButtons();
        LocalBruiserSetupTracker.OnColourChange += UpdateButtonColour;
        LocalBruiserSetupTracker.OnTeamChange += UpdateButtonColour;
        LocalBruiserSetupTracker.OnMaxTeamChange += UpdateButtons;
    }

    protected override void OnDisabled()
    {
        if (_enableUserInputs is not null) KZUIInputHandler.Current.Live()?.AllowedInputPlayerID = _enableUserInputs;
        // The events are static and would otherwise keep calling this page after it is closed.
        LocalBruiserSetupTracker.OnColourChange -= UpdateButtonColour;
        LocalBruiserSetupTracker.OnTeamChange -= UpdateButtonColour;
        LocalBruiserSetupTracker.OnMaxTeamChange -= UpdateButtons;
        // Stops the pulses and paints the target colours, so that no button stays whitish when the
        // page is opened again.
        foreach (var button in _buttons) button.ClearPulse(this);
    }

    protected override void OnFrame()
    {
        if (_setupManager.Live() is not { Starting: false } setup || Tracker.Live() is not { } tracker) return;
        if (KZUIInputHandler.Current.Live() is { UnderDialog: true }) return;
        var keys = InputDevices.Keyboard;
        var starts = keys is not null && keys[Key.Space].Pressed;
        // The first free slot, or -1 if all are taken, in which case nobody can join.
        var free = Array.FindIndex(tracker.PlayerInfo, static one => one.CurrentState == PlayerState.InActive);
        // The first user without an active player who gives input, or -1. Hence at most one player
        // joins in a frame.
        var knocks = -1;

        // Besides a keyboard, there can be one more user than slots.
        for (var index = 0; index < Input.GetNumUsers(); index++)
        {
            var user = Input.GetUser(index);
            // Users and slots are matched by index. A user beyond the last slot has no player info
            // and can still knock. The keyboard's user doesn't join with the press of Space that
            // starts the match.
            if (tracker.GetPlayerInfo(index) is { CurrentState: not PlayerState.InActive } player) HandleInput(player, user, setup);
            else if (knocks < 0 && Input.AnyInputDetectedFromUser(user) && !(starts && keys!.User == user)) knocks = index;
        }
        if (free >= 0 && knocks >= 0 && setup.CanJoin(free))
        {
            // Moves the devices to the user whose index equals the slot: if user 2 knocks while
            // slot 0 is free, user 0 controls the new player from then on.
            if (free != knocks) Input.MoveDevices(knocks, free);
            AddPlayer(free);
        }
        // Comes after joining, so that somebody who joined in this frame is already Ready.
        if (starts) _startGameOnSpace.Raise();
    }

    void HandleInput(LocalPlayerInfomationCache player, InputUser user, DemoSetup setup)
    {
        if (user.Actions is not KerfuffleZooInputControls actions || player.PlayerID >= _buttons.Count) return;
        // Up wins if both are pressed. Below, the count is added before the remainder is taken,
        // because % keeps the sign in C#: from colour 0 of 8, a step down gives (0 - 1 + 8) % 8 =
        // 7.
        var step = Did(_costumeColourUp) ? 1 : Did(_costumeColourDown) ? -1 : 0;
        var teams = LobbyParts.MaxTeam;
        var colours = ColorCacheHandler.TotalColoursAvailable;
        // With teams, the punch buttons change the team, so the permission for teams decides,
        // otherwise the one for colours. Only a player who may not change can flash the button.
        if (!(teams > 0 ? setup.CanChangeTeam(player.PlayerID) : setup.CanChangeColour(player.PlayerID)))
        {
            if (Did(_pulseKey)) _buttons[player.PlayerID].StartPulse(this, _pulseTime);
        }
        else if (step != 0 && teams > 0) player.TeamIndex = (player.TeamIndex + step + teams) % teams;
        else if (step != 0) player.ColourIndex = (player.ColourIndex + step + colours) % colours;

        bool Did(string action) => actions.FindAction(action) is { PerformedNow: true };
    }

    /// <summary>
    /// Does nothing for a slot without player info. A slot without a button still changes its
    /// state.
    /// </summary>
    void SetJoined(int slot, bool joined)
    {
        if (Tracker.Live()?.GetPlayerInfo(slot) is not { } player) return;
        player.CurrentState = joined ? PlayerState.Ready : PlayerState.InActive;
        UpdateButtonColour(player, 0);
        _buttons.ElementAtOrDefault(slot)?.obj.SetActive(joined);
    }
}
