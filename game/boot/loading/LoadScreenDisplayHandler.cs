using KZ.Data.Loading;
using KZ.Localisation;
using KZ.View;
using KZ.Networking.Components.Client;
using KZ.Online;
using Skein.Components.Client;

namespace KZ.Core.Loading;

/// <summary>
/// Shows background, mode, stage, tip and progress on the loading screen. Stage and mode are stored as soon as the session announces them.
/// </summary>
/// <remarks>The component's own object stays active, so that it receives those announcements; only the canvas is switched.</remarks>
public sealed class LoadScreenDisplayHandler : Component
{
    public const string ConfigKey = "LoadingScreen/LoadingConfig", DisplayZone = "DisplayZone";

    public Image? _backgroundImage, ProgressBar;

    /// <summary>The picture and layout of a <see cref="Hint"/>, which are unused: tips are shown instead.</summary>
    public Image? _foregroundImage;
    public Transform? _layoutParent;

    public TextBinding? _mainTitle, _subTitle;

    /// <summary>Names the players for whom everybody waits.</summary>
    public Label? _loadingText;
    public Canvas? _loadingCanvas;

    /// <summary>The canvas's rectangle, which has the child "DisplayZone" for the tips.</summary>
    public RectArea? _loadingTransform;

    public AssetReference? _LoadingScreenArchieve;

    // Keys of the stage and mode, in upper case.
    string? _subTitleCode, _titleCode, _backgroundLevel, _gameMode;
    LoadingScreenArchive? _screenArchieve;
    double nextLook;

    /// <summary>The loads since the last hide. The progress bar shows their average.</summary>
    public List<ICompleteTracker> LoadTasks { get; } = [];

    /// <summary>Whether the configuration is being loaded.</summary>
    public bool IsLoading { get; private set; }

    public bool HasLoadedConfig => _screenArchieve != null;

    /// <summary>The share of the session's members who have loaded the stage.</summary>
    public float TotalLoaded { get; private set; }

    bool Shown => _loadingCanvas != null && _loadingCanvas.GameObject.Active;

    public void LoadConfig()
    {
        if (HasLoadedConfig) LogLV.LogFormatW("[LoadingScreen] Config already loaded!!!");
        if (HasLoadedConfig || IsLoading) return;
        IsLoading = true;
        Resources.Release(_LoadingScreenArchieve);
        var tracker = Resources.Load<LoadingScreenArchive>(_LoadingScreenArchieve, ConfigKey, out var data, OnArchieveLoaded);
        Resources.AnswerIfDone(tracker, data, OnArchieveLoaded);
    }

    public void SetSceneLoading(string? stage)
    {
        TotalLoaded = 0;
        if (Store(ref _backgroundLevel, stage)) SelectBackgroundImage();
    }

    public void SetGameModeLoading(string? mode)
    {
        if (Store(ref _gameMode, mode)) SelectBackgroundImage();
    }

    public void SetTitle(string? mode)
    {
        if (Store(ref _titleCode, mode)) SelectTitle();
    }

    public void SetSubTitle(string? stage)
    {
        if (Store(ref _subTitleCode, stage)) SelectSubTitle();
    }

    public void SetTotalLoaded(float fraction) => TotalLoaded = fraction;

    public void SetupForMenu()
    {
        SetTitle(null);
        SetSubTitle(null);
        SetSceneLoading(Global.MENU_SCENE_NAME);
        SetGameModeLoading(null);
        TotalLoaded = 1;
    }

    public void GenerateLoadingScreen()
    {
        SelectTitle();
        SelectSubTitle();
        SelectBackgroundImage();
        SelectOverlay();
    }

    public void ShowImage()
    {
        if (_loadingCanvas != null) _loadingCanvas.GameObject.SetActive(true);
        if (_backgroundImage != null) _backgroundImage.Enabled = _backgroundImage.Texture != null;
        KZPantallaCargaClasica.MostrarVineta(_backgroundImage, true);
        ShowProgress();
    }

    public void HideImage()
    {
        if (_backgroundImage != null) _backgroundImage.Enabled = false;
        KZPantallaCargaClasica.MostrarVineta(_backgroundImage, false);
        if (_loadingCanvas != null) _loadingCanvas.GameObject.SetActive(false);
        if (_loadingText != null) _loadingText.Text = "";
        KZSalaRed.StopWaiting();
        LoadTasks.Clear();
    }

    /// <summary>Places the screen upright in front of the player, for a headset.</summary>
    public void RepositionImage()
    {
        var camera = GlobalCamera.Current.Live()?.CameraRef;
        if (camera == null || _loadingTransform == null) return;
        var ahead = camera.Transform.Forward;
        _loadingTransform.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(ahead.X, ahead.Z));
        _loadingTransform.Position = camera.Transform.Position + _loadingTransform.Forward * 2.5f;
    }

    protected override void OnStarted()
    {
        Global.OnResetNetworkManager += Reregister;
        Reregister();
        if (_loadingCanvas == null || _loadingTransform == null) return;
        _loadingCanvas.Camera = GlobalCamera.Current.Live()?.CameraRef;
        if (!VRUtils.IsVR) return;
        _loadingCanvas.Mode = CanvasMode.World;
        (_loadingTransform.LocalScale, _loadingTransform.SizeDelta) = (new Vector3(3.5f), Vector2.One);
        RepositionImage();
    }

    protected override void OnFrame()
    {
        if (!Shown) return;
        ShowProgress();
        if (_loadingText == null || Clock.RealNow < nextLook) return;
        nextLook = Clock.RealNow + 1;
        _loadingText.Text = KZSalaRed.WaitsFor;
    }

    protected override void OnDestroyed()
    {
        Global.OnResetNetworkManager -= Reregister;
        Unregister();
        Resources.Release(_LoadingScreenArchieve);
    }

    // Some of these events lose their subscribers when the networking object is replaced, others don't.
    void Reregister()
    {
        Unregister();
        NetClientExit.OnClientDisconnected += OnDisconnected;
        KZClientSceneManager.OnNextSceneReceived += OnNextScene;
        KZClientSceneManager.OnNextModeReceived += OnNextMode;
        KZClientSceneManager.OnClientSceneLoaded += SetTotalLoaded;
    }

    void Unregister()
    {
        NetClientExit.OnClientDisconnected -= OnDisconnected;
        KZClientSceneManager.OnNextSceneReceived -= OnNextScene;
        KZClientSceneManager.OnNextModeReceived -= OnNextMode;
        KZClientSceneManager.OnClientSceneLoaded -= SetTotalLoaded;
    }

    void OnNextScene(string stage)
    {
        SetSceneLoading(stage);
        SetSubTitle(stage);
    }

    void OnNextMode(string mode)
    {
        SetGameModeLoading(mode);
        SetTitle(mode);
    }

    void OnDisconnected(string reason) => SetupForMenu();

    void OnArchieveLoaded(AssetStatus status, AssetReference? item, object? data)
    {
        _screenArchieve = data as LoadingScreenArchive;
        IsLoading = false;
        if (_screenArchieve != null || Application.Quitting) return;
        LogLV.LogFormatE("[LoadingScreen] Failed To Load Config!!! | Status: {0} | Type: {1} | Data: {2}", status, data?.GetType(), data is not null);
    }

    /// <summary>Stores a key in upper case. Returns true if the key is new and the screen is up, and so has to change.</summary>
    bool Store(ref string? kept, string? name)
    {
        var before = kept;
        kept = string.IsNullOrEmpty(name) ? null : name.ToUpperInvariant();
        return Shown && kept is not null && kept != before;
    }

    void SelectTitle() => _mainTitle.SetStringReference(_titleCode is null ? "LOADSCREEN_TITLE" : "LOADSCREEN_TITLE_" + _titleCode);

    void SelectSubTitle() => _subTitle.SetStringReference(_subTitleCode is null ? "LOADSCREEN_SUBTITLE" : "STAGE_" + _subTitleCode);

    void SelectBackgroundImage()
    {
        if (_backgroundImage == null)
        {
            LogLV.LogFormatW("[LoadingScreen] No Background Image Set");
            return;
        }
        if (_screenArchieve == null) LogLV.LogFormatW("[LoadingScreen] No screen archive");
        var (picture, tint) = _screenArchieve != null ? _screenArchieve.Choose(_backgroundLevel, _gameMode) : (null, Colour.White);
        if (picture == null) LogLV.LogFormatW("[LoadingScreen] Background Image Is Being Set Null");
        _backgroundImage.Texture = picture;
        _backgroundImage.Colour = tint;
        KZPantallaCargaClasica.Fondo(_backgroundImage, _backgroundLevel);
    }

    void SelectOverlay()
    {
        if (_foregroundImage != null) _foregroundImage.Enabled = false;
        var zone = (_loadingTransform.Live() ?? Transform).Find(DisplayZone);
        KZPantallaCargaClasica.Consejo(zone, _backgroundLevel, _gameMode, _mainTitle, _subTitle);
    }

    void ShowProgress()
    {
        if (ProgressBar == null) return;
        var sum = 0f;
        foreach (var task in LoadTasks) sum += task.PercentComplete;
        ProgressBar.Amount = LoadTasks.Count > 0 ? sum / LoadTasks.Count : 0.5f;
    }
}
