/*
 * Keeps one counted request to Resources for an asset: LoadData queues its action and starts the
 * load, OnLoaded stores the outcome and runs the queue, and Release gives the request back.
 */
using KZ.Core;

namespace KZ.Data.Loading;

/// <summary>Holds a single asset.</summary>
public sealed class ResourceObject(string? key, AssetReference? assetsCache, ResourceLoadType loadType = ResourceLoadType.ObjectTemplate)
{
    Action? OnLoadedFinished;
    bool held, loading;

    public string? Key => key;
    public AssetReference? AssetsCache => assetsCache;
    public object? Data { get; private set; }
    public bool Loaded => Data is not null;
    public AssetStatus Status { get; set; }

    /// <summary>Loads the asset, or tries again after a failure. If it is loaded already, only the action is called.</summary>
    public void LoadData(Action? onComplete = null)
    {
        OnLoadedFinished += onComplete;
        if (loading) return;
        if (Loaded || loadType == ResourceLoadType.None)
        {
            // With load type None this reports success with null data, so Loaded stays false.
            OnLoaded(AssetStatus.Succeeded, assetsCache, Data);
            return;
        }
        // A failed attempt still holds its request; without this, each retry would add a count
        // that one Release can't undo.
        Release();
        Status = AssetStatus.None;
        var tracker = loadType == ResourceLoadType.ObjectTemplate
            ? Resources.Load<Template>(assetsCache, key, out var data, OnLoaded)
            : Resources.Load<Asset>(assetsCache, key, out data, OnLoaded);
        // Set before the answer, because OnLoaded may run inside it and must have the last word on
        // loading.
        held = loading = tracker is not null;
        Resources.AnswerIfDone(tracker, data, OnLoaded);
    }

    public void OnLoaded(AssetStatus status, AssetReference? item, object? data)
    {
        Data = data;
        Status = status;
        loading = false;
        var waiting = OnLoadedFinished;
        // Emptied first, so that an action that calls LoadData again isn't run twice.
        OnLoadedFinished = null;
        waiting?.Invoke();
    }

    public void Release()
    {
        // A repeated release would otherwise take away another requester's count.
        if (!held) return;
        held = false;
        Data = null;
        Resources.Release(assetsCache);
    }

    public void Unload() => Release();
}
