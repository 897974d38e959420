using Bootstrap;
using KZ.Data;
using KZ.Data.Loading;
using KZ.Networking.Utils;
using KZ.Platform;
using KZ.Platform.Lobby;
using KZ.View;
using LV.CorePlatform;
using LV.CorePlatform.Base.Client.Part;
using LV.CorePlatform.None.Client;
using LV.CorePlatform.Utils;
using Wire;
using PlatformData = LV.CorePlatform.Utils.Random;

namespace KZ.Core.Bootstrappers;

/// <summary>Creates the platform manager with its tables and the lobby, and responds to the platform's events.</summary>
public sealed class PlatformBootstrapper : Bootstrapper
{
    /// <summary>The key of the data cache that has the platform's tables.</summary>
    public const string PLATFORM_CACHE = "Platform";

    static bool _startActive, _dataSetup;
    static ICompleteTracker? _loadingTracker;
    static BasePlatformManager? newplatform;

    /// <summary>Creates the platform manager as soon as its tables are loaded. It stays disabled until a call with false.</summary>
    public static void ForceStart(bool disable)
    {
        if (!disable) _startActive = true;
        if (BasePlatformManager.Instance == null)
        {
            if (!LoadAssets()) return;
            var carrier = SetupObject();
            SetupDataInformation();
            Log.Info("BOOTSTRAPPING PLATFORM BASE");
            newplatform = carrier.Add<NonePlatformManager>();
            // A dedicated server has no player, and must not touch the saves of those who play on its machine.
            newplatform.StorageDisabled = NetworkBootstrapper.IsDedicatedServer;
            Log.Info($"[PLATFORM] ForceStart: Created | Enable: {_startActive}");
        }
        if (newplatform == null) return;
        Log.Info($"[PLATFORM] ForceStart: Activate | Enable: {_startActive} | Current: {newplatform.Enabled}");
        newplatform.Enabled = _startActive;
    }

    /// <summary>An asset of the platform's data cache; null, with an error, if it has none under the key.</summary>
    public static object? LoadData(string key)
    {
        var cache = Resources.GetCache(PLATFORM_CACHE);
        var data = cache?.GetData<object>(key);
        if (cache is null) Log.Error($"[PLATFORM] LoadData: Failed to get cache | Resources: {Resources.DebugRawAssets.Count}");
        else if (data is null) Log.Error($"[PLATFORM] LoadData: Failed to find data | Key: {key} | Cache: {cache.Count}");
        return data;
    }

    protected override void Bootstrap() => ForceStart(disable: false);

    static bool LoadAssets()
    {
        _loadingTracker ??= Resources.LoadLoadedAsset(PLATFORM_CACHE, out _, static (_, _, _) => ForceStart(disable: true))!;
        var status = _loadingTracker.Status;
        var present = Resources.Get(PLATFORM_CACHE) is not null;
        var ready = present && status == AssetStatus.Succeeded;
        if (ready) Log.Info("[PLATFORM] ForceStart: Platform starting");
        else if (status != AssetStatus.None) Log.Error($"[PLATFORM] ForceStart: Failed to load data | Data: {present} | Status: {status}");
        else
            Log.Warning($"[PLATFORM] ForceStart: Waiting on data load | Resources: {Resources.DebugRawAssets.Count}"
                + $" | Loading: {_loadingTracker.PercentComplete}");
        return ready;
    }

    static GameObject SetupObject()
    {
        Log.Info("[PlatformBootstrapper] SetupObject");
        PlatformData.LoadData = LoadData;
        var carrier = new GameObject("PlatformManager");
        carrier.KeepAcrossScenes();
        new GameObject("Lobby", carrier.Transform).Add<LobbyManager>();
        return carrier;
    }

    static void SetupDataInformation()
    {
        if (_dataSetup) return;
        _dataSetup = true;
        Acheivements.AcheivementSetup();
        Statistics.StatisticsSetup();
        Storage.StorageSetup();
        KZRutasDatos.AjustarAlmacenamiento();
        AgeRating.AgeRatingSetup();
        Network.NetworkSetup();
        BasePlatformManager.IsRunning2D = !VRUtils.IsVR;
        PlatformData.SetGameBasedUI(BasePlatformManager.IsRunning2D ? "PlatformSystemMessageUI" : "VRSystemMessages");

        PlatformEvents.OnSystemWaking += LeaveRemoteGame;
        PlatformEvents.OnLoadLocalCompleteEvent += PrefManager.LoadData;
        PlatformEvents.OnPlatformGamePauseEvent += PauseGame;
        PlatformEvents.OnOnlineConnectionLost += LeaveRemoteGame;
        Languages.Changed += OnLanguageChanged;
        OnLanguageChanged(Languages.Selected);
    }

    static void OnLanguageChanged(Locale? locale)
    {
        Translate(ref BaseStorage.LOCALCONTINUEWITHOUTSAVINGMESSAGE, "LOCAL_DATA_SAVE_CONTINUE_WITHOUT");
        Translate(ref BaseStorage.LOCALCANCELSAVEMESSAGE, "LOCAL_DATA_SAVE_CANCEL");
        Translate(ref BaseStorage.LOCALRETRYSAVEMESSAGE, "LOCAL_DATA_SAVE_RETRY");
        Translate(ref BaseStorage.LOCALRETRYLOADMESSAGE, "LOCAL_DATA_LOAD_RETRY");
        Translate(ref BaseStorage.LOCALCONTINUEWITHOUTLOADINGMESSAGE, "LOCAL_DATA_LOAD_CONTINUE_WITHOUT");

        static void Translate(ref string text, string key) => text = StringLoader.LoadString(key) ?? text;
    }

    // A resumed device shows the pause too, so that players go on when they are ready.
    static void PauseGame(bool on)
    {
        KZ.UI.KZUIInputHandler.OverrideUIInput = on || VRUtils.IsVR && KZ.Utils.PeripheralHandler.Instance.Live() is { AlertActive: true };
        if (GlobalManager.HasInstance) GlobalManager.I!.PauseManager.Live()?.SetPaused(true);
    }

    /// <summary>Returns to the menu after sleep or a lost connection, unless this machine hosts the game.</summary>
    static void LeaveRemoteGame()
    {
        if (!Global.HasInstance || (NetworkServer.active && NetworkClient.active)) return;
        var lobby = LobbyManager.Instance != null ? LobbyManager.Instance.LobbyStates : null;
        var loading = Global.Instance.LevelLoadSystem!;
        if (lobby != null && lobby.SelfState == LobbyState.Game.Local) return;
        if (Scenes.Active.Name == Global.MENU_SCENE_NAME && !loading.LoadScreenActive) return;

        if (lobby != null) lobby.SelfState = LobbyState.Game.Menu;
        loading.LoadingScreen.Live()?.SetupForMenu();
        Global.Instance.UIDirector.Live()?.FlushModals();
        KZPlatformUtils.ClearOnlineState();
        KZNetUtils.DisconnectSelf();
        Scenes.Load(Global.MENU_SCENE_NAME);
    }

    internal static void ResetStatics()
    {
        _startActive = _dataSetup = false;
        _loadingTracker = null;
        newplatform = null;
    }
}
