namespace Toybox;

/// <summary>Waits until the player presses a control and gives it to a binding. Escape gives up. One runs at a time.</summary>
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

    /// <summary>Waits for a button of these kinds of device, such as "&lt;Gamepad&gt;". One that runs already is canceled.</summary>
    public static Rebinding Start(InputBinding binding, string[] kinds, Action completed, Action canceled)
    {
        running?.Cancel();
        return running = new Rebinding(binding, kinds, completed, canceled);
    }

    /// <summary>Still waits.</summary>
    public bool Running => running == this;

    public void Cancel()
    {
        if (!Running) return;
        running = null;
        Guard.Run(null, canceled);
    }

    internal static void Hear(InputEvent input) => running?.Follow(input);

    // What moves meanwhile reaches no action until it has been released: the menu behind must not hear it.
    void Follow(InputEvent input)
    {
        if (input.Device is Keyboard keys && input.Presses(keys[Key.Escape]))
        {
            keys.Mute(keys[Key.Escape]);
            Cancel();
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
            (best, strength) = (control, value);
        }
    }

    // A diagonal push passes the point with one half first: the stronger half may still come.
    internal static void Update()
    {
        if (running is not { best: { } best } rebinding || Clock.RealNow - rebinding.foundAt < Patience) return;
        running = null;
        rebinding.binding.Override(ControlPath.General(best));
        Guard.Run(null, rebinding.completed);
    }

    internal static void Reset() => running = null;
}
