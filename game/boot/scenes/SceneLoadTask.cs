using KZ.Data.Loading;

namespace KZ.Core.Loading;

/// <summary>Loads a stage: its data first, then its scene, which can stay inactive until <see cref="ActivateScene"/>.</summary>
/// <param name="onComplete">Called once, when the scene has loaded or the task has failed, but not if the task is cancelled.</param>
public sealed class SceneLoadTask(SceneLoadTask.OnLoaded? onComplete, LoadMode loadMode, bool activateOnLoad, int priority = 100)
    : ICompleteTracker
{
    public delegate void OnLoaded(SceneLoadTask task);

    enum Source { Scene, StageData, ProgramMap, CatalogueMap }

    Source source;
    OnLoaded? _onComplete = onComplete;
    ICompleteTracker? _dataLoading;
    SceneLoad? _sceneLoading;
    Action? releaseData;

    /// <summary>Has no effect: scenes load in the order in which they were requested.</summary>
    public int Priority => priority;

    /// <summary>A success means that the scene is active.</summary>
    public AssetStatus Status { get; private set; }

    public bool IsDone => Status != AssetStatus.None;

    /// <summary>The stage's data; null until it has loaded.</summary>
    public SceneData? SceneData { get; private set; }

    public bool Loading => !IsDone && _sceneLoading is not { Waiting: true };
    public bool NeedsActivated => !IsDone && _sceneLoading is { Waiting: true, Activate: false };
    public bool Activated => Status == AssetStatus.Succeeded;

    public float PercentComplete
    {
        get
        {
            if (IsDone) return 1;
            // The engine reports 0.9 while the scene waits for its activation, which then takes one frame.
            var scene = Math.Min((_sceneLoading?.Progress ?? 0) / 0.9f, 1);
            var data = SceneData != null ? 1 : _dataLoading?.PercentComplete ?? 0;
            return source switch
            {
                Source.ProgramMap => scene * (_sceneLoading is { Activate: true } ? 0.95f : 0.5f),
                Source.StageData => (data + scene) / (activateOnLoad ? 2 : 3),
                Source.Scene => scene / 2,
                _ => scene,
            };
        }
    }

    /// <summary>The scene, once it is active.</summary>
    internal Scene? Scene { get => field ?? _sceneLoading?.Scene; init; }

    /// <summary>Loads stage data, which <see cref="Resources"/> then has under the key, and the scene that it refers to.</summary>
    public void LoadSceneWithData(AssetReference dataRef, string key)
    {
        source = Source.StageData;
        _dataLoading = Resources.LoadLoadedAsset(dataRef, key, out var data, OnDataLoaded);
        if (_dataLoading is not null) releaseData = () => Resources.Release(dataRef);
        Resources.AnswerIfDone(_dataLoading, data, OnDataLoaded);
    }

    /// <summary>Loads an extra map: its stage data, then its scene from the program or from its content catalogue.</summary>
    public void LoadCustomMap(KZCustomMaps.Map map)
    {
        source = map.editorScenePath != "" && Scenes.Known(map.editorScenePath) ? Source.ProgramMap : Source.CatalogueMap;
        SceneData = map.sceneData;
        if (SceneData == null)
        {
            LoadMapScene(map);
            return;
        }
        releaseData = SceneData.RemoveUser;
        SceneData.AddUser(() => LoadMapScene(map));
    }

    /// <summary>Loads a scene without stage data.</summary>
    public void LoadScene(AssetReference sceneRef) => Follow(Scenes.Load(sceneRef, loadMode, activateOnLoad));

    /// <summary>Activates a scene that has loaded and waits for it. Ignored in any other state.</summary>
    public void ActivateScene()
    {
        if (NeedsActivated) _sceneLoading!.Activate = true;
        else DebugLogger.LogE("[SCENE] ActivateScene: Blocked | Loading: {0} | AutoOnLoad: {1}", Loading, activateOnLoad);
    }

    /// <summary>Releases the stage data, and cancels a load in progress.</summary>
    internal void Release()
    {
        _onComplete = null;
        if (!IsDone) Status = AssetStatus.Failed;
        _sceneLoading?.Cancel();
        var release = releaseData;
        releaseData = null;
        release?.Invoke();
    }

    void OnDataLoaded(AssetStatus status, AssetReference? item, object? data)
    {
        if (IsDone) return;
        SceneData = data as SceneData;
        if (SceneData == null || SceneData.SceneRef is null) End(AssetStatus.Failed);
        else if (Scene is not null) End(AssetStatus.Succeeded);
        else LoadScene(SceneData.SceneRef);
    }

    void LoadMapScene(KZCustomMaps.Map map)
    {
        if (IsDone) return;
        if (source == Source.ProgramMap)
        {
            Follow(Scenes.Load(map.editorScenePath, loadMode, activateOnLoad));
            return;
        }
        ContentCatalogue.Load(map.modCatalog.Replace('\\', '/'), catalogue =>
        {
            if (IsDone) return;
            if (catalogue.SceneOf(map.modSceneKey) is { } scene)
            {
                Follow(Scenes.Load(scene, loadMode, activateOnLoad));
                return;
            }
            DebugLogger.LogE("[SCENE] LoadCustomMap: catalogo no cargado {0}", map.modCatalog);
            End(AssetStatus.Failed);
        });
    }

    void Follow(SceneLoad load)
    {
        _sceneLoading = load;
        if (!activateOnLoad) load.Prepared += _ => Report();
        load.Completed += _ => End(load.Failed ? AssetStatus.Failed : AssetStatus.Succeeded);
    }

    void End(AssetStatus status)
    {
        Status = status;
        Report();
        if (status == AssetStatus.Failed) Release();
    }

    void Report()
    {
        var report = _onComplete;
        _onComplete = null;
        report?.Invoke(this);
    }
}
