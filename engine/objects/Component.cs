namespace Toybox;

/// <summary>A behaviour or property of one game object. Constructors have no side effects; the callbacks do the work.</summary>
public abstract partial class Component : EngineObject
{
    internal readonly TypeFacts Facts;
    internal bool Attached, Created, Running, Started, BeingDestroyed;
    bool toldLoaded;

    /// <summary>
    /// The number of the latest enabling, 0 while disabled. The callback lists compare it to drop entries from before a disabling.
    /// </summary>
    internal long EnableNumber;

    internal List<Routine>? Routines;
    internal List<DelayedCall>? Calls;

    bool enabled = true;

    protected Component() => Facts = TypeFacts.Of(GetType());

    public sealed override string Name
    {
        get => GameObject is not null ? GameObject.Name : "";
        set => GameObject.Name = value;
    }

    public GameObject GameObject { get; internal set; } = null!;

    public Transform Transform => GameObject.Transform;

    /// <summary>The component's own switch. Changing it runs the enable or disable callback at once if the object is active.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value || Destroyed) return;
            enabled = value;
            if (GameObject is not null) Lifecycle.UpdateEnabled(this);
        }
    }

    /// <summary>Whether the component gets frames and steps: switched on, on an active object.</summary>
    public bool ActiveAndEnabled => enabled && !Destroyed && GameObject.Active;

    internal bool ShouldRun => enabled && Created && !BeingDestroyed && GameObject.Active;

    /// <summary>Runs once when a recipe or a copy has set the component's fields, before any other callback.</summary>
    protected virtual void OnLoaded() { }

    /// <summary>Runs first when the object becomes active. The rest of a new tree exists by then.</summary>
    protected virtual void OnAttached() { }

    /// <summary>Runs once, when all components of a new tree are attached.</summary>
    protected virtual void OnCreated() { }

    /// <summary>Runs each time the component is switched on, by its own switch or its object's.</summary>
    protected virtual void OnEnabled() { }

    /// <summary>Runs once, before the first step or frame.</summary>
    protected virtual void OnStarted() { }

    /// <summary>Runs before each physics step.</summary>
    protected virtual void OnStep() { }

    /// <summary>Runs once a frame.</summary>
    protected virtual void OnFrame() { }

    /// <summary>Runs once a frame, after all frame callbacks, routines and delayed calls.</summary>
    protected virtual void OnLateFrame() { }

    /// <summary>Runs each time the component is switched off, also before it is destroyed.</summary>
    protected virtual void OnDisabled() { }

    /// <summary>Runs once before the component is destroyed, unless it was never created.</summary>
    protected virtual void OnDestroyed() { }

    /// <summary>Runs when the program ends, while all objects still exist.</summary>
    protected virtual void OnQuitting() { }

    /// <summary>Destroys this component only.</summary>
    public override void Destroy()
    {
        if (!Destroyed) Lifecycle.Destroy(this);
    }

    /// <summary>
    /// Starts a coroutine, which runs to its first yield inside this call. It ends with the object, not when the component is
    /// disabled.
    /// </summary>
    public Routine Run(IEnumerator<Wait> steps) => Toybox.Routines.Start(this, steps);

    /// <summary>Stops a routine and the one it waits for.</summary>
    public void Stop(Routine? routine)
    {
        if (routine is not null) routine.Stop();
    }

    /// <summary>Stops all routines of this component.</summary>
    public void StopAll() => Toybox.Routines.StopAll(this);

    /// <summary>Calls an operation after scaled seconds, in the next frame at the earliest.</summary>
    public void Later(Action operation, float seconds) => Repeat(operation, seconds, 0);

    /// <summary>Calls an operation after scaled seconds and then again and again; 0 between the calls means once.</summary>
    public void Repeat(Action operation, float first, float every)
    {
        if (!Destroyed) DelayedCalls.Add(this, operation, first, every);
    }

    /// <summary>Cancels all pending calls of one operation.</summary>
    public void CancelLater(Action operation) => DelayedCalls.Cancel(this, operation);

    /// <summary>Whether a delayed call of this operation is pending.</summary>
    public bool IsPending(Action operation) => DelayedCalls.IsPending(this, operation);

    public T? Get<T>() where T : class => GameObject.Get<T>();
    public T? GetInChildren<T>(bool inactive = false) where T : class => GameObject.GetInChildren<T>(inactive);
    public T? GetInParents<T>(bool inactive = false) where T : class => GameObject.GetInParents<T>(inactive);
    public List<T> GetAll<T>() where T : class => GameObject.GetAll<T>();
    public List<T> GetAllInChildren<T>(bool inactive = false) where T : class => GameObject.GetAllInChildren<T>(inactive);

    /// <summary>Called when the object's layer has changed.</summary>
    internal virtual void LayerChanged() { }

    /// <summary>Takes over state that copying the authored fields misses.</summary>
    protected virtual void CopiedFrom(Component source) { }

    // The engine calls through these, so that the callbacks can be "protected" everywhere.
    internal void TellAttached() => OnAttached();
    internal void TellCreated() => OnCreated();
    internal void TellEnabled() => OnEnabled();
    internal void TellStarted() => OnStarted();
    internal void TellStep() => OnStep();
    internal void TellFrame() => OnFrame();
    internal void TellLateFrame() => OnLateFrame();
    internal void TellDisabled() => OnDisabled();
    internal void TellDestroyed() => OnDestroyed();
    internal void TellQuitting() => OnQuitting();
    internal void TakeOver(Component source) => CopiedFrom(source);

    internal void TellLoaded()
    {
        if (toldLoaded) return;
        toldLoaded = true;
        SafeCall.Run(this, OnLoaded);
    }

    internal void MarkDestroyed()
    {
        Destroyed = true;
        EnableNumber = 0;
        Toybox.Routines.StopAll(this);
        DelayedCalls.CancelAll(this);
    }
}
