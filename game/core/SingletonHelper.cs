/// <summary>Finds components of which there should be exactly one.</summary>
public static class SingletonHelper
{
    /// <summary>The only active component of a type; null when there is none, or several.</summary>
    public static T? GetSingleton<T>(bool logError = true) where T : Component
    {
        // Some callers ask in every frame. When there is none, that must not allocate a list.
        if (!logError && Find.First<T>() == null) return null;
        var found = Find.All<T>();
        if (found.Count == 1) return found[0];
        if (logError && !Application.Quitting)
            Log.Error($"GetSingleton<{typeof(T).Name}>() Failed: [{found.Count}] - {string.Join(", ", found.Select(static one => one.GameObject.Name))}");
        return null;
    }

    public static List<T> FindObjectsOfType<T>() where T : Component => Find.All<T>();

    /// <summary>Like <see cref="FindObjectsOfType{T}"/>, but with those on inactive objects.</summary>
    public static List<T> FindObjectsOfTypeAll<T>() where T : Component => Find.All<T>(inactive: true);
}
