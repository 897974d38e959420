/// <summary>Searches in trees of objects.</summary>
public static class HierarchyTools
{
    /// <summary>The first component of a type on the object or below it, depth first; inactive objects count too.</summary>
    public static T? FindComponentInTree<T>(GameObject objRoot) where T : Component => objRoot.GetInChildren<T>(inactive: true);
}
