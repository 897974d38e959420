using Costumes;
using KZ.Data;
using KZ.Platform.Lobby;
using LV.CorePlatform;

/// <summary>Waits until saved data, preferences and costumes are ready, before the menu goes on.</summary>
public sealed class StartupLoader : Component
{
    /// <summary>Waits for the platform only, or also for everything that the player has saved.</summary>
    public enum LoadType { Platform, Load }

    /// <summary>Raised when everything is ready, and again after later loads, unless a listener disables this component.</summary>
    public readonly Bindable PassedEvent = new();

    public Slider? _loadBar;
    public LoadType _loadType;

    /// <summary>Tells the platform to load the saved data at the first check.</summary>
    public bool _loadDataOnEnable = true;

    /// <summary>Also waits for the lobby, sets it to its menu state and starts the game on the platform.</summary>
    public bool _runOnLobbySetup;

    Routine? _checkerLooper;
    bool _loadedSaveData, passed;

    public void StartupEvent() => PassedEvent.Raise();

    public void CheckReady()
    {
        var progress = _loadType switch { LoadType.Load => LoadProgress(), LoadType.Platform => PlatformProgress(), _ => 1 };
        if (_loadBar != null) _loadBar.Value = progress;
        if (progress < 1) return;
        passed = true;
        Stop(_checkerLooper);
        _checkerLooper = null;
        if (_runOnLobbySetup) LobbyManager.SetupAdd(EnterMenu);
        else StartupEvent();
    }

    protected override void OnEnabled()
    {
        PlatformEvents.OnLoadLocalCompleteEvent += CheckReady;
        PlatformEvents.OnPlatformLoadUnblockedEvent += CheckReady;
        CostumePool.OnPoolLoaded += CheckReady;
        PrefManager.OnLoadComplete += CheckReady;
        _loadedSaveData = !_loadDataOnEnable;
        passed = false;
        _checkerLooper = Run(Poll());
    }

    protected override void OnDisabled()
    {
        PlatformEvents.OnLoadLocalCompleteEvent -= CheckReady;
        PlatformEvents.OnPlatformLoadUnblockedEvent -= CheckReady;
        CostumePool.OnPoolLoaded -= CheckReady;
        PrefManager.OnLoadComplete -= CheckReady;
        Stop(_checkerLooper);
    }

    IEnumerator<Wait> Poll()
    {
        for (CheckReady(); !passed; CheckReady()) yield return Wait.RealSeconds(1);
    }

    void EnterMenu()
    {
        StartupEvent();
        LobbyManager.Instance!.LobbyStates.SelfState = LobbyState.Game.Menu;
        BasePlatformManager.StartGame();
    }

    float LoadProgress()
    {
        var platform = BasePlatformManager.Instance;
        if (platform == null || platform.IsLoadBlocked) return 0;
        if (!_loadedSaveData)
        {
            _loadedSaveData = true;
            platform.LoadSavedData();
        }
        var slots = SaveLoad.I != null && SaveLoad.I.HasLoaded;
        var pool = slots && CostumePool.I != null && !CostumePool.I.IsLoading;
        return ShareOf(true, _loadedSaveData, !platform.IsLocalLoading, PrefManager.Initialised, slots, pool);
    }

    static float PlatformProgress() => ShareOf(BasePlatformManager.Initialized, EventSystem.StartPicturesFinished);

    static float ShareOf(params ReadOnlySpan<bool> conditions) => conditions.Count(true) / (float)conditions.Length;
}
