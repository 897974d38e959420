/*
 * Turns the events of one opened SDL gamepad into whole states for a Gamepad device. Open connects
 * the two, the Handle methods gather button and axis events in shared fields, and Send queues the
 * result on the device. A control that changes again before Send makes NoteChange queue the
 * earlier state first, so a single batch of events can yield several states. Motor speeds take the
 * opposite way, from the device through Rumble to SDL. Close ends the connection, after which the
 * handle must not be used.
 */
using SDL;
using static SDL.SDL3;

namespace Toybox;

/// <summary>A connection of a real pad. It collects the pad's events until a state is complete.</summary>
sealed unsafe class SystemPad
{
    SDL_Gamepad* handle;
    GamepadState state;
    /// <summary>
    /// Raw stick positions. They stay outside the state because each event brings one axis, while
    /// the dead zone needs both; the sticks in the state are up to date only once Send has run.
    /// </summary>
    Vector2 left;
    Vector2 right;
    /// <summary>
    /// One bit for each control that changed since the last Send: buttons use their own number,
    /// axes 16 plus theirs. A button numbered 16 or higher would share its bit with an axis.
    /// </summary>
    uint changed;

    SystemPad(SDL_Gamepad* handle, Gamepad device)
    {
        this.handle = handle;
        Device = device;
    }

    /// <summary>The device that this connection feeds. An earlier connection may have fed it before.</summary>
    public Gamepad Device { get; }

    /// <summary>
    /// Returns null, after a warning, when SDL cannot open the pad. Otherwise the caller owns the
    /// connection and has to Close it.
    /// </summary>
    public static SystemPad? Open(SDL_JoystickID id)
    {
        var handle = SDL_OpenGamepad(id);
        if (handle is null)
        {
            Log.Warning($"A gamepad could not be opened: {SDL_GetError()}");
            return null;
        }
        var pad = new SystemPad(handle, InputDevices.Plug(Describe(handle)));
        // An earlier connection to the same device must be closed before this, since its Close
        // would clear the handler set here.
        pad.Device.MotorsChanged = pad.Rumble;
        return pad;
    }

    public void Handle(SDL_GamepadButton button, bool down)
    {
        // Buttons without a counterpart are dropped before NoteChange, so they never cause a state
        // to be queued.
        if (Number(button) is not { } number) return;
        // Has to precede the new value: it may queue the state as it was before this event.
        NoteChange((int)number);
        state = state.With(number, down);
    }

    public void Handle(SDL_GamepadAxis axis, short value)
    {
        NoteChange(16 + (int)axis);
        // A short reaches from -32768 to 32767, so the lowest value would give slightly less than
        // -1 without the limit.
        var part = Math.Max(-1, value / (float)short.MaxValue);
        switch (axis)
        {
            case SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX: left.X = part; break;
            // SDL counts a stick's y downwards, the state upwards.
            case SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY: left.Y = -part; break;
            case SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTX: right.X = part; break;
            case SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTY: right.Y = -part; break;
            case SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFT_TRIGGER: state.LeftTrigger = part; break;
            case SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER: state.RightTrigger = part; break;
        }
    }

    /// <summary>Queues the collected state, if anything has changed.</summary>
    public void Send()
    {
        if (changed == 0) return;
        changed = 0;
        state.LeftStick = ApplyDeadzone(left);
        state.RightStick = ApplyDeadzone(right);
        Device.Queue(state);
    }

    /// <summary>Puts everything at rest until the pad's next event.</summary>
    public void ReleaseAll()
    {
        // Changes that were collected but not sent are dropped. The resting state is queued even
        // if nothing had changed.
        state = default;
        left = right = default;
        changed = 0;
        Device.Queue(state);
    }

    public void Close()
    {
        // Detached before the handle is closed, so that the device can no longer call Rumble with
        // a dead handle.
        Device.MotorsChanged = null;
        SDL_CloseGamepad(handle);
        handle = null;
    }

    // A button that changes twice was tapped, which takes two states.
    void NoteChange(int control)
    {
        // Pressed and released before one Send: the release finds the bit set, Send queues the
        // pressed state and clears the bits, and the release goes into the next state.
        if ((changed & 1u << control) != 0) Send();
        changed |= 1u << control;
    }

    /// <summary>
    /// X drives the low-frequency motor and Y the high-frequency one. Speeds must lie from 0 to 1
    /// to fit a ushort; 0.5 becomes 32767.
    /// </summary>
    void Rumble(Vector2 speeds) => SDL_RumbleGamepad(handle, (ushort)(speeds.X * ushort.MaxValue), (ushort)(speeds.Y * ushort.MaxValue), 0);

    // Worn sticks do not return exactly to their middle, and never quite reach the rim.
    static Vector2 ApplyDeadzone(Vector2 stick)
    {
        const float inner = 0.2f, outer = 0.95f;
        var length = stick.Length();
        // Rescales the length and keeps the direction, so output starts from 0 at the inner edge
        // instead of jumping. A length of 0.575 gives 0.375 / 0.75 = 0.5; from 0.95 on it is 1,
        // also in the corners. The first case also keeps a centred stick from dividing by zero.
        return length <= inner ? Vector2.Zero : stick / length * Math.Min(1, (length - inner) / (outer - inner));
    }

    // The layout names are part of stored settings.
    static Gamepad Describe(SDL_Gamepad* handle)
    {
        var name = SDL_GetGamepadName(handle) ?? "Gamepad";
        var description = new DeviceDescription
        {
            Interface = "SDL",
            Product = name,
            Class = "Gamepad",
            Capabilities = $"{{\"vendorId\":{SDL_GetGamepadVendor(handle)},\"productId\":{SDL_GetGamepadProduct(handle)}}}",
            Serial = SDL_GetGamepadSerial(handle) ?? "",
            Port = SDL_GetGamepadPath(handle) ?? "",
        };
        // Types not listed get the general layout. The flag picks the class, so all three
        // PlayStation layouts share DualShockGamepad.
        var (layout, isDualShock) = SDL_GetGamepadType(handle) switch
        {
            SDL_GamepadType.SDL_GAMEPAD_TYPE_PS3 => ("DualShock3Gamepad", true),
            SDL_GamepadType.SDL_GAMEPAD_TYPE_PS4 => ("DualShock4GamepadHID", true),
            SDL_GamepadType.SDL_GAMEPAD_TYPE_PS5 => ("DualSenseGamepad", true),
            SDL_GamepadType.SDL_GAMEPAD_TYPE_XBOX360 or SDL_GamepadType.SDL_GAMEPAD_TYPE_XBOXONE => ("XboxGamepad", false),
            SDL_GamepadType.SDL_GAMEPAD_TYPE_NINTENDO_SWITCH_PRO => ("SwitchProGamepad", false),
            SDL_GamepadType.SDL_GAMEPAD_TYPE_NINTENDO_SWITCH_JOYCON_LEFT
                or SDL_GamepadType.SDL_GAMEPAD_TYPE_NINTENDO_SWITCH_JOYCON_RIGHT
                or SDL_GamepadType.SDL_GAMEPAD_TYPE_NINTENDO_SWITCH_JOYCON_PAIR => ("JoyconGamepad", false),
            _ => ("Gamepad", false),
        };
        var pad = isDualShock
            ? new DualShockGamepad("Gamepad", layout) { DisplayName = name, Description = description }
            : new Gamepad("Gamepad", layout) { DisplayName = name, Description = description };
        if (layout is "SwitchProGamepad" or "JoyconGamepad") pad.SetLabels("X", "A", "B", "Y", "LS", "RS", "L", "R", "+", "−", "ZL", "ZR");
        // Runs after SetLabels, so that the labels SDL reports for this pad win over the fixed
        // ones.
        Label(GamepadButton.South, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
        Label(GamepadButton.East, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST);
        Label(GamepadButton.West, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_WEST);
        Label(GamepadButton.North, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_NORTH);
        return pad;

        void Label(GamepadButton button, SDL_GamepadButton number)
        {
            var label = SDL_GetGamepadButtonLabel(handle, number) switch
            {
                SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_A => "A",
                SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_B => "B",
                SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_X => "X",
                SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_Y => "Y",
                SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_CROSS => "×",
                SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_CIRCLE => "○",
                SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_SQUARE => "□",
                SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_TRIANGLE => "△",
                _ => null,
            };
            // A label SDL does not know leaves the button's present name.
            if (label is not null) pad[button].DisplayName = label;
        }
    }

    /// <summary>
    /// Maps by position, not by printed letter; null means that the state has no place for the
    /// button.
    /// </summary>
    static GamepadButton? Number(SDL_GamepadButton button) => button switch
    {
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH => GamepadButton.South,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST => GamepadButton.East,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_WEST => GamepadButton.West,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_NORTH => GamepadButton.North,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_BACK => GamepadButton.Select,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_GUIDE => GamepadButton.System,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_START => GamepadButton.Start,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_LEFT_STICK => GamepadButton.LeftStickPress,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_RIGHT_STICK => GamepadButton.RightStickPress,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_LEFT_SHOULDER => GamepadButton.LeftShoulder,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_RIGHT_SHOULDER => GamepadButton.RightShoulder,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_UP => GamepadButton.DpadUp,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_DOWN => GamepadButton.DpadDown,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_LEFT => GamepadButton.DpadLeft,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT => GamepadButton.DpadRight,
        _ => null,
    };
}
