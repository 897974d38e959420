namespace KZ.Data.Loading;

/// <summary>A list of assets under keys, which ignore case. All of them are loaded together.</summary>
public sealed class AddressableDataCache(params IEnumerable<AddressableDataCache.AssetData> assets) : Asset, IDataCache, ILoadedAsset
{
    /// <summary>An asset of the cache, with its key.</summary>
    public sealed class AssetData(string? key, AssetReference asset, ResourceLoadType loadType = ResourceLoadType.DataAsset)
    {
        AssetRequest? _process;

        public AssetReference Asset => asset;
        public string? Key => key;

        /// <summary>The loaded asset, or null.</summary>
        public object? Cache => _process?.Asset;

        internal bool Failed => _process is { Status: AssetStatus.Failed };
        internal bool NeedsLoad => loadType != ResourceLoadType.None && Cache is null;
        internal float Fraction => _process?.Fraction ?? 0;

        internal void Load(Action<AssetData> onComplete)
        {
            Release();
            _process = loadType == ResourceLoadType.ObjectTemplate ? asset.Request<Template>() : asset.Request<Asset>();
            _process.Completed += _ => onComplete(this);
        }

        internal void Release()
        {
            _process?.Release();
            _process = null;
        }
    }

    readonly List<AssetData> _assets = [.. assets];
    readonly List<AssetData> _loading = [];
    int _loadTotal;
    bool _unload;
    Action? _onCompleteLoading;

    public int Count => _assets.Count;
    public bool IsDone { get; private set; }
    public bool Loading => !IsDone;

    /// <summary>Always a success once loading has ended; entries that failed are found through <see cref="FailedKey"/>.</summary>
    public AssetStatus Status => IsDone ? AssetStatus.Succeeded : AssetStatus.None;

    /// <summary>The first entry that could not be loaded, or null. The next <see cref="LoadData"/> tries failed entries again.</summary>
    public string? FailedKey => _assets.Find(static entry => entry.Failed) is { } failed ? failed.Asset.RuntimeKey ?? failed.Key ?? Name : null;

    public float PercentComplete =>
        _loading.Count == 0 ? 1 : (_loadTotal - _loading.Count + _loading.Sum(static entry => entry.Fraction)) / _loadTotal;

    public AssetReference? this[string? key] => Find(key)?.Asset;
    public AssetReference? this[int index] => _assets.ElementAtOrDefault(index)?.Asset;

    /// <summary>Creates a cache of all assets with a label, each under its own key.</summary>
    public static AddressableDataCache OfLabel(string label) =>
        new(Assets.KeysOf(label).Select(static key => new AssetData(key, new AssetReference(key)))) { Name = label };

    public T? GetData<T>(int index) where T : class => _assets.ElementAtOrDefault(index)?.Cache as T;
    public T? GetData<T>(string? key) where T : class => Find(key)?.Cache as T;

    /// <summary>Finds the entry of a key. An entry without a key ends the search.</summary>
    public AssetData? Find(string? key)
    {
        foreach (var entry in _assets)
        {
            if (entry.Key is null) break;
            if (entry.Key.Equals(key, StringComparison.OrdinalIgnoreCase)) return entry;
        }
        return null;
    }

    public void LoadData(Action? onComplete = null)
    {
        _onCompleteLoading += onComplete;
        _unload = false;
        if (_loading.Count > 0) return;
        IsDone = false;
        _loading.AddRange(_assets.Where(static entry => entry.NeedsLoad));
        _loadTotal = _loading.Count;
        DebugLogger.LogI("[ADDRESSABLEDATACACHE] LoadData: Check loads | Name: {0} | Count: {1}", Name, Count);
        foreach (var entry in _loading) entry.Load(LoadCompleteMark);
        if (_loading.Count == 0) Finish();
    }

    /// <summary>Releases the assets. A load in progress ends first.</summary>
    public void Unload()
    {
        _unload = true;
        if (_loading.Count > 0)
        {
            if (!Application.Quitting) LogLV.LogFormatE("[ADDRESSABLEDATACACHE] Unload: Blocked unload as loading | Cache: {0}", Name);
            return;
        }
        DebugLogger.LogI("[ADDRESSABLEDATACACHE] Unload: Unloading | Cache: {0}", Name);
        foreach (var entry in _assets) entry.Release();
        IsDone = false;
    }

    public override string ToString() => $"{base.ToString()}[{Count}|{PercentComplete}";

    void LoadCompleteMark(AssetData entry)
    {
        DebugLogger.LogI("[ADDRESSABLEDATACACHE] LoadCompleteMark: Finished | Key: {0} | Ref: {1} | Count: {2}", entry.Key, entry.Asset, _loading.Count);
        if (_loading.Remove(entry) && _loading.Count == 0) Finish();
    }

    void Finish()
    {
        IsDone = true;
        var waiting = _onCompleteLoading;
        _onCompleteLoading = null;
        SafeCall.Raise(waiting);
        if (_unload) Unload();
    }
}
