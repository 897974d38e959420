namespace Toybox;

/// <summary>A gamepad: two sticks, a d-pad, four face buttons, shoulders and triggers.</summary>
public class Gamepad : InputDevice
{
    const int ButtonCount = (int)GamepadButton.System + 1;

    readonly InputControl[] buttons = new InputControl[ButtonCount];

    /// <summary>Makes a virtual pad. Add it with <see cref="InputDevices.Add"/> or <see cref="InputDevices.Plug"/>.</summary>
    public Gamepad(string name = "Gamepad") : this(name, "Gamepad") { }

    internal Gamepad(string name, string layout) : base(name, layout)
    {
        var slot = Slots(Range.Button, ButtonCount);
        LeftStick = AddStick("leftStick", Slots(Range.Axis, 2));
        RightStick = AddStick("rightStick", Slots(Range.Axis, 2));
        Dpad = Add(new InputControl(this, null, "dpad", ControlKind.Dpad, InputControl.Source.Cross, slot, 4));
        Button(GamepadButton.DpadUp, "up", Dpad);
        Button(GamepadButton.DpadDown, "down", Dpad);
        Button(GamepadButton.DpadLeft, "left", Dpad);
        Button(GamepadButton.DpadRight, "right", Dpad);
        Button(GamepadButton.South, "buttonSouth", usage: "Submit");
        Button(GamepadButton.East, "buttonEast", usage: "Cancel");
        Button(GamepadButton.West, "buttonWest");
        Button(GamepadButton.North, "buttonNorth");
        Button(GamepadButton.LeftShoulder, "leftShoulder");
        Button(GamepadButton.RightShoulder, "rightShoulder");
        LeftTrigger = AddButton("leftTrigger", Slots(Range.Button));
        RightTrigger = AddButton("rightTrigger", Slots(Range.Button));
        Button(GamepadButton.Start, "start");
        Button(GamepadButton.Select, "select");
        Button(GamepadButton.LeftStickPress, "leftStickPress");
        Button(GamepadButton.RightStickPress, "rightStickPress");
        Button(GamepadButton.System, "systemButton");
        SetLabels("Y", "B", "A", "X", "LS", "RS", "LB", "RB", "Start", "Select", "LT", "RT");

        void Button(GamepadButton number, string called, InputControl? parent = null, string? usage = null) =>
            buttons[(int)number] = AddButton(called, slot + (int)number, parent, usage);
    }

    public InputControl LeftStick { get; }
    public InputControl RightStick { get; }
    public InputControl Dpad { get; }
    public InputControl LeftTrigger { get; }
    public InputControl RightTrigger { get; }

    /// <summary>The rumble motors' speeds: the slow, heavy one and the fast, light one.</summary>
    public Vector2 Motors { get; private set; }

    /// <summary>Called with each new pair of speeds; the real pad behind this device passes them on.</summary>
    internal Action<Vector2>? MotorsChanged { get; set; }

    public InputControl this[GamepadButton button] => button switch
    {
        GamepadButton.LeftTrigger => LeftTrigger,
        GamepadButton.RightTrigger => RightTrigger,
        _ => buttons[(int)button],
    };

    /// <summary>Sets the labels on the buttons, in the order of <see cref="GamepadButton"/> from North on, without the system's.</summary>
    internal void SetLabels(params ReadOnlySpan<string> labels)
    {
        for (var i = 0; i < labels.Length - 2; i++) buttons[(int)GamepadButton.North + i].DisplayName = labels[i];
        (LeftTrigger.DisplayName, RightTrigger.DisplayName) = (labels[^2], labels[^1]);
    }

    /// <summary>Queues a complete state for the next update.</summary>
    public void Queue(in GamepadState state)
    {
        Span<float> whole = stackalloc float[ButtonCount + 6];
        for (var i = 0; i < ButtonCount; i++) whole[i] = (state.Buttons >> i) & 1;
        whole[ButtonCount] = state.LeftStick.X;
        whole[ButtonCount + 1] = state.LeftStick.Y;
        whole[ButtonCount + 2] = state.RightStick.X;
        whole[ButtonCount + 3] = state.RightStick.Y;
        whole[ButtonCount + 4] = state.LeftTrigger;
        whole[ButtonCount + 5] = state.RightTrigger;
        Queue(whole);
    }

    /// <summary>Runs both motors at speeds from 0 to 1 until they are changed.</summary>
    public void Rumble(float low, float high)
    {
        Motors = Vector2.Clamp(new Vector2(low, high), Vector2.Zero, Vector2.One);
        MotorsChanged?.Invoke(Motors);
    }
}

/// <summary>A pad with shapes on its buttons.</summary>
public sealed class DualShockGamepad : Gamepad
{
    public DualShockGamepad(string name = "DualShockGamepad", string layout = "DualShock4GamepadHID") : base(name, layout)
    {
        var (start, select) = layout == "DualShock3Gamepad" ? ("Start", "Select") : ("Options", "Share");
        SetLabels("△", "○", "×", "□", "L3", "R3", "L1", "R1", start, select, "L2", "R2");
    }
}
