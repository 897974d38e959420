namespace Toybox;

/// <summary>Small shared assets that are there at once, by exact path. A missing one is null, without a log line: many are optional.</summary>
public static class BuiltIn
{
    static readonly Dictionary<string, Func<Asset?>> Builders = [];
    static readonly Dictionary<string, Asset> Made = [];

    /// <summary>Registers a builder, which runs at the first use. One that returns null is not called again.</summary>
    public static void Register(string path, Func<Asset?> build)
    {
        if (!Builders.TryAdd(path, build)) Log.Error($"The built-in \"{path}\" is registered twice.");
    }

    /// <summary>The asset at a path, or null when there is none of that kind.</summary>
    public static T? Get<T>(string path) where T : Asset
    {
        if (Made.TryGetValue(path, out var made) && made != null) return made as T;
        if (!Builders.TryGetValue(path, out var build)) return null;
        try
        {
            made = AssetOwner.Build(null, build);
            if (made == null)
            {
                Builders.Remove(path);
                return null;
            }
            made.TellLoaded();
            Made[path] = made;
            return made as T;
        }
        catch (Exception error)
        {
            Log.Error($"The built-in \"{path}\" could not be made. {error}");
            Builders.Remove(path);
            return null;
        }
    }

    /// <summary>The asset at a path without a registered builder; the first caller has it built.</summary>
    public static T Share<T>(string path, Func<T> build) where T : Asset
    {
        if (Made.TryGetValue(path, out var made) && made != null) return (T)made;
        var built = AssetOwner.Build(null, build);
        built.TellLoaded();
        Made[path] = built;
        return built;
    }

    /// <summary>All assets of a kind whose path begins with a folder, in the order of registration.</summary>
    public static List<T> All<T>(string folder) where T : Asset
    {
        var found = new List<T>();
        foreach (var path in Builders.Keys)
            if (path.StartsWith(folder, StringComparison.Ordinal) && Get<T>(path) is { } asset) found.Add(asset);
        return found;
    }

    internal static void Reset()
    {
        foreach (var asset in Made.Values) asset.Destroy();
        Made.Clear();
        Builders.Clear();
    }
}
