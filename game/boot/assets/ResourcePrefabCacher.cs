namespace KZ.Core;

/// <summary>
/// A table of templates by path, which nothing fills. Every look-up logs an error: it means that a template was never assigned.
/// </summary>
public static class ResourcePrefabCacher
{
    public static Dictionary<string, Template?> PrefabCacheList { get; } = [];

    public static Template? GetPrefab(string path)
    {
        Log.Error("[RESOURCE] ERROR GETPREFAB: " + path);
        PrefabCacheList.TryAdd(path, null);
        return PrefabCacheList[path];
    }

    internal static void ResetStatics() => PrefabCacheList.Clear();
}
