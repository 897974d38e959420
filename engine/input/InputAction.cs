namespace Toybox;

/// <summary>When an action is performed: at a press, at every change of its value, or at every change of every control.</summary>
public enum ActionKind { Button, Value, PassThrough }

/// <summary>An input action: something that a player does, such as jumping, whatever the device.</summary>
public sealed class InputAction
{
    readonly List<InputBinding> bindings = [];
    readonly Interaction first;
    InputBinding? strongest;
    bool active;
    long performedIn = -1, startedIn = -1;
    Vector2 lastPush;

    internal InputAction(ActionMap map, ActionSetText.ActionText text)
    {
        Map = map;
        Name = text.name;
        Id = text.id;
        Kind = Enum.Parse<ActionKind>(text.type);
        foreach (var name in text.interactions.Split(',', StringSplitOptions.RemoveEmptyEntries))
        {
            if (Enum.Parse<Interaction>(name) == Interaction.MultiTap) Taps = true;
            else first = Interaction.Press;
        }
    }

    public event Action<ActionContext>? Started;
    public event Action<ActionContext>? Performed;
    public event Action<ActionContext>? Canceled;

    public ActionMap Map { get; }
    public string Name { get; }
    public Guid Id { get; }
    public ActionKind Kind { get; }
    public bool Enabled { get; private set; }

    /// <summary>All bindings, composites and their parts included.</summary>
    public IReadOnlyList<InputBinding> Bindings => bindings;

    /// <summary>The present value: that of the strongest control.</summary>
    public float Value => Vector.X;

    /// <summary>The present direction, for an action that has one.</summary>
    public Vector2 Vector { get; private set; }

    /// <summary>The present direction, or that of a push that began and ended within this frame.</summary>
    public Vector2 VectorOrTap => Vector == Vector2.Zero && StartedNow ? lastPush : Vector;

    /// <summary>Whether a push began in this frame, even if it has ended since.</summary>
    public bool StartedNow => startedIn == Clock.Frame;

    /// <summary>Whether the action is pressed now.</summary>
    public bool Held => Kind == ActionKind.Button ? active : Vector.Length() >= Press.Point;

    /// <summary>Whether the action was performed in this frame.</summary>
    public bool PerformedNow => performedIn == Clock.Frame;

    /// <summary>The control that last moved the action.</summary>
    public InputControl? ActiveControl { get; private set; }

    /// <summary>Whether the action also listens for double taps.</summary>
    internal bool Taps { get; }

    /// <summary>The index of the first binding of a group, or -1.</summary>
    public int FindBinding(string group) => bindings.FindIndex(binding => binding.IsInGroup(group));

    /// <summary>Enables the action. Controls that are already held count only once they move.</summary>
    public void Enable()
    {
        if (Enabled) return;
        foreach (var binding in bindings) binding.Sleep();
        Enabled = true;
    }

    /// <summary>Disables the action; if it is held, it ends.</summary>
    public void Disable()
    {
        if (!Enabled) return;
        foreach (var binding in bindings) binding.Taps?.Cancel();
        foreach (var binding in bindings) binding.Sleep();
        Follow();
        Enabled = false;
    }

    /// <summary>The control that a binding uses, on the first of the player's devices that has one.</summary>
    public InputControl? FindControl(int binding)
    {
        var found = new List<InputControl>();
        foreach (var device in Map.Set.ActiveDevices)
        {
            ControlPath.Find(device, bindings[binding].EffectivePath, found);
            if (found.Count > 0) return found[0];
        }
        return null;
    }

    public override string ToString() => $"{Map.Name}/{Name}";

    internal void Add(InputBinding binding) => bindings.Add(binding);

    /// <summary>Called when a control of a binding has moved.</summary>
    internal void OnControlMoved(BoundControl control)
    {
        if (!Enabled || control.Gone) return;
        ActiveControl = control.Control;
        if (Kind != ActionKind.PassThrough)
        {
            Follow();
            return;
        }
        Move(control.Value);
        Raise(ActionPhase.Performed, first);
    }

    /// <summary>Updates value and phase from the bindings.</summary>
    internal void Follow()
    {
        if (!Enabled) return;
        var before = Vector;
        Move(Strongest());
        if (Kind == ActionKind.Button)
        {
            FollowPresses();
            return;
        }
        if (Vector == before) return;
        if (Vector == Vector2.Zero)
        {
            Raise(ActionPhase.Canceled, first);
            return;
        }
        if (before == Vector2.Zero) Raise(ActionPhase.Started, first);
        if (Vector != Vector2.Zero) Raise(ActionPhase.Performed, first);
    }

    internal void Raise(ActionPhase phase, Interaction interaction)
    {
        // The action itself follows its press interaction, not a double tap.
        if (phase == ActionPhase.Performed && interaction == first) performedIn = Clock.Frame;
        var context = new ActionContext(this, phase, interaction);
        SafeCall.Raise(phase switch { ActionPhase.Started => Started, ActionPhase.Performed => Performed, _ => Canceled }, context);
        Map.Tell(context);
    }

    void Move(Vector2 to)
    {
        if (to != Vector2.Zero) lastPush = to;
        if (to != Vector2.Zero && Vector == Vector2.Zero) startedIn = Clock.Frame;
        Vector = to;
    }

    // A second button neither starts the action again nor ends it while the first one is held.
    void FollowPresses()
    {
        var down = 0;
        foreach (var binding in bindings)
        {
            if (binding.Whole is not null) continue;
            binding.Down = Press.IsDown(binding.Down, binding.Value.Length());
            if (binding.Down) down++;
        }
        if (active != down > 0)
        {
            active = down > 0;
            Raise(active ? ActionPhase.Started : ActionPhase.Canceled, first);
            if (active) Raise(ActionPhase.Performed, first);
        }
        if (!Taps) return;
        foreach (var binding in bindings) binding.Taps?.Follow(binding.Down, alone: down == 1);
    }

    Vector2 Strongest()
    {
        var most = strongest is null ? Vector2.Zero : strongest.Value;
        foreach (var binding in bindings)
        {
            if (binding.Whole is not null) continue;
            var value = binding.Value;
            if (value.LengthSquared() <= most.LengthSquared()) continue;
            most = value;
            strongest = binding;
        }
        return most;
    }
}
