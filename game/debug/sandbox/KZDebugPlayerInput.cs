/*
 * Turns device input into the game's InputState each frame. Movement is rotated to the debug
 * camera's level direction and sent as world x and z; buttons are sent only when they change. A
 * double tap on jump arrives through a callback, is kept in tappedTwice and is passed on by the
 * next OnFrame. While the menu is open or the camera claims the input, movement is zero and held
 * buttons are released.
 */
using KZ.Input;
using KZ.NetworkedInput;
using static KZ.NetworkedInput.InputState;

namespace KZ.DebugTools;

/// <summary>Steers the sandbox's player with any input device, relative to the debug camera.</summary>
public sealed class KZDebugPlayerInput : Component
{
    /// <summary>
    /// Paired by index with _actions, so both must keep the same order and length.
    /// </summary>
    [KeptOnReset("a table")]
    static readonly string[] Buttons = [INPUT_JUMP, INPUT_DUCK, INPUT_LIFT, INPUT_KICK, INPUT_GRAB_LEFT, INPUT_GRAB_RIGHT];

    public KZDebugCamera? viewCamera;

    /// <summary>
    /// The state last sent for each button.
    /// </summary>
    readonly bool[] _last = new bool[Buttons.Length];
    KerfuffleZooInputControls _controls = null!;
    InputState? _state;
    bool tappedTwice;
    InputAction[] _actions = [];

    public KerfuffleZooInputControls Controls => _controls;

    protected override void OnCreated()
    {
        _state = Get<InputState>();
        _controls = new KerfuffleZooInputControls();
        var player = _controls.Player;
        player.Enable();
        _actions = [player.Jump, player.Duck, player.Lift, player.Kick, player.GrabLeft, player.GrabRight];
        player.Get().Triggered += NoteDoubleTap;
    }

    protected override void OnFrame()
    {
        if (_state == null) return;
        // Computed once so that movement, buttons and double taps are blocked together.
        var live = !KZDebugMap.MenuOpen && (viewCamera == null || !viewCamera.BlocksPlayerInput);
        var forward = viewCamera != null ? viewCamera.FlatForward : Vector3.UnitZ;
        // The level forward turned by a quarter: (0, 0, 1) gives (1, 0, 0).
        var right = new Vector3(forward.Z, 0, -forward.X);
        var move = live ? forward * _controls.Player.MoveVertical.Value + right * _controls.Player.MoveHorizontal.Value : Vector3.Zero;
        // Stops diagonals from being faster: (1, 1) has length 1.41 and is cut to 1, while a
        // half-pressed stick keeps its smaller value.
        if (move.LengthSquared() > 1) move = Vector3.Normalize(move);
        _state.SetAnalogueInput(INPUT_HORIZONTAL_MOVEMENT, move.X);
        _state.SetAnalogueInput(INPUT_VERTICAL_MOVEMENT, move.Z);
        // Sends a button only when it differs from _last, and flips _last in the same step. When
        // live turns false, held buttons therefore get one release and don't stick.
        for (var i = 0; i < Buttons.Length; i++)
            if ((live && _actions[i].Held) != _last[i]) _state.SetDigitalInput(Buttons[i], _last[i] = !_last[i]);
        (var leaps, tappedTwice) = (live && tappedTwice, false);
        // The flag has been cleared by now even if input was blocked, so a double tap made in the
        // menu doesn't cause a leap after it closes.
        if (!leaps) return;
        // The leap onto a ledge is triggered by the release.
        _state.SetDigitalInput(INPUT_JUMP_DOUBLE, true);
        _state.SetDigitalInput(INPUT_JUMP_DOUBLE, false);
    }

    protected override void OnDestroyed()
    {
        _controls.Player.Disable();
        _controls.Dispose();
    }

    void NoteDoubleTap(ActionContext context)
    {
        if (context is { Interaction: Interaction.MultiTap, Phase: ActionPhase.Performed } && context.Action == _controls.Player.Jump)
            tappedTwice = true;
    }
}
