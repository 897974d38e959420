namespace Lumbervane.Common;

/// <summary>Looks for one of several components, and for components above an object.</summary>
public static class ComponentX
{
    /// <summary>The index of the first of the types that the object has, or -1.</summary>
    public static int GetFirstComponentTypePresent(this GameObject thisGo, out Component? component, params Type[] types) =>
        FirstPresent(thisGo, out component, types, static _ => true);

    public static int GetFirstComponentTypePresent(this Component thisComp, out Component? component, params Type[] types) =>
        thisComp.GameObject.GetFirstComponentTypePresent(out component, types);

    /// <summary>The same among the components that can be switched off, which all but the transform can.</summary>
    public static int GetFirstBehaviourTypePresent(this GameObject thisGo, out Component? behaviour, bool includeDisabled, params Type[] types) =>
        FirstPresent(thisGo, out behaviour, types, found => found is not Transform && (includeDisabled || found.Enabled));

    public static int GetFirstBehaviourTypePresent(this Component thisComp, out Component? behaviour, bool includeDisabled, params Type[] types) =>
        thisComp.GameObject.GetFirstBehaviourTypePresent(out behaviour, includeDisabled, types);

    /// <param name="depth">How many levels are looked at; 0 or less for all.</param>
    public static T? GetComponentInAscendant<T>(this GameObject go, bool includeSelf, int depth = 0) where T : Component
    {
        var level = includeSelf ? go.Transform : go.Transform.Parent;
        for (var seen = 0; level != null && (depth <= 0 || seen < depth); seen++, level = level.Parent)
            if (level.Get<T>() is { } found) return found;
        return null;
    }

    public static T? GetComponentInAscendant<T>(this Component comp, bool includeSelf, int depth = 0) where T : Component =>
        comp.GameObject.GetComponentInAscendant<T>(includeSelf, depth);

    static int FirstPresent(GameObject thing, out Component? component, Type[] types, Predicate<Component> counts)
    {
        for (var i = 0; i < types.Length; i++)
            if ((component = thing.Get(types[i])) != null && counts(component)) return i;
        component = null;
        return -1;
    }
}
