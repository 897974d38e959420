using KZ.Core;

namespace KZ.Data.Loading;

/// <summary>Holds an <see cref="AddressableDataCache"/> and looks assets up in it. The first look-up starts to load it.</summary>
public abstract class CacheHolder : IDataCache, ILoadedAsset
{
    ICompleteTracker? _loadProgress;
    Action? OnLoadedFinished;
    bool held;

    /// <summary>The key of the cache's item in <see cref="Resources"/>.</summary>
    public string? Key { get; set; }

    /// <summary>The loaded cache, or null. Reading this starts no load.</summary>
    public IDataCache? Cache { get; private set; }

    public bool Loading { get; private set; }
    public AssetStatus Status { get; private set; }
    public bool IsDone => Status != AssetStatus.None;
    public float PercentComplete => IsDone ? 1 : _loadProgress?.PercentComplete ?? 0;
    public int Count => Cache?.Count ?? 0;

    /// <summary>The key of a part that could not be loaded, or null.</summary>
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

    /// <summary>Loads the cache, or the parts of it that failed before. An action that is passed during a load is ignored.</summary>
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
        // The previous attempt's request is released only now, so that its loaded assets are kept.
        Release();
        held = _loadProgress is not null;
        Resources.AnswerIfDone(_loadProgress, data, OnLoaded);
    }

    /// <summary>Releases the cache, which must not be read afterwards.</summary>
    public void Release()
    {
        if (!held) return;
        held = false;
        ReleaseCache();
    }

    public void Unload() => Release();

    private protected abstract ICompleteTracker? Request(out object? data, Resources.OnLoaded onLoaded);
    private protected abstract void ReleaseCache();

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
