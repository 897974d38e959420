namespace Toybox;

/// <summary>What a control is, for those who look for buttons or sticks.</summary>
public enum ControlKind { Button, Axis, Stick, Dpad, Vector, Touch }

/// <summary>One thing on a device that a player moves: a key, a button, a stick, half of a stick.</summary>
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

    /// <summary>How a control finds its value in the device's state.</summary>
    internal enum Source { Slot, Positive, Negative, Pair, Cross, Any }

    public InputDevice Device { get; }

    /// <summary>The control that this one is a part of.</summary>
    public InputControl? Parent { get; }

    public string Name { get; }
    public ControlKind Kind { get; }

    /// <summary>What the player reads on the device: a letter of the keyboard's layout, the label of a button. A part is named without its whole.</summary>
    public string DisplayName { get; internal set; }

    /// <summary>The path on the device, such as "leftStick/left".</summary>
    public string LocalPath { get; }

    /// <summary>The full path, such as "/Gamepad/leftStick/left".</summary>
    public string Path => $"/{Device.Name}/{LocalPath}";

    /// <summary>Repeats what other controls say: "any key", the halves of a stick.</summary>
    public bool Synthetic { get; internal init; }

    /// <summary>Moves without anybody meaning it.</summary>
    public bool Noisy { get; internal init; }

    /// <summary>What the control is for on every device, such as "Submit".</summary>
    internal string? Usage { get; init; }

    /// <summary>Its places in the device's state.</summary>
    internal int Slot { get; }
    internal int SlotCount { get; }

    /// <summary>The value now; for two axes the length.</summary>
    public float Value => Single(Read(Device.State));

    /// <summary>Both axes; a single value stands in x.</summary>
    public Vector2 Vector => Read(Device.State);

    /// <summary>Pressed now.</summary>
    public bool Held => held;

    /// <summary>Went down in this frame.</summary>
    public bool Pressed => pressedIn == Clock.Frame;

    /// <summary>Was released in this frame.</summary>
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

    /// <summary>Compares with the state before, so that a tap within one frame counts too.</summary>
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

    // "leftStickPress" reads "Left Stick Press".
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

/// <summary>When a control that gives way counts as pressed.</summary>
public static class Press
{
    /// <summary>From here on a control counts as pressed.</summary>
    public const float Point = 0.5f;

    /// <summary>Below this a pressed control counts as released.</summary>
    public const float ReleasePoint = 0.375f;

    internal static bool IsDown(bool before, float value) => value >= (before ? ReleasePoint : Point);
}
