namespace Toybox;

/// <summary>A group of actions that serve one purpose, such as steering or menus.</summary>
public sealed class ActionMap
{
    readonly InputAction[] actions;
    readonly InputBinding[] bindings;

    internal ActionMap(ActionSet set, ActionSetText.MapText text)
    {
        Set = set;
        Name = text.name;
        Id = text.id;
        actions = [.. text.actions.Select(action => new InputAction(this, action))];
        bindings = new InputBinding[text.bindings.Length];
        InputBinding? whole = null;
        for (var i = 0; i < bindings.Length; i++)
        {
            var binding = text.bindings[i];
            var action = Array.Find(actions, action => action.Name == binding.action)
                ?? throw new FormatException($"A binding of the map \"{Name}\" names the unknown action \"{binding.action}\".");
            bindings[i] = new InputBinding(action, binding, binding.part ? whole : null);
            if (!binding.part) whole = bindings[i];
            action.Add(bindings[i]);
        }
    }

    /// <summary>Raised for every phase of every action of the map.</summary>
    public event Action<ActionContext>? Triggered;

    public ActionSet Set { get; }
    public string Name { get; }
    public Guid Id { get; }
    public IReadOnlyList<InputAction> Actions => actions;
    public IReadOnlyList<InputBinding> Bindings => bindings;

    /// <summary>Whether any of its actions is enabled.</summary>
    public bool Enabled => Array.Exists(actions, static action => action.Enabled);

    /// <summary>The action of that name, or null.</summary>
    public InputAction? Find(string name) => Array.Find(actions, action => action.Name == name);

    /// <summary>The action of that name. Throws when there is none.</summary>
    public InputAction Get(string name) => Find(name)
        ?? throw new ArgumentException($"There is no action \"{name}\" in the map \"{Name}\".", nameof(name));

    public void Enable()
    {
        foreach (var action in actions) action.Enable();
    }

    /// <summary>Disables all actions; those that are held end.</summary>
    public void Disable()
    {
        foreach (var action in actions) action.Disable();
    }

    internal void Tell(ActionContext context) => SafeCall.Raise(Triggered, context);
}
