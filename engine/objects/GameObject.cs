namespace Toybox;

/// <summary>A thing in a scene: a name, a transform, and components in the order of adding.</summary>
public sealed class GameObject : EngineObject
{
    internal readonly List<Component> Components = [];

    /// <summary>Set before the destroy callbacks run; the object still exists until <see cref="Destroy"/> returns.</summary>
    internal bool BeingDestroyed;

    /// <summary>Marks the root of a tree that a recipe is building, or of a template's specimen: no callback runs in it.</summary>
    internal bool Dormant;

    internal Scene? OwnScene;

    bool activeSelf = true;
    int layer;

    /// <summary>Makes an object in the active scene, or below a parent; inside a recipe it waits until the recipe is done.</summary>
    public GameObject(string name, Transform? parent = null) : this(name, parent, new Transform()) { }

    internal GameObject(string name, Transform? parent, Transform transform)
    {
        Name = name;
        Transform = transform;
        transform.GameObject = this;
        transform.Attached = transform.Created = true;
        Components.Add(transform);
        if (parent != null)
        {
            transform.SetParent(parent, false);
        }
        else if (Recipe.Building)
        {
            Recipe.AddRoot(this);
        }
        else
        {
            Scenes.Active.Add(this);
            Active = true;
        }
    }

    public Transform Transform { get; }

    /// <summary>A label by which objects are found; empty unless set.</summary>
    public string Tag { get; set; } = "";

    /// <summary>One of 32 layers (see <see cref="Layers"/>); it decides what the object collides with and which cameras draw it.</summary>
    public int Layer
    {
        get => layer;
        set
        {
            ArgumentOutOfRangeException.ThrowIfNegative(value);
            ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual(value, Layers.Count);
            if (layer == value) return;
            layer = value;
            for (var i = 0; i < Components.Count; i++) Components[i].LayerChanged();
        }
    }

    /// <summary>The object's own switch, whatever is above it.</summary>
    public bool ActiveSelf => activeSelf;

    /// <summary>Whether the object and everything above it is switched on.</summary>
    public bool Active { get; private set; }

    /// <summary>The scene of the topmost object; null for a template's specimen.</summary>
    public Scene? Scene => Transform.Root.GameObject.OwnScene;

    /// <summary>The number of an <see cref="IPlaced"/> object in its scene, the same on every machine; 0 for all others.</summary>
    public int PlacementId { get; internal set; }

    /// <summary>The template that made this object, on the topmost object of its tree; null for others.</summary>
    public Template? Template { get; internal set; }

    /// <summary>Switches the object on or off; the components below get their callbacks at once.</summary>
    public void SetActive(bool active)
    {
        if (Destroyed || activeSelf == active) return;
        activeSelf = active;
        RefreshActive();
    }

    /// <summary>Sets the layer of the object and all below it.</summary>
    public void SetLayerBelow(int value)
    {
        Layer = value;
        for (var i = 0; i < Transform.ChildCount; i++) Transform.GetChild(i).GameObject.SetLayerBelow(value);
    }

    /// <summary>Adds a component; on an active object it is attached, created and enabled inside the call.</summary>
    public T Add<T>() where T : Component, new() => (T)Add(new T(), null);

    /// <summary>Adds a component that the caller fills before its first callback runs.</summary>
    public T Add<T>(Action<T> fill) where T : Component, new()
    {
        var component = new T();
        Add(component, () => fill(component));
        return component;
    }

    /// <summary>Adds a component by its type.</summary>
    public Component Add(Type type) => Add((Component)Activator.CreateInstance(type)!, null);

    internal Component Add(Component component, Action? fill)
    {
        if (Destroyed)
        {
            Log.Warning($"A {component.GetType().Name} was added to a destroyed object.", this);
            component.GameObject = this;
            component.MarkDestroyed();
            return component;
        }
        foreach (var need in component.Facts.Needs)
            if (!need.IsAbstract && Get(need) == null) Add(need);

        component.GameObject = this;
        Components.Add(component);
        fill?.Invoke();
        if (Transform.Root.GameObject.Dormant) return component;
        component.TellLoaded();
        if (Active) Lifecycle.Wake(component);
        return component;
    }

    /// <summary>The first component of a class or interface, or null.</summary>
    public T? Get<T>() where T : class
    {
        for (var i = 0; i < Components.Count; i++)
            if (Components[i] is T found) return found;
        return null;
    }

    public Component? Get(Type type)
    {
        for (var i = 0; i < Components.Count; i++)
            if (type.IsInstanceOfType(Components[i])) return Components[i];
        return null;
    }

    /// <summary>The first component on this object or below it, depth first; inactive objects are passed over unless asked for.</summary>
    public T? GetInChildren<T>(bool inactive = false) where T : class
    {
        if (!inactive && !Active) return null;
        if (Get<T>() is { } own) return own;
        for (var i = 0; i < Transform.ChildCount; i++)
            if (Transform.GetChild(i).GameObject.GetInChildren<T>(inactive) is { } found) return found;
        return null;
    }

    /// <summary>The first component on this object or above it.</summary>
    public T? GetInParents<T>(bool inactive = false) where T : class
    {
        for (var at = Transform; at is not null; at = at.Parent)
            if ((inactive || at.GameObject.Active) && at.GameObject.Get<T>() is { } found) return found;
        return null;
    }

    public List<T> GetAll<T>() where T : class
    {
        var found = new List<T>();
        GetAll(found);
        return found;
    }

    /// <summary>Adds the components of a kind to the caller's list, in the order of adding.</summary>
    public void GetAll<T>(List<T> into) where T : class
    {
        for (var i = 0; i < Components.Count; i++)
            if (Components[i] is T found) into.Add(found);
    }

    public List<T> GetAllInChildren<T>(bool inactive = false) where T : class
    {
        var found = new List<T>();
        GetAllInChildren(found, inactive);
        return found;
    }

    public void GetAllInChildren<T>(List<T> into, bool inactive = false) where T : class
    {
        if (!inactive && !Active) return;
        GetAll(into);
        for (var i = 0; i < Transform.ChildCount; i++) Transform.GetChild(i).GameObject.GetAllInChildren(into, inactive);
    }

    public List<T> GetAllInParents<T>(bool inactive = false) where T : class
    {
        var found = new List<T>();
        for (var at = Transform; at is not null; at = at.Parent)
            if (inactive || at.GameObject.Active) at.GameObject.GetAll(found);
        return found;
    }

    /// <summary>Keeps the whole tree of this object when scenes change.</summary>
    public void KeepAcrossScenes() => Scenes.Move(Transform.Root.GameObject, Scenes.Kept);

    /// <summary>Copies the live object as it was authored, under the same or another parent. See <see cref="Copier"/>.</summary>
    public GameObject Copy(Transform? parent = null) => Copier.Copy(this, parent != null ? parent : Transform.Parent);

    /// <summary>Destroys the object and all below it, inside the call.</summary>
    public override void Destroy()
    {
        if (Destroyed || BeingDestroyed) return;
        Lifecycle.RunDestroyCallbacks(this);
        MarkDestroyed();
        DestroyComponents();
        Transform.DetachFromParent();
        OwnScene?.Remove(this);
    }

    internal void RemoveComponent(Component component) => Components.Remove(component);

    /// <summary>Wakes a tree that a recipe has built: its components come to life as one.</summary>
    internal void EndDormancy()
    {
        Dormant = false;
        SetActiveBelow();
    }

    /// <summary>Recomputes <see cref="Active"/> after a switch or a parent has changed, and runs the tree's callbacks.</summary>
    internal void RefreshActive()
    {
        var active = ShouldBeActive;
        if (Active == active) return;
        SetActiveBelow();
        if (active) Lifecycle.Wake(this);
        else Lifecycle.Sleep(this);
    }

    bool ShouldBeActive => activeSelf && (Transform.Parent is { } parent ? parent.GameObject.Active : !Dormant);

    void SetActiveBelow()
    {
        var active = ShouldBeActive;
        if (Active == active) return;
        Active = active;
        for (var i = 0; i < Transform.ChildCount; i++) Transform.GetChild(i).GameObject.SetActiveBelow();
    }

    /// <summary>Marks the tree as destroyed: from now on nothing can be added to it or moved out of it.</summary>
    void MarkDestroyed()
    {
        Destroyed = true;
        Transform.MarkDestroyed();
        for (var i = 0; i < Transform.ChildCount; i++) Transform.GetChild(i).GameObject.MarkDestroyed();
    }

    void DestroyComponents()
    {
        for (var i = 0; i < Transform.ChildCount; i++) Transform.GetChild(i).GameObject.DestroyComponents();
        for (var i = 0; i < Components.Count; i++)
        {
            // A destroy callback may have added this component.
            Lifecycle.RunDestroyCallbacks(Components[i]);
            Components[i].MarkDestroyed();
        }
        Active = false;
        Lifecycle.ReleaseLater(this);
    }
}
