using Audio;
using KZ.Data.Loading;
using KZ.Game.Data;
using KZ.Networking.Utils;
using KZ.Networking.Utils.Spawn;
using KZ.Setup;

namespace KZ.Core.Loading;

/// <summary>Loads stages and the menu by key, and gives access to the data of the current stage.</summary>
public sealed partial class SceneLoader : Component, IAsyncResourceLoader
{
    /// <summary>Loads in progress and those whose scenes are open. Each holds its stage's data.</summary>
    readonly List<SceneLoadTask> tasks = [];

    SceneData? _sceneData;

    /// <summary>Raised when the current stage data has changed. The stage's scene may not be active yet.</summary>
    public static event Action? OnSceneDataLoaded;

    /// <summary>The key of the load that was started last, as the stage list spells it.</summary>
    public string CurrentKey { get; private set; } = "";

    /// <summary><see cref="CurrentKey"/> in lower case.</summary>
    public string CurrentScene { get; private set; } = "";

    public AssetReference? SceneRef => _sceneData.Live()?.SceneRef;

    // Data of the current stage or, where that has none, the default stage data.
    public SpawnList? SpawnList => Pick(static data => data.SpawnList);
    public SpawnPatternCarrier? SpawnPattern => Pick(static data => data.SpawnPattern);
    public WavesData? WavesData => Pick(static data => data.WavesData);
    public RumbleData? RumbleData => Pick(static data => data.RumbleData);
    public FootballData? FootballData => Pick(static data => data.FootballData);
    public CaptureTheFlagData? CaptureTheFlagData => Pick(static data => data.CaptureTheFlagData);
    public KingOfTheHillData? KingOfTheHillData => Pick(static data => data.KingOfTheHillData);
    public SceneAudioConfig? SceneAudioConfig => Pick(static data => data.AudioConfig);
    public IDataCache? ModeOverrides => Pick(static data => data.Overrides);

    public SceneAudioConfig? DefaultSceneAudioConfig => _defaultSceneData.Live()?.AudioConfig;

    /// <summary>Whether a key names a stage or an extra map that can be played. Case is ignored.</summary>
    public static bool IsStage(string? key) =>
        KZCustomMaps.Find(key) is not null
        || StageList.FindKey(key) is not (null or Global.MENU_SCENE_NAME or GlobalSceneLoader.GLOBAL_LOAD_SCENE);

    /// <summary>
    /// Starts to load a stage or an extra map by key, ignoring case. Returns null, and changes nothing, if there is none.
    /// </summary>
    public SceneLoadTask? LoadScene(string key, LoadMode mode = LoadMode.Single, bool activateOnLoad = true, int priority = 100)
    {
        var task = new SceneLoadTask(OnSceneLoaded, mode, activateOnLoad, priority);
        if (KZCustomMaps.Find(key) is { } map)
        {
            Enter(task, map.key);
            task.LoadCustomMap(map);
        }
        else if (!LoadListed(task, key))
        {
            DebugLogger.LogE("[SCENELOAD] LoadScene: Failed to find asset | Key: {0}", key);
            return null;
        }
        if (Global.HasInstance) Global.Instance.LevelLoadSystem.Live()?.LoadingScreen.Live()?.LoadTasks.Add(task);
        return task;
    }

    /// <summary>Returns to the menu behind the loading screen. Ignored while the game is starting.</summary>
    /// <param name="setupMenu">Shows the menu's picture and texts on the loading screen.</param>
    /// <param name="disconnectNetwork">Leaves the session first.</param>
    public void LoadMainMenuWithLoadingScreen(bool setupMenu = true, bool disconnectNetwork = true)
    {
        if (!Global.StartupSequenceComplete) return;
        var screen = Global.Instance.LevelLoadSystem!;
        if (setupMenu) screen.LoadingScreen.Live()?.SetupForMenu();
        if (disconnectNetwork) KZNetUtils.DisconnectSelf();
        screen.WhenCovered(LoadMenu);
    }

    /// <summary>Makes the data of a scene that is already open the current stage data.</summary>
    public void Adopt(Scene scene)
    {
        if (LoadListed(new SceneLoadTask(OnSceneLoaded, LoadMode.Single, activateOnLoad: true) { Scene = scene }, scene.Name)) return;
        SetKey(scene.Name);
        Announce(KZCustomMaps.Find(scene.Name)?.sceneData);
    }

    protected override void OnCreated()
    {
        Scenes.Loaded += AdoptForeignScene;
        Scenes.Unloaded += OnSceneUnloaded;
        GlobalSceneLoader.RegisterAsyncResourceLoader(this);
    }

    protected override void OnDestroyed()
    {
        GlobalSceneLoader.UnregisterAsyncResourceLoader(this);
        Scenes.Loaded -= AdoptForeignScene;
        Scenes.Unloaded -= OnSceneUnloaded;
        foreach (var task in tasks.ToArray()) task.Release();
        ReleaseBootData();
    }

    T? Pick<T>(Func<SceneData, T?> member) where T : class =>
        _sceneData != null && member(_sceneData) is var own && Exists(own) ? own : _defaultSceneData != null ? member(_defaultSceneData) : null;

    // Several callers may request the menu for the same reason.
    void LoadMenu()
    {
        if (CurrentKey != Global.MENU_SCENE_NAME || tasks is not [.., { IsDone: false }]) LoadScene(Global.MENU_SCENE_NAME);
    }

    bool LoadListed(SceneLoadTask task, string key)
    {
        if (_sceneList?[key] is not { RuntimeKeyValid: true } dataRef) return false;
        Enter(task, StageList.FindKey(key) ?? key);
        task.LoadSceneWithData(dataRef, CurrentKey + StageList.DataSuffix);
        return true;
    }

    void Enter(SceneLoadTask task, string key)
    {
        tasks.RemoveAll(static old => old.Status == AssetStatus.Failed);
        tasks.Add(task);
        AssetLoadDiagnostics.StartSession(key, logEmptySession: false);
        SetKey(key);
    }

    void SetKey(string key) => (CurrentKey, CurrentScene) = (key, key.ToLowerInvariant());

    void OnSceneLoaded(SceneLoadTask task)
    {
        AssetLoadDiagnostics.StopSession();
        if (task.Status != AssetStatus.Failed) Announce(task.SceneData);
    }

    void Announce(SceneData? data)
    {
        _sceneData = data;
        SafeCall.Raise(OnSceneDataLoaded);
    }

    /// <summary>Finds the stage data of a scene that was loaded without this loader, as the menu sometimes is.</summary>
    void AdoptForeignScene(Scene scene, LoadMode mode)
    {
        if (mode == LoadMode.Single && !tasks.Exists(task => task.Scene == scene)) Adopt(scene);
    }

    void OnSceneUnloaded(Scene scene)
    {
        if (tasks.Find(task => task.Scene == scene) is not { } gone) return;
        tasks.Remove(gone);
        gone.Release();
    }

    internal static void ResetStatics() => OnSceneDataLoaded = null;
}
