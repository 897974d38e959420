using KZ.Core;

namespace KZ.Data.Loading;

/// <summary>Holds one <see cref="AddressableDataCache"/> and answers lookups from it. The first lookup starts the load.</summary>
public abstract class CacheHolder : IDataCache, ILoadedAsset
{
    ICompleteTracker? _loadProgress;
    Action? OnLoadedFinished;
    bool held;

    /// <summary>The key of the cache's item in <see cref="Resources"/>.</summary>
    public string? Key { get; set; }

    /// <summary>The loaded cache, or null; asking starts nothing.</summary>
    public IDataCache? Cache { get; private set; }

    public bool Loading { get; private set; }
    public AssetStatus Status { get; private set; }
    public bool IsDone => Status != AssetStatus.None;
    public float PercentComplete => IsDone ? 1 : _loadProgress?.PercentComplete ?? 0;
    public int Count => Cache?.Count ?? 0;

    /// <summary>What of it could not be loaded, or null.</summary>
    public string? FailedKey => Status == AssetStatus.Failed ? Name : Cache is AddressableDataCache cache ? cache.FailedKey : null;

    public AssetReference? this[string? key] => Requested?[key];
    public AssetReference? this[int index] => Requested?[index];

    private protected abstract string Name { get; }

    IDataCache? Requested
    {
        get
        {
            if (!IsDone) LoadData();
            return Cache;
        }
    }

    public T? GetData<T>(int index) where T : class => Requested?.GetData<T>(index);
    public T? GetData<T>(string? key) where T : class => Requested?.GetData<T>(key);

    /// <summary>Loads the cache, or again what has failed of it. An action given while it loads is dropped.</summary>
    public void LoadData(Action? onComplete = null)
    {
        if (Loading) return;
        if (IsDone && FailedKey is null)
        {
            onComplete?.Invoke();
            return;
        }
        Status = AssetStatus.None;
        Loading = true;
        OnLoadedFinished = onComplete;
        _loadProgress = Request(out var data, OnLoaded);
        // The request of the attempt before goes only now, so that what did load stays.
        Release();
        held = _loadProgress is not null;
        Resources.AnswerIfDone(_loadProgress, data, OnLoaded);
    }

    /// <summary>Gives the cache back; don't read it afterwards.</summary>
    public void Release()
    {
        if (!held) return;
        held = false;
        GiveBack();
    }

    public void Unload() => Release();

    private protected abstract ICompleteTracker? Request(out object? data, Resources.OnLoaded onLoaded);
    private protected abstract void GiveBack();

    void OnLoaded(AssetStatus status, AssetReference? item, object? data)
    {
        Cache = data as IDataCache;
        Status = Cache is null ? AssetStatus.Failed : status;
        Loading = false;
        _loadProgress = null;
        var waiting = OnLoadedFinished;
        OnLoadedFinished = null;
        waiting?.Invoke();
    }
}
