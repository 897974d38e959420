namespace Toybox;

/// <summary>All keyboards together.</summary>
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

    /// <summary>Held while any key is.</summary>
    public InputControl AnyKey { get; }

    public InputControl this[Key key] => keys[(int)key];

    /// <summary>Queues the keys that are held, all others being up, for the next update.</summary>
    public void Queue(params ReadOnlySpan<Key> held)
    {
        Span<float> whole = stackalloc float[KeyCount];
        foreach (var key in held)
            if (key != Key.None) whole[(int)key - 1] = 1;
        Queue(whole);
    }

    /// <summary>Queues typed text; whoever reads text gets it in order with the keys.</summary>
    public void QueueText(string text) => InputDevices.QueueText(this, text);

    private protected override bool IsDeaf(int slot) => TextEntry.Active && (Key)(slot + 1) < Key.Enter;

    static string PathName(Key key) => key is >= Key.Digit0 and <= Key.Digit9
        ? $"{key - Key.Digit0}"
        : char.ToLowerInvariant(key.ToString()[0]) + key.ToString()[1..];
}
