namespace Toybox;

/// <summary>A new state of a device. Listeners can read it before it takes effect.</summary>
public readonly struct InputEvent
{
    internal InputEvent(InputDevice device) => Device = device;

    public InputDevice Device { get; }

    /// <summary>The value that a control of the device has with this event; for two axes the length.</summary>
    public float Value(InputControl control) => control.Single(control.Read(Device.Incoming));

    /// <summary>Both axes with this event.</summary>
    public Vector2 Vector(InputControl control) => control.Read(Device.Incoming);

    /// <summary>Whether a button goes down with this event.</summary>
    public bool Presses(InputControl control) => control.Kind == ControlKind.Button && !control.Held && Value(control) >= Press.Point;
}
