using KZ.Core.Loading;
using KZ.Data.Loading;
using KZ.UI;
using KZ.UI.Menu;
using KZ.Utils;
using LV.CorePlatform;
using LV.CorePlatform.Utils;

namespace KZ.Core.UI;

/// <summary>Templates of the interface that other code gets without a key.</summary>
public sealed record UIResourceStore(Template? ActorNamebar);

/// <summary>
/// Manages what is shown over the game: dialogs and messages from the server. It also holds the templates of the interface.
/// </summary>
public sealed partial class UIDirector : Component
{
    /// <summary>The label of the assets in <see cref="Resources"/>, and the key of their cache.</summary>
    public const string CacheLabel = "Interface";

    public ResourceCache? _resources;
    public UIResourceStore? _resourceStore;

    bool isMessageAllowed;

    /// <summary>The director of the global object, or null.</summary>
    public static UIDirector? Current => Global.HasInstance ? Global.Instance.UIDirector : null;

    public ResourceCache? Resources => _resources;
    public UIResourceStore ResourceStore => _resourceStore ?? new UIResourceStore(TemplateOf("NameBar"));

    /// <summary>Whether a player holds the button that shows the names.</summary>
    public bool ShowNameBars { get; set; }

    /// <summary>A template of the interface, or null.</summary>
    public Template? TemplateOf(string key) => _resources?.GetData<Template>(key);

    protected override void OnCreated() => _resources?.LoadData();

    protected override void OnEnabled()
    {
        Scenes.Loaded += OnSceneLoaded;
        PlatformSystemMessenger.OnMessageChange += OnSystemMessageChange;
    }

    protected override void OnStarted()
    {
        Global.OnResetNetworkManager += RegisterWithNetworkManager;
        LoadScreenSystem.OnLoadingScreenShown += OnLoadingScreenShown;
        LoadScreenSystem.OnLoadingScreenHidden += OnLoadingScreenHidden;
        PauseManager.OnPauseToggled += OnPauseToggled;
        RegisterWithNetworkManager();
    }

    protected override void OnFrame()
    {
        var pause = PauseManager.Instance;
        if (pause == null) return;
        if (PauseManager.IsPaused)
        {
            ShowNameBars = false;
            return;
        }
        if (!KZUtils.NoneGamePlayScenes.Contains(Scenes.Active.Name)) ShowNameBars = IsShowNamesHeld();
        if (pause.PauseAllowed && BasePlatformManager.Instance.Live() is { GUIActive: true }) pause.SetPaused(true);
    }

    protected override void OnDisabled()
    {
        Scenes.Loaded -= OnSceneLoaded;
        PlatformSystemMessenger.OnMessageChange -= OnSystemMessageChange;
    }

    protected override void OnDestroyed()
    {
        UnregisterFromSession();
        Global.OnResetNetworkManager -= RegisterWithNetworkManager;
        LoadScreenSystem.OnLoadingScreenShown -= OnLoadingScreenShown;
        LoadScreenSystem.OnLoadingScreenHidden -= OnLoadingScreenHidden;
        PauseManager.OnPauseToggled -= OnPauseToggled;
        _resources?.Unload();
    }

    static bool IsShowNamesHeld()
    {
        for (var player = 0; KZUIInputHandler.ActionsOf(player) is { } actions; player++)
            if (actions.ShowPlayerNames.Value > 0) return true;
        return false;
    }

    void OnPauseToggled() => isMessageAllowed = !PauseManager.IsPaused;

    void OnLoadingScreenShown()
    {
        isMessageAllowed = false;
        HideCurrentModal();
        _previousCanvases.Clear();
    }

    void OnLoadingScreenHidden()
    {
        if (!ShowModalBlocked) PresentModals();
        DeliverWaitingReason(ref _onLoadscreenHidden_disconnectReason);
        // The scene that the message waited for has not loaded.
        DeliverWaitingReason(ref _sceneChanged_disconnectReason);
        isMessageAllowed = true;
    }

    void OnSystemMessageChange(bool active)
    {
        ShowModalBlocked = active;
        if (!ShowingModal) return;
        if (active) HideCurrentModal();
        else ShowCurrentModal();
    }

    void OnSceneLoaded(Scene scene, LoadMode mode)
    {
        if (EventSystem.All.Count > 1 && Get<EventSystem>() is { } own)
        {
            LogLV.LogFormatW("Found multiple event systems - removing own");
            Get<StandardModule>()?.Destroy();
            own.Destroy();
        }
        else if (EventSystem.All.Count == 0)
        {
            LogLV.LogFormatW("No event system found - adding our own");
            AddEventSystem();
        }
        // A scene that was still loading must not remove the news of a lost connection, unless a new session has begun.
        var inSession = Wire.NetworkClient.active || Wire.NetworkServer.active;
        if (ShowingDisconnect && !inSession) _sceneChanged_disconnectReason ??= shownReason;
        FlushModals();
        Blur(0, 0);
        DeliverWaitingReason(ref _sceneChanged_disconnectReason);
    }

    void AddEventSystem()
    {
        EventSystem.Current = GameObject.Add<EventSystem>();
        GameObject.Add<StandardModule>();
    }

    static void Blur(float amount, float seconds) => GlobalCamera.Current.Live()?.SetBlur(amount, seconds);
}
