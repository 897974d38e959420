using KZ.Canal;
using KZ.Config;
using KZ.Core;
using KZ.Core.Bootstrappers;
using KZ.Core.Loading;
using KZ.Data.Loading;
using KZ.UI.Utils;
using KZ.View.Effects;

namespace KZ.Setup;

/// <summary>
/// The boot sequence: loads the global object, all assets and the menu, with logos in between. The only component of the boot scene.
/// </summary>
public sealed partial class GlobalSceneLoader : Component
{
    public const string BOOT_LOAD_SCENE = "_bootScene", GLOBAL_LOAD_SCENE = "_globalSystems";

    /// <summary>The built-in path of an additional logo, which some builds have.</summary>
    public const string ExtraSplash = "KZCanal/Splash";

    /// <summary>Whether all content ships with the game. Otherwise each phase downloads its assets first.</summary>
    public static bool LocalAssets = true;

    /// <summary>
    /// Ends the boot sequence before the menu, with the global object ready, and calls <see cref="OnStoppedBeforeMenu"/>.
    /// </summary>
    public static bool StopBeforeMenu;

    public static Action? OnStoppedBeforeMenu;

    public AssetReference? _globalTemplate;
    public KZConfigData? _config;

    /// <summary>Assets that are loaded before the global object is created, and held while the boot scene exists.</summary>
    public List<ResourceCache> _resourceList = [];
    public List<ResourceObject> _resourceItemsList = [];

    public float _loadFadeTime = 0.5f;
    public GameObject? _loadingScreen, _loadingUI, _bootCameraHelper;
    public ControlGroup? _loadCanvas;
    public LoadingBar? _loadBar;

    /// <summary>The text of the retry prompt, which names the asset that failed.</summary>
    public TextBinding? _retryText;

    readonly AssetsDownloader _downloader = new();
    SceneLoadTask? menuLoader;

    /// <summary>The name of an asset that could not be loaded in this attempt, or null.</summary>
    string? failed;

    /// <summary>The only instance; null after the boot sequence.</summary>
    public static GlobalSceneLoader? Instance { get; private set; }

    /// <summary>Whether everything that the menu needs has been loaded.</summary>
    public bool StartResourcesLoaded { get; private set; }

    protected override void OnAttached() => Instance = this;

    protected override void OnCreated()
    {
        if (_loadBar != null) _loadBar.LoadSteps = 3;
        _downloader.LoadingBar = _loadBar;
        if (BuiltIn.Get<Texture>(ExtraSplash) is { } extra) _logos.Add(new LogoSplash(extra, 0.4f, 2.2f, 0.4f, 0.8f));
        if (ShowsIntro) KZAvisoLegal.Mostrar();
    }

    protected override void OnStarted() => Run(Boot());

    protected override void OnDestroyed()
    {
        foreach (var cache in _resourceList) cache.Unload();
        foreach (var item in _resourceItemsList) item.Unload();
        if (Instance == this) Instance = null;
    }

    IEnumerator<Wait> Boot()
    {
        LogVersion();
        while (true)
        {
            failed = null;
            yield return Wait.For(LoadGlobal());
            if (failed is null) yield return Wait.For(LoadAsyncResources());
            if (failed is null) break;
            yield return Wait.For(OfferRetry());
        }
        StartResourcesLoaded = true;
        LogServerCheck();
        if (StopBeforeMenu)
        {
            EndWithoutMenu();
            yield break;
        }

        yield return Wait.For(LoadMenu());
        for (var splash = 2; splash < _logos.Count; splash++) yield return Wait.For(DisplaySplashScreen(splash, static () => false));
        while (IsBlocked) yield return Wait.NextFrame;

        var loadingScreen = Global.Instance.LevelLoadSystem!;
        loadingScreen.LoadingScreen.Live()?.SetupForMenu();
        loadingScreen.ShowLoadingScreen(0, menuLoader!.ActivateScene);
        Global.StartupSequenceComplete = true;
    }

    IEnumerator<Wait> LoadGlobal()
    {
        LogLV.LogFormatI("[GLOBAL] Local Asset Discovery: {0}", LocalAssets);
        BeginStep(0, 100);
        _downloader.Reset();
        if (!LocalAssets)
        {
            _downloader.Assets.AddRange(_resourceList.Select(static cache => cache.AssetsCache).OfType<object>());
            _downloader.Assets.AddRange(_resourceItemsList.Select(static item => item.AssetsCache).OfType<object>());
            yield return Wait.For(_downloader.Download(0, 50));
        }

        foreach (var cache in _resourceList) cache.LoadData();
        foreach (var item in _resourceItemsList) item.LoadData();
        while (Resources.Loading)
        {
            ShowProgress(50 + (int)(20 * Resources.LoadPercent));
            yield return Wait.NextFrame;
        }
        failed = _resourceList.Select(static cache => cache.FailedKey).FirstOrDefault(static key => key is not null)
            ?? _resourceItemsList.Find(static item => item.Status != AssetStatus.Succeeded)?.Key;
        if (failed is not null) yield break;

        PlatformBootstrapper.ForceStart(disable: true);
        // A global object from an earlier attempt, or from an earlier boot scene, is kept.
        if (!Global.HasInstance) yield return Wait.For(MakeGlobal());
        if (failed is not null) yield break;
        if (_bootCameraHelper != null) _bootCameraHelper.SetActive(false);

        BeginStep(1, m_DefferedActivators.Count + 1);
        yield return Wait.For(RunDeferredActivators());
    }

    IEnumerator<Wait> MakeGlobal()
    {
        var key = _globalTemplate?.RuntimeKey ?? nameof(Global);
        var request = Assets.Instantiate(key);
        while (!request.Done)
        {
            ShowProgress(70 + (int)(20 * request.Fraction));
            yield return Wait.NextFrame;
        }
        if (request.Result != null) request.Result.KeepAcrossScenes();
        else failed = key;
        request.Release();
    }

    IEnumerator<Wait> LoadAsyncResources()
    {
        BeginStep(2, 100);
        _downloader.Reset();
        if (!LocalAssets) yield return Wait.For(DownloadForLoaders());
        BeginLoaders();
        ShowProgress(100);
        while (IsWaitingOnAsyncResourceLoading || IsBlocked) yield return Wait.NextFrame;
        if (m_AsyncResourceLoaders.Find(static loader => loader.HasErrors()) is { } broken)
        {
            failed = Resources.FailedKey ?? broken.GetType().Name;
            yield break;
        }

        for (var frame = 0; frame < 3; frame++) yield return Wait.NextFrame;
        while (KZAvisoLegal.Activo) yield return Wait.NextFrame;
        yield return Wait.For(FadeOutBootScreen());
        yield return Wait.For(DisplaySplashScreen(0, () => IsWaitingOnAsyncResourceLoading));
        yield return Wait.For(RunPostLoadingActivators());
    }

    IEnumerator<Wait> DownloadForLoaders()
    {
        var global = Global.Instance;
        _downloader.Assets.AddRange(m_AsyncResourceLoaders.SelectMany(static loader => loader.GetAssetKeys() ?? []));
        yield return Wait.For(_downloader.Download(0, 10));
        yield return Wait.For(global.LocalizationLoader.Live()?.DownloadLocalizations(_downloader, 10, 20));
        yield return Wait.For(global.SceneLoader.Live()?.DownloadScenes(_downloader, _loadBar, 20, 95));
    }

    IEnumerator<Wait> LoadMenu()
    {
        for (var first = true; ; first = false)
        {
            menuLoader = Global.Instance.SceneLoader!.LoadScene(Global.MENU_SCENE_NAME, LoadMode.Single, activateOnLoad: false);
            if (first) yield return Wait.For(DisplaySplashScreen(1, () => menuLoader is { Loading: true }));
            // Some logos don't wait for the menu, which can't be activated before it has loaded.
            while (menuLoader is { Loading: true }) yield return Wait.NextFrame;
            if (menuLoader is { Status: not AssetStatus.Failed }) break;
            failed = Global.MENU_SCENE_NAME;
            yield return Wait.For(OfferRetry());
        }
        if (_loadingScreen != null) _loadingScreen.SetActive(false);
    }

    IEnumerator<Wait> OfferRetry()
    {
        if (Application.Headless || _loadBar == null)
        {
            Log.Error($"\"{failed}\" could not be loaded: the game cannot start. Install it again.");
            Engine.Quit(2);
            yield return Wait.Until(static () => false);
        }
        while (KZAvisoLegal.Activo) yield return Wait.NextFrame;
        if (_loadingScreen != null) _loadingScreen.SetActive(true);
        if (_loadCanvas != null) _loadCanvas.Opacity = 1;
        if (_retryText != null) _retryText.Values = [failed];
        yield return Wait.For(_loadBar!.ActivateRetryUIAndWait());
    }

    void EndWithoutMenu()
    {
        if (_loadingUI != null) _loadingUI.SetActive(false);
        // The camera is faded out from the beginning, and no loading screen will fade it in.
        Global.Instance.GlobalCam.Live()?.Get<Fade>()?.ForceFadeToValue(0);
        Global.StartupSequenceComplete = true;
        SafeCall.Raise(OnStoppedBeforeMenu);
    }

    /// <summary>Sets the loading bar to the beginning of a step, which may be an earlier one after a retry.</summary>
    void BeginStep(int step, int subSteps)
    {
        if (_loadBar == null) return;
        _loadBar.TotalSubSteps = subSteps;
        _loadBar.UpdateSubLoad(0);
        _loadBar.UpdateLoad(step);
    }

    void ShowProgress(int subStep)
    {
        if (_loadBar != null) _loadBar.UpdateSubLoad(subStep);
    }

    void LogVersion()
    {
        var builtIn = BuiltIn.Get<KZConfigData>("KerfuffleZooConfig");
        if (builtIn == null && _config == null) Log.Info("[START] KZ Started. Can't load config information");
        if (builtIn != null) Log.Info("[START] KZ Started (Resources). Version: " + builtIn.GetVersion());
        if (_config != null) Log.Info("[START] KZ Started (Serialized). Version: " + _config.GetVersion());
    }

    static void LogServerCheck()
    {
        var manager = Global.Instance.WireManager;
        var found = manager != null && manager.Get<NetworkBootstrapper>() != null;
        var dedicated = NetworkBootstrapper.IsDedicatedServer;
        var official = NetworkBootstrapper.IsOfficialServer;
        Log.Info($"[STARTUP] Start: Server check A | IsDedicatedServer: {dedicated} | IsOfficialServer: {official}");
        Log.Info($"[STARTUP] Start: Server check B | WireManager: {manager} | Component: {found} | Server: {dedicated}");
    }

    internal static void ResetStatics()
    {
        Instance = null;
        LocalAssets = true;
        StopBeforeMenu = false;
        OnStoppedBeforeMenu = null;
    }
}
