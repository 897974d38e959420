namespace Toybox;

/// <summary>All keyboards of the system as one device.</summary>
public sealed class Keyboard : InputDevice
{
    internal const int KeyCount = (int)Key.Menu;

    readonly InputControl[] keys = new InputControl[KeyCount + 1];

    public Keyboard(string name = "Keyboard") : base(name, "Keyboard")
    {
        var slot = Slots(Range.Button, KeyCount);
        var any = new InputControl(this, null, "anyKey", ControlKind.Button, InputControl.Source.Any, slot, KeyCount) { Synthetic = true };
        AnyKey = keys[0] = Add(any);
        for (var key = Key.A; key <= Key.Menu; key++)
        {
            var usage = key switch { Key.Enter => "Submit", Key.Escape => "Cancel", _ => null };
            keys[(int)key] = AddButton(PathName(key), slot + (int)key - 1, null, usage);
        }
    }

    /// <summary>Raised when the player has switched to a layout that may name the keys differently.</summary>
    public event Action? Renamed;

    /// <summary>A button that is held while any key is.</summary>
    public InputControl AnyKey { get; }

    public InputControl this[Key key] => keys[(int)key];

    /// <summary>Queues a complete state for the next update: these keys are held, all others are up.</summary>
    public void Queue(params ReadOnlySpan<Key> held)
    {
        Span<float> whole = stackalloc float[KeyCount];
        foreach (var key in held)
            if (key != Key.None) whole[(int)key - 1] = 1;
        Queue(whole);
    }

    /// <summary>Queues typed text, which is delivered in order with the keys.</summary>
    public void QueueText(string text) => InputDevices.QueueText(this, text);

    internal void TellRenamed() => SafeCall.Raise(Renamed);

    private protected override bool IsDeaf(int slot) => TextEntry.Active && (Key)(slot + 1) < Key.Enter;

    static string PathName(Key key) => key is >= Key.Digit0 and <= Key.Digit9
        ? $"{key - Key.Digit0}"
        : char.ToLowerInvariant(key.ToString()[0]) + key.ToString()[1..];
}
