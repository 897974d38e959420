namespace Toybox;

/// <summary>Runs the lifecycle callbacks of components in order: attached, created, enabled; disabled, destroyed.</summary>
static class Lifecycle
{
    [KeptOnReset("empty lists to reuse")]
    static readonly Stack<List<Component>> Spare = new();

    static readonly List<GameObject> AwaitingRelease = [];
    static int dueForRelease;
    static long lastEnableNumber;

    /// <summary>
    /// Runs the callbacks of a tree that has become active. Each kind runs in the whole tree before the next kind begins.
    /// </summary>
    public static void Wake(GameObject root)
    {
        var components = RentList();
        Collect(root, components);
        Wake(components);
        ReturnList(components);
    }

    /// <summary>Wakes several new trees as if they were one.</summary>
    public static void Wake(List<GameObject> roots)
    {
        var components = RentList();
        foreach (var root in roots) Collect(root, components);
        Wake(components);
        ReturnList(components);
    }

    public static void Wake(Component component)
    {
        var components = RentList();
        components.Add(component);
        Wake(components);
        ReturnList(components);
    }

    static void Wake(List<Component> components)
    {
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            if (component.Attached || component.BeingDestroyed || !component.GameObject.Active) continue;
            component.Attached = true;
            SafeCall.Run(component, static c => c.TellAttached());
        }
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            if (component.Created || component.BeingDestroyed || !component.GameObject.Active) continue;
            component.Created = true;
            SafeCall.Run(component, static c => c.TellCreated());
        }
        for (var i = 0; i < components.Count; i++) UpdateEnabled(components[i]);
    }

    /// <summary>Runs a component's enable or disable callback, if its state has changed.</summary>
    public static void UpdateEnabled(Component component)
    {
        if (component.Running == component.ShouldRun) return;
        component.Running = !component.Running;
        if (component.Running)
        {
            component.EnableNumber = ++lastEnableNumber;
            CallbackLists.Add(component);
            SafeCall.Run(component, static c => c.TellEnabled());
        }
        else
        {
            component.EnableNumber = 0;
            SafeCall.Run(component, static c => c.TellDisabled());
        }
    }

    /// <summary>Disables all components below an object that has become inactive.</summary>
    public static void Sleep(GameObject root)
    {
        var components = RentList();
        Collect(root, components);
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            UpdateEnabled(component);
            if (!component.GameObject.Active) Routines.StopAll(component);
        }
        ReturnList(components);
    }

    /// <summary>Destroys one component; the rest of its object stays.</summary>
    public static void Destroy(Component component)
    {
        if (component.BeingDestroyed) return;
        if (component is Transform)
        {
            component.GameObject.Destroy();
            return;
        }
        RunDestroyCallbacks(component);
        component.MarkDestroyed();
        component.GameObject.RemoveComponent(component);
    }

    /// <summary>Runs a tree's destroy callbacks from the root down. Objects that a callback moves out of the tree live on.</summary>
    public static void RunDestroyCallbacks(GameObject thing)
    {
        thing.BeingDestroyed = true;
        // Callbacks may add components and destroy others, so this goes through copies of the list.
        var components = RentList();
        components.AddRange(thing.Components);
        foreach (var component in components) Disable(component);
        components.Clear();
        components.AddRange(thing.Components);
        foreach (var component in components) RunDestroyCallbacks(component);
        ReturnList(components);

        var transform = thing.Transform;
        for (var i = 0; i < transform.ChildCount; i++)
            if (transform.GetChild(i).GameObject is { BeingDestroyed: false } child) RunDestroyCallbacks(child);
    }

    static void Disable(Component component)
    {
        if (!component.Running) return;
        component.Running = false;
        component.EnableNumber = 0;
        SafeCall.Run(component, static c => c.TellDisabled());
    }

    /// <summary>Runs a component's destroy callback, once.</summary>
    public static void RunDestroyCallbacks(Component component)
    {
        Disable(component);
        if (component.BeingDestroyed) return;
        component.BeingDestroyed = true;
        if (component.Created) SafeCall.Run(component, static c => c.TellDestroyed());
    }

    /// <summary>
    /// Makes a destroyed object let go of its components, so that a forgotten reference does not keep a whole stage in memory. That
    /// happens only after the next complete physics step: the contacts that the object leaves are reported until then, and their
    /// receivers ask for its components.
    /// </summary>
    public static void ReleaseLater(GameObject thing) => AwaitingRelease.Add(thing);

    public static void EndStep()
    {
        for (var i = 0; i < dueForRelease; i++) AwaitingRelease[i].Components.Clear();
        AwaitingRelease.RemoveRange(0, dueForRelease);
        dueForRelease = AwaitingRelease.Count;
    }

    static void Collect(GameObject thing, List<Component> into)
    {
        into.AddRange(thing.Components);
        var transform = thing.Transform;
        for (var i = 0; i < transform.ChildCount; i++) Collect(transform.GetChild(i).GameObject, into);
    }

    static List<Component> RentList() => Spare.TryPop(out var list) ? list : new List<Component>(64);

    static void ReturnList(List<Component> list)
    {
        list.Clear();
        Spare.Push(list);
    }

    internal static void Reset()
    {
        AwaitingRelease.Clear();
        dueForRelease = 0;
        lastEnableNumber = 0;
    }
}
