using KZ.Input;
using KZ.Platform.Lobby;
using static KZ.UI.Bruisers.InputMap;

namespace KZ.UI.Bruisers;

// Reads the buttons and sticks of the slots.
partial class BruiserCostumeApplicatorBase
{
    const float NoCooldown = -1, TeamPush = 0.5f, TeamRelease = 0.3f;

    /// <summary>Left and right change the costume. The vertical axis of the first action changes the team.</summary>
    public InputMap _costumeNext = new("UI/Navigate", ButtonStyle.axis_pos), _costumePrev = new("UI/Navigate", ButtonStyle.axis_neg);
    public InputMap _colourNext = new("Player/GrabRight", ButtonStyle.button), _colourPrev = new("Player/GrabLeft", ButtonStyle.button);

    readonly bool[] _kzEquipoSoltado = [.. Enumerable.Repeat(true, BruiserUtils.PlayerID_Lobby)];

    // Cached, because finding an action by its path allocates.
    readonly Dictionary<(ActionSet, string), InputAction?> actions = [];
    float[] _changeColourDelay = [], _changeCostumeDelay = [];

    /// <summary>Reads an input. A held input counts only after its cooldown, a new press of a button always.</summary>
    public bool ButtonPressCheck(int playerID, string code, ButtonStyle style, ref float cooldown)
    {
        if (ActionOf(playerID, code) is not { } action) return false;
        var cooled = cooldown <= 0;
        var pressed = style switch
        {
            ButtonStyle.button => action.PerformedNow || (cooled && action.Value > 0),
            ButtonStyle.axis_pos => cooled && action.VectorOrTap.X > 0,
            ButtonStyle.axis_neg => cooled && action.VectorOrTap.X < 0,
            _ => false,
        };
        if (pressed) cooldown = _changeCooldownTimer;
        return pressed;
    }

    /// <summary>The change of the team: 1 for up, -1 for down. The stick must return to the centre before it counts again.</summary>
    public int KZArribaAbajo(int playerID, int slot)
    {
        if (slot < 0 || slot >= _kzEquipoSoltado.Length || ActionOf(playerID, _costumeNext.code) is not { } action) return 0;
        var push = Vector2.Abs(action.VectorOrTap);
        if (push.Y < TeamRelease || action.StartedNow) _kzEquipoSoltado[slot] = true;
        if (push.Y < TeamPush || push.Y < push.X || !_kzEquipoSoltado[slot]) return 0;
        _kzEquipoSoltado[slot] = false;
        return Math.Sign(action.VectorOrTap.Y);
    }

    protected bool FreshlyPressed(int playerID, InputMap input)
    {
        var running = 1f;
        return ButtonPressCheck(playerID, input.code, input.style, ref running);
    }

    /// <summary>Ends the slot's cooldowns, so that its next input counts at once.</summary>
    protected void ResetCooldowns(LocalPlayerInfomationCache player) =>
        _changeColourDelay[player.PlayerID] = _changeCostumeDelay[player.PlayerID] = NoCooldown;

    /// <summary>Starts all cooldowns. The input that closed a notice may still be held for a moment.</summary>
    void StartCooldowns()
    {
        Array.Fill(_changeColourDelay, _changeCooldownTimer);
        Array.Fill(_changeCostumeDelay, _changeCooldownTimer);
        Array.Clear(_kzEquipoSoltado);
    }

    InputAction? ActionOf(int playerID, string code)
    {
        if (!EngineInputSystemManager.Instance.TryGetUser(playerID, out var user) || user.Actions is not { } set) return null;
        if (!actions.TryGetValue((set, code), out var action)) actions[(set, code)] = action = set.FindAction(code);
        return action;
    }

    void ReadDesignInputs(LocalPlayerInfomationCache player, int slot)
    {
        // A player who has just left holds no colour, and must not lock another one.
        if (player.CurrentState == BruiserUtils.PlayerState.InActive) return;
        var id = player.PlayerID;
        if (LobbyParts.MaxTeam >= 2 && KZArribaAbajo(id, slot) is not 0 and var step) TeamChange(player, step);
        if (ButtonPressCheck(id, _colourNext.code, _colourNext.style, ref _changeColourDelay[slot])) ColourChange(player, 1, true);
        if (ButtonPressCheck(id, _colourPrev.code, _colourPrev.style, ref _changeColourDelay[slot])) ColourChange(player, -1, true);
        if (slot == KZUIInputHandler.k_MouseKeyboardPlayerIndex && KZUIInputHandler.Current.Live() is { isMouseControlEnabled: true }
            && InputDevices.Mouse is { Wheel.Y: not 0 and var wheel })
            ColourChange(player, -Math.Sign(wheel), true);
        if (ButtonPressCheck(id, _costumeNext.code, _costumeNext.style, ref _changeCostumeDelay[slot])) CostumeChange(player, 1);
        if (ButtonPressCheck(id, _costumePrev.code, _costumePrev.style, ref _changeCostumeDelay[slot])) CostumeChange(player, -1);
    }
}
