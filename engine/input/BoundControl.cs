namespace Toybox;

/// <summary>A control that a binding uses on a device, with its value as the binding sees it.</summary>
sealed class BoundControl(InputBinding binding, InputControl control)
{
    Vector2 latest;
    bool asleep;

    public InputBinding Binding { get; } = binding;
    public InputControl Control { get; } = control;

    /// <summary>Whether the binding no longer uses the control.</summary>
    public bool Gone { get; set; }

    public Vector2 Value => asleep ? Vector2.Zero : latest;

    /// <summary>Reads the control from the device's state; true when its value has changed.</summary>
    public bool Read(ReadOnlySpan<float> state)
    {
        var now = Control.Read(state);
        if (now == latest) return false;
        latest = now;
        asleep = false;
        return true;
    }

    /// <summary>Ignores the present value until the control moves.</summary>
    public void Sleep()
    {
        latest = Control.Read(Control.Device.ReadForActions());
        asleep = latest != Vector2.Zero;
    }
}
