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

/// <summary>The root of everything that stays across scenes, and the one place to reach it from.</summary>
// Its time stamp must be there before anybody asks in the same frame.
[CallOrder(int.MinValue)]
public sealed class Global : BehaviourSingleton<Global>, IDeferredActivator
{
    public const string MENU_SCENE_NAME = "Menu";

    /// <summary>The start has handed over to the menu, or has stopped before it.</summary>
    public static bool StartupSequenceComplete;

    /// <summary>The player limit that a new server begins with.</summary>
    public static ushort NetworkMaxPlayers;

    public Template? NetworkObjectPrefab;

    /// <summary>What the server's item spawner makes, by number.</summary>
    public Template[] SpawnableObjects = [];

    public CoinScreenHandler? CoinScreenHandler;
    public ActorDeathAudio? ActorDeathAudioHandler;
    public Camera? uiCamera;

    /// <summary>The networking object has been replaced, and the session's static events have lost their subscribers.</summary>
    public static event Action? OnResetNetworkManager;

    public event Action? OnResetScene;
    public event Action<string>? OnChangeScene;

    /// <summary>The global object has been made.</summary>
    public static bool Initialised { get; private set; }

    /// <summary>The real time since start, as this frame's stamp.</summary>
    public static double TimeSinceStartup { get; set; }

    /// <summary>The networking object; a new one after <see cref="SelfDestruct"/>.</summary>
    public GameObject NetworkObjRef { get; private set; } = null!;

    // These are looked up below this object, and again when they have been replaced.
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

    /// <summary>The assets that everybody reads by key.</summary>
    public ResourceLoader? Resources => Cached(ref field);

    /// <summary>Ends whatever session there is and puts a fresh networking object in its place.</summary>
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

    // The assets are purged only with the statics: the platform manager ends later, and needs its tables to save.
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
