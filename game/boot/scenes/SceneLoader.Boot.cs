/*
 * Starts two loads that the rest of the loader depends on: the stage list, through which keys
 * become stage data, and the default stage data, which fills in for whatever a stage leaves null.
 * Each load has a flag that is set before the request and cleared by its callback, and the polling
 * methods read those flags. DownloadScenes needs the list too, so it starts that load itself if
 * necessary and waits for it.
 */
using KZ.Data.Loading;
using KZ.UI.Utils;

namespace KZ.Core.Loading;

// Loads the stage list and the default stage data while the game starts.
partial class SceneLoader
{
    /// <summary>The stage list: a data cache that has the stages' data by key.</summary>
    public AssetReference? _sceneDataRef;

    public AssetReference? _defaultSceneRef;

    IDataCache? _sceneList;
    SceneData? _defaultSceneData;
    NetworkLoading? _networkLoader;
    bool _isSceneListLoading, _isDefaultSceneLoading;

    public void BeginAsyncLoading()
    {
        LoadSceneList();
        if (_defaultSceneData == null && !_isDefaultSceneLoading)
        {
            // Set before the request, since a callback that ran during the calls below would
            // otherwise have its reset overwritten, and the start would wait forever.
            _isDefaultSceneLoading = true;
            Resources.Release(_defaultSceneRef);
            var tracker = Resources.LoadLoadedAsset(_defaultSceneRef, null, out var data, OnDefaultSceneComplete);
            Resources.AnswerIfDone(tracker, data, OnDefaultSceneComplete);
        }
        // A repeated call keeps the same instance, and with it any session load that it is
        // tracking.
        Wire.NetworkManager.LoadSystem = _networkLoader ??= new NetworkLoading(this);
    }

    public List<object> GetAssetKeys() => [.. new[] { _sceneDataRef, _defaultSceneRef }.OfType<object>()];
    public bool HasFinishedAsyncLoading() => !_isSceneListLoading && !_isDefaultSceneLoading;
    /// <summary>
    /// Meaningful once BeginAsyncLoading has run. An asset of the wrong type counts as an error
    /// too, because the callbacks' casts turn it into null.
    /// </summary>
    public bool HasErrors() => HasFinishedAsyncLoading() && (_sceneList is null || _defaultSceneData == null);

    /// <summary>Downloads the data of all stages, during the first tenth of a part of the loading bar, and then their scenes.</summary>
    public IEnumerator<Wait> DownloadScenes(AssetsDownloader downloader, LoadingBar? loadBar, int startLoad, int endLoad)
    {
        LoadSceneList();
        while (_isSceneListLoading) yield return Wait.NextFrame;
        if (_sceneList is not { } list || downloader == null) yield break;
        var stages = Enumerable.Range(0, list.Count).Select(index => list[index]).OfType<AssetReference>().ToList();
        // Integer division: from 20 to 70 the stage data gets 20 to 25 and the scenes 25 to 70. A
        // span below 10 leaves the data no share.
        var scenesBegin = startLoad + (endLoad - startLoad) / 10;

        downloader.Reset();
        downloader.Assets.AddRange(stages);
        yield return Wait.For(downloader.Download(startLoad, scenesBegin));

        downloader.Reset();
        foreach (var (index, stage) in stages.Index())
        {
            var request = stage.Request<SceneData>();
            yield return Wait.For(request);
            if (request.Result == null) Log.Error($"Failed to load Scene data {index}");
            else downloader.Assets.AddRange(new[] { request.Result.SceneRef, request.Result.OverridesRef }.Where(IsValid)!);
            // The stage data was needed just for its two references, which the downloader now has.
            request.Release();
        }
        yield return Wait.For(downloader.Download(scenesBegin, endLoad));

        static bool IsValid(AssetReference? reference) => reference is { RuntimeKeyValid: true };
    }

    void LoadSceneList()
    {
        if (_sceneList is not null || _isSceneListLoading) return;
        _isSceneListLoading = true;
        Resources.Release(_sceneDataRef);
        var tracker = Resources.Load<Asset>(_sceneDataRef, null, out var data, OnSceneListComplete);
        Resources.AnswerIfDone(tracker, data, OnSceneListComplete);
    }

    /// <summary>
    /// A failed load leaves the list null with the flag cleared, so the next LoadSceneList call
    /// tries again.
    /// </summary>
    void OnSceneListComplete(AssetStatus status, AssetReference? item, object? data) =>
        (_sceneList, _isSceneListLoading) = (data as IDataCache, false);

    void OnDefaultSceneComplete(AssetStatus status, AssetReference? item, object? data) =>
        (_defaultSceneData, _isDefaultSceneLoading) = (data as SceneData, false);

    void ReleaseBootData()
    {
        Resources.Release(_sceneDataRef);
        Resources.Release(_defaultSceneRef);
    }
}
