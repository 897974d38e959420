using KZ.Core;

namespace KZ.Data.Loading;

/// <summary>Holds a data cache that is loaded by reference.</summary>
public sealed class ResourceCache : CacheHolder
{
    public ResourceCache(string? key, AssetReference? assetsCache) => (Key, AssetsCache) = (key, assetsCache);

    /// <summary>Uses the data cache that the asset store has under this key.</summary>
    public ResourceCache(string key) : this(key, new AssetReference(key)) { }

    public AssetReference? AssetsCache { get; }

    private protected override string Name => AssetsCache?.RuntimeKey ?? Key ?? "";

    private protected override ICompleteTracker? Request(out object? data, Resources.OnLoaded onLoaded) =>
        Resources.LoadLoadedAsset(AssetsCache, Key, out data, onLoaded);

    private protected override void ReleaseCache() => Resources.Release(AssetsCache);
}
