using System.Reflection;

namespace Utils;

/// <summary>Removes components from objects, and copies components between objects.</summary>
public static class ComponentUtils
{
    /// <summary>Destroys every component except the <see cref="Transform"/> and those of exactly these types.</summary>
    public static void RemoveAllExcept(GameObject target, IReadOnlyCollection<Type> whitelist)
    {
        var components = target.GetAll<Component>();
        for (var i = components.Count - 1; i >= 0; i--)
            if (components[i] is not Transform && !whitelist.Contains(components[i].GetType())) components[i].Destroy();
    }

    public static void RemoveAll<T>(GameObject target) where T : Component
    {
        foreach (var component in target.GetAll<T>()) component.Destroy();
    }

    /// <summary>Copies every component of one object to another, where they replace those of the same types.</summary>
    /// <remarks>An existing <see cref="Body"/> is not replaced but takes over the values.</remarks>
    public static void CopyComponentsFrom(GameObject to, GameObject? from)
    {
        if (from == null)
        {
            Log.Error("CopyComponentsFrom: the object to copy from is null");
            return;
        }
        foreach (var component in from.GetAll<Component>())
        {
            if (component is Transform) continue;
            if (component is Body && to.Get<Body>() is { } body)
            {
                GetCopyOf(body, component);
                continue;
            }
            foreach (var old in to.GetAll<Component>())
                if (old.GetType() == component.GetType()) old.Destroy();
            AddComponent(to, component);
        }
    }

    /// <summary>Adds a copy of a component to another object. Joints can be copied too.</summary>
    public static T AddComponent<T>(GameObject go, T toAdd) where T : Component => (T)Copier.CopyTo(toAdd, go);

    /// <summary>Copies the authored values of another component, and returns the changed one; null when their types differ.</summary>
    public static T? GetCopyOf<T>(T comp, Component other) where T : Component
    {
        if (comp.GetType() != other.GetType()) return null;
        Copier.CopyValues(other, comp);
        return comp;
    }

    /// <summary>The public instance properties of a type. For an interface, inherited ones come first.</summary>
    public static PropertyInfo[] GetPublicProperties(Type type)
    {
        const BindingFlags open = BindingFlags.Public | BindingFlags.Instance;
        if (!type.IsInterface) return type.GetProperties(open);
        var properties = new List<PropertyInfo>();
        List<Type> interfaces = [type];
        for (var i = 0; i < interfaces.Count; i++)
        {
            interfaces.AddRange([.. interfaces[i].GetInterfaces().Except(interfaces)]);
            properties.InsertRange(0, [.. interfaces[i].GetProperties(open).Except(properties)]);
        }
        return [.. properties];
    }
}
