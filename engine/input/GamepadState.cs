namespace Toybox;

/// <summary>The buttons of a gamepad by number. The triggers are axes that can be set like buttons.</summary>
public enum GamepadButton
{
    DpadUp, DpadDown, DpadLeft, DpadRight,
    North, East, South, West,
    LeftStickPress, RightStickPress,
    LeftShoulder, RightShoulder,
    Start, Select, System,
    LeftTrigger = 32, RightTrigger = 33,
}

/// <summary>The complete state of a gamepad at one moment. Sticks point up and right.</summary>
public record struct GamepadState
{
    /// <summary>Bit n is set while button n is pressed.</summary>
    public uint Buttons;
    public Vector2 LeftStick;
    public Vector2 RightStick;
    public float LeftTrigger;
    public float RightTrigger;

    /// <summary>The same state with one button pressed or released.</summary>
    public readonly GamepadState With(GamepadButton button, bool pressed = true)
    {
        var state = this;
        if (button == GamepadButton.LeftTrigger) state.LeftTrigger = pressed ? 1 : 0;
        else if (button == GamepadButton.RightTrigger) state.RightTrigger = pressed ? 1 : 0;
        else if (pressed) state.Buttons |= 1u << (int)button;
        else state.Buttons &= ~(1u << (int)button);
        return state;
    }

    public readonly bool Has(GamepadButton button) => button switch
    {
        GamepadButton.LeftTrigger => LeftTrigger >= Press.Point,
        GamepadButton.RightTrigger => RightTrigger >= Press.Point,
        _ => (Buttons & 1u << (int)button) != 0,
    };
}
