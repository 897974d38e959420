namespace Toybox;

/// <summary>A control that a binding has found on a device, and what it hears of it.</summary>
sealed class BoundControl(InputBinding binding, InputControl control)
{
    Vector2 latest;
    bool asleep;

    public InputBinding Binding { get; } = binding;
    public InputControl Control { get; } = control;

    /// <summary>No longer in force.</summary>
    public bool Gone { get; set; }

    public Vector2 Value => asleep ? Vector2.Zero : latest;

    /// <summary>Takes over the device's state. Gives whether this control has moved.</summary>
    public bool Hear(ReadOnlySpan<float> heard)
    {
        var now = Control.Read(heard);
        if (now == latest) return false;
        latest = now;
        asleep = false;
        return true;
    }

    /// <summary>What is held now counts only once it moves.</summary>
    public void Sleep()
    {
        latest = Control.Read(Control.Device.Hear());
        asleep = latest != Vector2.Zero;
    }
}
