namespace Toybox;

/// <summary>The kind of a control.</summary>
public enum ControlKind { Button, Axis, Stick, Dpad, Vector, Touch }

/// <summary>A control on a device: a key, a button, a stick, or half of a stick.</summary>
public sealed class InputControl
{
    readonly Source source;
    bool held;
    long pressedIn = -1;
    long releasedIn = -1;

    internal InputControl(InputDevice device, InputControl? parent, string name, ControlKind kind, Source source, int slot, int count)
    {
        Device = device;
        Parent = parent;
        Name = name;
        Kind = kind;
        this.source = source;
        Slot = slot;
        SlotCount = count;
        LocalPath = parent is null ? name : $"{parent.LocalPath}/{name}";
        DisplayName = name switch
        {
            "up" or "upArrow" => "↑",
            "down" or "downArrow" => "↓",
            "left" or "leftArrow" => "←",
            "right" or "rightArrow" => "→",
            _ => Spell(name),
        };
    }

    /// <summary>How the control's value is read from the device's state.</summary>
    internal enum Source { Slot, Positive, Negative, Pair, Cross, Any }

    public InputDevice Device { get; }

    /// <summary>The control of which this one is a part.</summary>
    public InputControl? Parent { get; }

    public string Name { get; }
    public ControlKind Kind { get; }

    /// <summary>
    /// The label that the player reads on the device: a letter in the keyboard's layout, or a button's name. A part's label lacks
    /// that of its whole.
    /// </summary>
    public string DisplayName { get; internal set; }

    /// <summary>The path on the device, such as "leftStick/left".</summary>
    public string LocalPath { get; }

    /// <summary>The full path, such as "/Gamepad/leftStick/left".</summary>
    public string Path => $"/{Device.Name}/{LocalPath}";

    /// <summary>Whether the control only repeats others, such as "any key" and the halves of a stick.</summary>
    public bool Synthetic { get; internal init; }

    /// <summary>Whether the control moves without anybody touching it on purpose.</summary>
    public bool Noisy { get; internal init; }

    /// <summary>The purpose that the control has on every device, such as "Submit".</summary>
    internal string? Usage { get; init; }

    /// <summary>The position of its values in the device's state.</summary>
    internal int Slot { get; }
    internal int SlotCount { get; }

    /// <summary>The present value; for two axes the length.</summary>
    public float Value => Single(Read(Device.State));

    /// <summary>The present value of both axes; a single value is in x.</summary>
    public Vector2 Vector => Read(Device.State);

    /// <summary>Whether the button is pressed now.</summary>
    public bool Held => held;

    /// <summary>Whether the button was pressed in this frame.</summary>
    public bool Pressed => pressedIn == Clock.Frame;

    /// <summary>Whether the button was released in this frame.</summary>
    public bool Released => releasedIn == Clock.Frame;

    internal Vector2 Read(ReadOnlySpan<float> state)
    {
        switch (source)
        {
            case Source.Slot: return new Vector2(state[Slot], 0);
            case Source.Positive: return new Vector2(Math.Max(0, state[Slot]), 0);
            case Source.Negative: return new Vector2(Math.Max(0, -state[Slot]), 0);
            case Source.Pair: return new Vector2(state[Slot], state[Slot + 1]);
            case Source.Cross: return new Vector2(state[Slot + 3] - state[Slot + 2], state[Slot] - state[Slot + 1]);
            default:
                var most = 0f;
                foreach (var value in state.Slice(Slot, SlotCount)) most = Math.Max(most, value);
                return new Vector2(most, 0);
        }
    }

    internal float Single(Vector2 value) => Kind is ControlKind.Button or ControlKind.Axis ? value.X : value.Length();

    /// <summary>Updates the button from a new state. Every state counts, so that a tap within one frame is noticed.</summary>
    internal void Follow(ReadOnlySpan<float> state)
    {
        if (Kind != ControlKind.Button) return;
        var now = Press.IsDown(held, Read(state).X);
        if (now == held) return;
        held = now;
        if (now) pressedIn = Clock.Frame;
        else releasedIn = Clock.Frame;
    }

    public override string ToString() => Path;

    // Turns "leftStickPress" into "Left Stick Press".
    internal static string Spell(string name)
    {
        var text = new System.Text.StringBuilder();
        foreach (var letter in name)
        {
            if (text.Length > 0 && char.IsUpper(letter)) text.Append(' ');
            text.Append(text.Length == 0 ? char.ToUpperInvariant(letter) : letter);
        }
        return text.ToString();
    }
}

/// <summary>The thresholds at which an analogue control counts as pressed or released.</summary>
public static class Press
{
    /// <summary>A control counts as pressed from this value on.</summary>
    public const float Point = 0.5f;

    /// <summary>A pressed control counts as released below this value. The gap keeps a trembling one from toggling.</summary>
    public const float ReleasePoint = 0.375f;

    internal static bool IsDown(bool before, float value) => value >= (before ? ReleasePoint : Point);
}
