namespace Toybox;

/// <summary>A joystick with a trigger, which is no gamepad.</summary>
public sealed class Joystick : InputDevice
{
    public Joystick(string name = "Joystick") : base(name, "Joystick")
    {
        Stick = AddStick("stick", Slots(Range.Axis, 2));
        Trigger = AddButton("trigger", Slots(Range.Button));
    }

    public InputControl Stick { get; }
    public InputControl Trigger { get; }

    /// <summary>Queues a complete state for the next update.</summary>
    public void Queue(Vector2 stick, bool trigger) => Queue([stick.X, stick.Y, trigger ? 1 : 0]);
}
