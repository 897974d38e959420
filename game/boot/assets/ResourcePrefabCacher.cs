namespace KZ.Core;

/// <summary>Templates by path. Nothing fills it: whoever gets here lacks a template that should have been set, and the log says so.</summary>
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
