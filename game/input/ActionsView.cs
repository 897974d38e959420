namespace KZ.Input;

/// <summary>A typed view of an action map. It can be switched on and off, and has one listener with an operation for each action.</summary>
public abstract class ActionsView<TCallbacks>(ActionMap map) where TCallbacks : class
{
    (InputAction Action, Action<ActionContext> Callback)[] attached = [];

    /// <summary>Whether any action of the map is enabled.</summary>
    public bool enabled => map.Enabled;

    public ActionMap Get() => map;

    public void Enable() => map.Enable();
    public void Disable() => map.Disable();

    /// <summary>Sends every phase of every action to a listener, in place of the previous one; null for no listener.</summary>
    public void SetCallbacks(TCallbacks? instance)
    {
        foreach (var (action, callback) in attached)
        {
            action.Started -= callback;
            action.Performed -= callback;
            action.Canceled -= callback;
        }
        attached = instance is null ? [] : Callbacks(instance);
        foreach (var (action, callback) in attached)
        {
            action.Started += callback;
            action.Performed += callback;
            action.Canceled += callback;
        }
    }

    /// <summary>Does nothing: a map has one listener, see <see cref="SetCallbacks"/>.</summary>
    public void AddCallbacks(TCallbacks instance) { }

    /// <inheritdoc cref="AddCallbacks"/>
    public void RemoveCallbacks(TCallbacks instance) { }

    /// <inheritdoc cref="AddCallbacks"/>
    public void UnregisterCallbacks(TCallbacks instance) { }

    public static implicit operator ActionMap(ActionsView<TCallbacks> view) => view.Get();

    /// <summary>Each action with the listener's operation for it.</summary>
    protected abstract (InputAction, Action<ActionContext>)[] Callbacks(TCallbacks to);
}
