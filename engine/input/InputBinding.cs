namespace Toybox;

/// <summary>How a binding combines its parts; a simple binding has none.</summary>
public enum Composite { None, Axis, Vector }

/// <summary>One way to trigger an action: the path of a control, or several controls that form an axis or a direction.</summary>
public sealed class InputBinding
{
    readonly List<BoundControl> controls = [];
    readonly List<InputBinding> parts = [];
    readonly bool deadzone;

    internal InputBinding(InputAction action, ActionSetText.BindingText text, InputBinding? whole)
    {
        Action = action;
        Id = text.id;
        Path = text.path;
        Groups = text.groups;
        Name = text.name;
        Composite = text.composite == "" ? Composite.None : Enum.Parse<Composite>(text.composite);
        deadzone = text.processors switch
        {
            "" => false,
            "AxisDeadzone" => true,
            _ => throw new FormatException($"There is no processor \"{text.processors}\"."),
        };
        Whole = whole;
        whole?.parts.Add(this);
        if (whole is null && action.Taps) Taps = new MultiTap(action);
    }

    public InputAction Action { get; }

    /// <summary>The id of the binding in stored overrides. It never changes.</summary>
    public Guid Id { get; }

    /// <summary>The original path; empty for a binding that the player may fill.</summary>
    public string Path { get; }

    /// <summary>The groups to which the binding belongs, separated by ";".</summary>
    public string Groups { get; }

    /// <summary>The name of a composite, or the role of a part in it.</summary>
    public string Name { get; }

    public Composite Composite { get; }

    /// <summary>The composite to which this part belongs.</summary>
    public InputBinding? Whole { get; }

    /// <summary>The player's own path: null for none, empty for "unbound".</summary>
    public string? OverridePath { get; private set; }

    /// <summary>The path in use.</summary>
    public string EffectivePath => OverridePath is { } own ? own : Path;

    public bool IsInGroup(string group) => Groups.Split(';').Contains(group);

    /// <summary>Sets the player's own path, or removes it with null. It applies at once.</summary>
    public void Override(string? path)
    {
        if (path == OverridePath) return;
        OverridePath = path;
        Action.Map.Set.Renew(this);
    }

    /// <summary>Whether the binding counts as pressed now.</summary>
    internal bool Down { get; set; }

    internal MultiTap? Taps { get; }

    /// <summary>The value of the strongest control, or of the combined parts.</summary>
    internal Vector2 Value
    {
        get
        {
            if (Composite == Composite.Axis) return new Vector2(Part("positive") - Part("negative"), 0);
            if (Composite == Composite.Vector) return new Vector2(Part("right") - Part("left"), Part("up") - Part("down"));
            var strongest = Vector2.Zero;
            foreach (var control in controls)
                if (control.Value.LengthSquared() > strongest.LengthSquared()) strongest = control.Value;
            return deadzone ? ApplyDeadzone(strongest) : strongest;
        }
    }

    /// <summary>Finds the binding's controls on a device.</summary>
    internal void Attach(InputDevice device, List<BoundControl> found)
    {
        if (Composite != Composite.None || EffectivePath == "") return;
        if (Action.Map.Set.BindingMask is { } mask && !IsInGroup(mask)) return;
        var matching = new List<InputControl>();
        ControlPath.Find(device, EffectivePath, matching);
        foreach (var control in matching)
        {
            var bound = new BoundControl(this, control);
            bound.Sleep();
            controls.Add(bound);
            found.Add(bound);
        }
    }

    internal void Detach(BoundControl control)
    {
        control.Gone = true;
        controls.Remove(control);
    }

    internal void Sleep()
    {
        Down = false;
        foreach (var control in controls) control.Sleep();
    }

    float Part(string name)
    {
        var most = 0f;
        foreach (var part in parts)
            if (part.Name == name) most = Math.Max(most, part.Value.X);
        return most;
    }

    // Worn sticks do not return to their middle. Values below the deadzone count as 0, and the rest is stretched to reach 1.
    static Vector2 ApplyDeadzone(Vector2 value)
    {
        const float dead = 0.3f;
        var length = value.Length();
        return length < dead ? Vector2.Zero : value / length * ((length - dead) / (1 - dead));
    }
}
