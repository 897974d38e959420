namespace Bootstrap;

/// <summary>Adds the components that a part of the game needs, and can remove them again.</summary>
public abstract class Bootstrapper : Component
{
    /// <summary>Runs <see cref="Bootstrap()"/> again after every scene load.</summary>
    public bool BootstrapOnSceneChange;

    protected abstract void Bootstrap();

    /// <summary>Returns the component of a type on this object, and adds it if it is missing. In reverse, it is removed.</summary>
    protected T? Bootstrap<T>(bool reverse = false) where T : Component, new()
    {
        if (!reverse) return Get<T>() is { } present ? present : GameObject.Add<T>();
        Unbootstrap<T>();
        return null;
    }

    /// <summary>Removes a component, unless another one on the object needs it.</summary>
    protected void Unbootstrap<T>() where T : Component
    {
        if (Get<T>() is { } present && !IsRequiredByOthers(present)) present.Destroy();
    }

    /// <summary>Whether another component on the same object needs this one.</summary>
    public static bool IsRequiredByOthers(Component component)
    {
        foreach (var other in component.GetAll<Component>())
            if (other != component && NeedsAttribute.Of(other.GetType()).Any(need => need.IsInstanceOfType(component))) return true;
        return false;
    }

    protected override void OnCreated() => Bootstrap();
    protected override void OnEnabled() => Scenes.Loaded += OnSceneLoaded;
    protected override void OnDisabled() => Scenes.Loaded -= OnSceneLoaded;

    void OnSceneLoaded(Scene scene, LoadMode mode)
    {
        if (BootstrapOnSceneChange) Bootstrap();
    }
}
