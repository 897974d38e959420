using System.Reflection;

namespace Toybox;

/// <summary>Assets that are slow to make, shared by key among the scenes that asked for them and dropped with the last of these.</summary>
public static class SceneAssets
{
    static readonly Dictionary<string, Entry> Entries = [];

    sealed class Entry(MethodInfo builder)
    {
        public readonly MethodInfo Builder = builder;
        public readonly HashSet<AssetOwner?> Holders = [];
        public AssetOwner? Owner;
        public Asset? Asset;
    }

    /// <summary>The asset of a key, built if no scene holds it. The scene being built holds it from now on, else the active one.</summary>
    /// <remarks>A second builder under one key is an error; it gets an asset of its own.</remarks>
    public static T Share<T>(string key, Func<T> build) where T : Asset
    {
        if (!Entries.TryGetValue(key, out var entry)) Entries[key] = entry = new Entry(build.Method);
        if (entry.Builder != build.Method)
        {
            Log.Error($"Two different things are made under the name \"{key}\".");
            return build();
        }
        if (entry.Asset == null)
        {
            entry.Asset = AssetOwner.Build(entry.Owner = new AssetOwner(), build);
            entry.Asset.TellLoaded();
        }
        entry.Holders.Add(AssetOwner.Current);
        return (T)entry.Asset;
    }

    /// <summary>Releases what an owner holds, and drops the assets that nobody else holds.</summary>
    internal static void Release(AssetOwner holder)
    {
        foreach (var entry in Entries.Values)
        {
            if (!entry.Holders.Remove(holder) || entry.Holders.Count > 0) continue;
            entry.Asset = null;
            entry.Owner!.End();
        }
    }

    internal static void Reset() => Entries.Clear();
}
