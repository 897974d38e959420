using KZ.Data.Loading;

namespace KZ.Core;

/// <summary>
/// Loads the game's assets from the store with reference counting: each asset is loaded once, and held until every requester releases it.
/// </summary>
/// <remarks>
/// Read the status of the returned tracker at once. <see cref="AssetStatus.None"/> means that the callback will come; any other means
/// that it will not, and that <c>data</c> is final. A request for something that has failed tries it again.
/// </remarks>
public static partial class Resources
{
    public delegate void OnLoaded(AssetStatus status, AssetReference? item, object? data);

    static readonly List<LoadItem> _assetList = [];
    static int _loading;

    /// <summary>Whether any load is in progress.</summary>
    public static bool Loading => _loading > 0;

    /// <summary>Makes a routine wait until no load is in progress.</summary>
    public static Wait WaitForLoad => Wait.Until(static () => !Loading);

    /// <summary>The progress of all assets together, from 0 to 1.</summary>
    public static float LoadPercent =>
        _assetList.Count == 0 ? 1 : _assetList.Sum(static item => item.IsDone ? 1 : item.PercentComplete) / _assetList.Count;

    public static IReadOnlyList<LoadItem> DebugRawAssets => _assetList;

    /// <summary>The key of the first asset that is held and could not be loaded, or null.</summary>
    public static string? FailedKey => _assetList.Select(static item => item.FailedKey).FirstOrDefault(static key => key is not null);

    public static ICompleteTracker? Load<T>(string? key, out object? data, OnLoaded? onLoaded) where T : Asset =>
        ByKey<LoadObject<T>>(key, out data, onLoaded);

    /// <summary>Loads by reference. The key only names the asset for later look-ups.</summary>
    public static ICompleteTracker? Load<T>(AssetReference? reference, string? key, out object? data, OnLoaded? onLoaded) where T : Asset =>
        ByReference<LoadObject<T>>(reference, key, out data, onLoaded);

    /// <summary>Loads an asset together with what its own <see cref="ILoadedAsset.LoadData"/> loads.</summary>
    public static ICompleteTracker? LoadLoadedAsset(string? key, out object? data, OnLoaded? onLoaded) =>
        ByKey<LoadLoadedItem>(key, out data, onLoaded);

    public static ICompleteTracker? LoadLoadedAsset(AssetReference? reference, string? key, out object? data, OnLoaded? onLoaded) =>
        ByReference<LoadLoadedItem>(reference, key, out data, onLoaded);

    /// <summary>Releases a request; the last release unloads the asset. Unknown keys are ignored.</summary>
    public static void Release(string? key) => RemoveReference(FindByKey(key));

    public static void Release(AssetReference? reference) => RemoveReference(FindByReference(reference));

    public static object? Get(string? key) => FindByKey(key)?.Result;
    public static AssetReference? GetRef(string? key) => FindByKey(key)?.Reference;
    public static IDataCache? GetCache(string? key) => Get(key) as IDataCache;

    public static LoadItem? FindByKey(string? key) => key is null ? null : _assetList.Find(item => item.Key == key);

    public static LoadItem? FindByReference(AssetReference? reference) =>
        reference is null ? null : _assetList.Find(item => item.Reference?.Id == reference.Id);

    /// <summary>Unloads all assets, even if they are still held.</summary>
    public static void Purge()
    {
        // Unloading an asset may release others.
        while (_assetList.Count > 0) Drop(_assetList[^1]);
    }

    /// <summary>
    /// Calls the callback of a request that has already ended or was refused, for requesters that want an answer in every case.
    /// </summary>
    internal static void AnswerIfDone(ICompleteTracker? tracker, object? data, OnLoaded onLoaded)
    {
        if (tracker is not { Status: AssetStatus.None }) onLoaded(tracker?.Status ?? AssetStatus.Failed, null, data);
    }

    static LoadItem? ByKey<TItem>(string? key, out object? data, OnLoaded? onLoaded) where TItem : LoadItem, new()
    {
        data = null;
        if (key is not null) return AddReference(FindByKey(key) ?? Enter(new TItem { Key = key }), out data, onLoaded);
        DebugLogger.LogI("[RESOURCE] Load: Skipped given null key");
        return null;
    }

    static LoadItem? ByReference<TItem>(AssetReference? reference, string? key, out object? data, OnLoaded? onLoaded)
        where TItem : LoadItem, new()
    {
        data = null;
        if (FindByReference(reference) is { } item) return AddReference(item, out data, onLoaded);
        if (reference is { RuntimeKeyValid: true })
            return AddReference(Enter(new TItem { Key = key, Reference = reference }), out data, onLoaded);
        DebugLogger.LogE("[RESOURCE] Load: Runtime key is not valid | {0} | {1}", reference?.Id, reference?.SubObject);
        return null;
    }

    static LoadItem Enter(LoadItem item)
    {
        _assetList.Add(item);
        return item;
    }

    static LoadItem AddReference(LoadItem item, out object? data, OnLoaded? onLoaded)
    {
        if (++item.References == 1 || item.FailedKey is not null) StartItem(item);
        data = item.IsDone ? item.Result : null;
        if (!item.IsDone) item.Await(onLoaded);
        return item;
    }

    static void StartItem(LoadItem item)
    {
        // Added first, so that <see cref="Loading"/> is up to date when the requesters are called.
        item.Await(OnItemLoaded);
        _loading++;
        item.Start();
        DebugLogger.LogI("[RESOURCE] Load: Started | {0} | {1}", item.Name, _loading);
    }

    static void OnItemLoaded(AssetStatus status, AssetReference? item, object? data)
    {
        _loading--;
        DebugLogger.LogI("[RESOURCE] OnItemLoaded: Completed | {0} | {1} | Waiting: {2}", item?.RuntimeKey, item?.SubObject, _loading);
    }

    static void RemoveReference(LoadItem? item)
    {
        if (item is not null && --item.References <= 0) Drop(item);
    }

    // The item leaves the list first, so that a callback that requests the asset again gets a new item.
    static void Drop(LoadItem item)
    {
        _assetList.Remove(item);
        item.References = 0;
        item.Unload();
    }

    internal static void ResetStatics()
    {
        Purge();
        _loading = 0;
    }
}
