/*
 * Uses the one Key for name, request and release, so what is released is what was asked for;
 * without a key the name is empty.
 */
using KZ.Core;

namespace KZ.Data.Loading;

/// <summary>A data cache that is loaded by its key.</summary>
public sealed class StringResourceCache : CacheHolder
{
    public StringResourceCache(string? key = null) => Key = key;

    private protected override string Name => Key ?? "";

    private protected override ICompleteTracker? Request(out object? data, Resources.OnLoaded onLoaded) =>
        Resources.LoadLoadedAsset(Key, out data, onLoaded);

    private protected override void ReleaseCache() => Resources.Release(Key);
}
