using KZ.Core.Bootstrappers;
using Skein.Bootstrap;
using Skein.Contexts;
using Skein.Messaging;
using Skein.Model;
using Skein.Threading;

namespace KZ.Core;

/// <summary>The root of everything that stays across scenes, and the one place to reach it from.</summary>
// Its time stamp must be there before anybody asks in the same frame.
[CallOrder(int.MinValue)]
public sealed class Global : BehaviourSingleton<Global>
{
    public const string MENU_SCENE_NAME = "Menu";

    NetModel? model;
    Skein.NetworkManager? wireManager;

    /// <summary>The real time since start, as this frame's stamp.</summary>
    public static double TimeSinceStartup { get; private set; }

    public static event Action? OnResetNetworkManager;

    /// <summary>The networking object; a new one after <see cref="SelfDestruct"/>.</summary>
    public GameObject NetworkObjRef { get; private set; } = null!;

    public EngineThreadHandler? ThreadHandler { get; private set; }

    /// <summary>The session's model.</summary>
    public NetModel? Model => model != null ? model : model = GetInChildren<NetModel>();

    public Skein.NetworkManager? WireManager => wireManager != null ? wireManager : wireManager = GetInChildren<Skein.NetworkManager>();

    /// <summary>The camera that the game is seen through; none where nothing is drawn.</summary>
    public GlobalCamera? GlobalCam => GetInChildren<GlobalCamera>();

    /// <summary>Knows what belongs to the present stage.</summary>
    public Loading.SceneLoader? SceneLoader => Get<Loading.SceneLoader>();

    /// <summary>The assets that everybody reads by key.</summary>
    public Data.Loading.ResourceLoader? Resources => Get<Data.Loading.ResourceLoader>();

    /// <summary>Makes the global object; it stays until the program ends.</summary>
    public static Global Make()
    {
        var root = new GameObject("Global");
        root.KeepAcrossScenes();
        new GameObject("Threads", root.Transform).Add<EngineThreadHandler>();
        new GameObject("Lobby", root.Transform).Add<Platform.Lobby.LobbyManager>().AddParts();
        root.Add<Loading.SceneLoader>();
        return root.Add<Global>();
    }

    /// <summary>Ends whatever session there is and puts a fresh networking object in its place.</summary>
    public void SelfDestruct()
    {
        NetMemberContext.Clear();
        NetMessenger.Cleanup();
        SkeinBootstrapper.FlushEvents();
        NetworkObjRef.Destroy();
        Skein.NetworkManager.FlushAllEvents();
        MakeNetworking();
        Guard.Raise(OnResetNetworkManager);
    }

    protected override void OnCreated()
    {
        ThreadHandler = GetInChildren<EngineThreadHandler>();
        MakeNetworking();
    }

    protected override void OnFrame() => TimeSinceStartup = Clock.RealNow;

    void MakeNetworking()
    {
        NetworkObjRef = new GameObject("Networking", Transform);
        NetworkObjRef.Add<Skein.NetworkManager>();
        NetworkObjRef.Add<NetworkBootstrapper>();
    }

    internal static void ResetStatics()
    {
        TimeSinceStartup = 0;
        OnResetNetworkManager = null;
    }
}
