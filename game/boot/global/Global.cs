using Costumes;
using KZ.Config;
using KZ.Core.Loading;
using KZ.Data.Audio;
using KZ.Data.Loading;
using KZ.EngineServices.Matchmaking;
using KZ.Input;
using KZ.Networking.Components.Client;
using KZ.Setup;
using KZ.UI.CoinScreen;
using Skein.Bootstrap;
using Skein.Components;
using Skein.Components.Client;
using Skein.Components.Server;
using Skein.Contexts;
using Skein.Messaging;
using Skein.Model;
using Skein.Threading;

namespace KZ.Core;

/// <summary>The root of all objects that are kept across scenes. Other code reaches the game's systems through its properties.</summary>
// First of all components, so that every other one reads this frame's <see cref="TimeSinceStartup"/>.
[CallOrder(int.MinValue)]
public sealed class Global : BehaviourSingleton<Global>, IDeferredActivator
{
    public const string MENU_SCENE_NAME = "Menu";

    /// <summary>Whether the start has ended: the menu is about to be activated, or the start was told to stop before it.</summary>
    public static bool StartupSequenceComplete;

    /// <summary>The player limit of a new server.</summary>
    public static ushort NetworkMaxPlayers;

    public Template? NetworkObjectPrefab;

    /// <summary>Templates of the things that the server's item spawner creates, by index.</summary>
    public Template[] SpawnableObjects = [];

    public CoinScreenHandler? CoinScreenHandler;
    public ActorDeathAudio? ActorDeathAudioHandler;
    public Camera? uiCamera;

    /// <summary>
    /// Raised after a new networking object has replaced the old one. The session's static events have lost their subscribers by then.
    /// </summary>
    public static event Action? OnResetNetworkManager;

    public event Action? OnResetScene;
    public event Action<string>? OnChangeScene;

    /// <summary>Whether the global object has been created.</summary>
    public static bool Initialised { get; private set; }

    /// <summary>Real time since the start, as of this frame.</summary>
    public static double TimeSinceStartup { get; set; }

    /// <summary>The networking object. <see cref="SelfDestruct"/> replaces it.</summary>
    public GameObject NetworkObjRef { get; private set; } = null!;

    // Components below this object, which are looked up again once they have been replaced.
    public NetModel? Model => Cached(ref field);
    public Skein.NetworkManager? WireManager => Cached(ref field);
    public SceneLoader? SceneLoader => Cached(ref field);
    public LoadScreenSystem? LevelLoadSystem => Cached(ref field);
    public LocalizationLoader? LocalizationLoader => Cached(ref field);
    public GlobalCamera? GlobalCam => Cached(ref field);
    public InputUserDataStorage? InputStorage => Cached(ref field);
    public CostumePool? Costumes => Cached(ref field);
    public MatchmakingClientComponent? Matchmaking => Cached(ref field);
    public EngineThreadHandler? ThreadHandler => Cached(ref field);
    public UI.UIManager? UIManager => Cached(ref field);
    public UI.UIDirector? UIDirector => Cached(ref field);
    public KZ.UI.KZUIInputHandler? UIinputHandler => Cached(ref field);
    public Menu.PersistantButtonController? buttonController => Cached(ref field);
    public CameraTrackingHandler? cameraTrackingHandler => Cached(ref field);
    public View.UI.BoundUIController? BoundUIParent => Cached(ref field);
    public GraphicsManager? Graphics => Cached(ref field);
    public DebugHandler? Debug => Cached(ref field);

    public KZ.Platform.PlatformManager Platform { get; } = new();

    /// <summary>The assets that the whole game looks up by key.</summary>
    public ResourceLoader? Resources => Cached(ref field);

    /// <summary>Ends any session and replaces the networking object.</summary>
    public void SelfDestruct()
    {
        LogLV.Log("Self destruct called", LogLV.LogType.LogInfo, alwaysLog: true);
        NetMemberContext.Clear();
        Game.GameManagerNew.FlushEvents();
        NetMessenger.Cleanup();
        SkeinBootstrapper.FlushEvents();
        NetClientMemberManager.FlushEvent();
        KZClientSceneManager.FlushSceneListener();
        (NetRoundOrganiser.Instance as NetServerRoundOrganiser).Live()?.FlushEvents();
        if (NetworkObjRef != null) NetworkObjRef.Destroy();
        Skein.NetworkManager.FlushAllEvents();
        NetObjectRegistery.Listen();
        MakeNetworking();
        SafeCall.Raise(OnResetNetworkManager);
        LogLV.Log("Self destruct finished", LogLV.LogType.LogInfo, alwaysLog: true);
    }

    public void ResetScene() => SafeCall.Raise(OnResetScene);
    public void ChangeScene(string sceneName) => SafeCall.Raise(OnChangeScene, sceneName);

    public void BeginDeferredActivation() { }
    public bool HasFinishedDeferredActivation() => true;

    protected override void OnCreated()
    {
        Initialised = true;
        if (Costumes != null && Costumes.BruiserResources != null) Skein.NetworkManager.LoadResource += Costumes.BruiserResources.GetData<object>;
        MakeNetworking();
        if (Matchmaking == null) LogLV.LogFormatE("[GLOBAL] Failed to find {0}", nameof(MatchmakingClientComponent));
        if (InputStorage == null) LogLV.LogFormatE("Failed to find input storage");
        AudioLoader.Initialise();
        if (KZConfigResourceLoader.ConfigData != null) Log.Info($"Network Version: {KZConfigResourceLoader.ConfigData.NetworkVersion}");
        Scenes.ActiveChanged += LogSceneChange;
        GlobalSceneLoader.RegisterDeferredActivator(this);
    }

    protected override void OnFrame() => TimeSinceStartup = Clock.RealNow;

    // The assets are released with the statics, not here: the platform manager ends later, and needs its tables to save.
    protected override void OnDestroyed()
    {
        Scenes.ActiveChanged -= LogSceneChange;
        GlobalSceneLoader.UnregisterDeferredActivator(this);
    }

    T? Cached<T>(ref T? found) where T : Component => found != null ? found : found = GetInChildren<T>();

    void MakeNetworking()
    {
        var made = NetworkObjectPrefab != null ? NetworkObjectPrefab.Instantiate(parent: Transform) : null;
        if (made == null) LogLV.LogFormatE("The networking object failed to instantiate");
        else (NetworkObjRef, made.Name) = (made, "Networking");
    }

    static void LogSceneChange(Scene from, Scene to) => Log.Info($"Scene Changed {from.Name} : {to.Name}");

    internal static void ResetStatics()
    {
        StartupSequenceComplete = Initialised = false;
        NetworkMaxPlayers = 0;
        TimeSinceStartup = 0;
        OnResetNetworkManager = null;
    }
}
