namespace Toybox;

/// <summary>Waits until the player presses a control, and assigns it to a binding. Escape cancels. Only one runs at a time.</summary>
public sealed class Rebinding
{
    const double Patience = 0.2 - 1e-6;

    static Rebinding? running;

    readonly InputBinding binding;
    readonly string[] kinds;
    readonly Action completed;
    readonly Action canceled;
    readonly HashSet<InputControl> pressed = [];
    InputControl? best;
    float strength;
    double foundAt;

    Rebinding(InputBinding binding, string[] kinds, Action completed, Action canceled)
    {
        this.binding = binding;
        this.kinds = kinds;
        this.completed = completed;
        this.canceled = canceled;
    }

    /// <summary>
    /// Waits for a button on one of these kinds of device, such as "&lt;Gamepad&gt;". A rebinding that is running is cancelled.
    /// </summary>
    public static Rebinding Start(InputBinding binding, string[] kinds, Action completed, Action canceled)
    {
        running?.Cancel();
        return running = new Rebinding(binding, kinds, completed, canceled);
    }

    /// <summary>Whether it is still waiting.</summary>
    public bool Running => running == this;

    public void Cancel()
    {
        if (!Running) return;
        running = null;
        SafeCall.Run(null, canceled);
    }

    internal static void Handle(InputEvent input) => running?.Follow(input);

    // Controls that move meanwhile are muted until released, so that the menu behind does not react.
    void Follow(InputEvent input)
    {
        if (input.Device is Keyboard keys && input.Presses(keys[Key.Escape]))
        {
            Cancel();
            // Not before: an action that the caller enables reads the keyboard, whose state still has Escape up, and that ends a mute.
            keys.Mute(keys[Key.Escape]);
            return;
        }
        if (!Array.Exists(kinds, kind => ControlPath.IsOn(input.Device, kind))) return;
        for (var i = 0; i < input.Device.Controls.Count; i++)
        {
            var control = input.Device.Controls[i];
            if (control.Kind != ControlKind.Button || control.SlotCount > 1) continue;
            var value = input.Value(control);
            var presses = input.Presses(control);
            if (presses || (value > 0 && control.Value == 0)) input.Device.Mute(control);
            if (presses) pressed.Add(control);
            if (value <= strength || !pressed.Contains(control)) continue;
            if (best is null) foundAt = Clock.RealNow;
            best = control;
            strength = value;
        }
    }

    // A diagonal push reaches the threshold with one half of the stick first. Waiting a moment lets the stronger half win.
    internal static void Update()
    {
        if (running is not { best: { } best } rebinding || Clock.RealNow - rebinding.foundAt < Patience) return;
        running = null;
        rebinding.binding.Override(ControlPath.General(best));
        SafeCall.Run(null, rebinding.completed);
    }

    internal static void Reset() => running = null;
}
