namespace Toybox;

/// <summary>A pad as a phone's system reports it: buttons, and numbered axes among which its layout finds the triggers.</summary>
public sealed class PhoneGamepad : Gamepad
{
    const int LeftX = 0, LeftY = 1, RightX = 11, RightY = 14;

    readonly PadLayout layout;

    public PhoneGamepad(DeviceDescription description) : this(description, PadLayout.Of(description)) { }

    PhoneGamepad(DeviceDescription description, PadLayout layout) : base("Gamepad", layout.Name)
    {
        this.layout = layout;
        (Description, DisplayName) = (description, layout.DisplayName ?? description.Product);
    }

    /// <summary>Queues a complete state for the next update. Missing axes are at rest; those of the sticks point right and down.</summary>
    public void Queue(uint buttons, ReadOnlySpan<float> axes)
    {
        Queue(new GamepadState
        {
            Buttons = buttons,
            LeftStick = new Vector2(Axis(axes, LeftX), -Axis(axes, LeftY)),
            RightStick = new Vector2(Axis(axes, RightX), -Axis(axes, RightY)),
            LeftTrigger = Axis(axes, layout.LeftTrigger),
            RightTrigger = Axis(axes, layout.RightTrigger),
        });

        static float Axis(ReadOnlySpan<float> axes, int number) => number < axes.Length ? axes[number] : 0;
    }
}
