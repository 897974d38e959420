using System.Net;
using System.Net.Sockets;

namespace Wire;

/// <summary>Starts and stops the server and client of this process, drives them once a frame, and changes scenes for everybody.</summary>
public class NetworkManager : Component
{
    static SceneLoad? plainLoad;

    /// <summary>The one manager.</summary>
    public static NetworkManager? singleton { get; private set; }

    /// <summary>The scene that the session is in.</summary>
    public static string networkSceneName { get; private set; } = "";

    /// <summary>How the game loads scenes; without one the engine loads them plainly.</summary>
    public static ILoadingSystem? LoadSystem { get; set; }

    /// <summary>A scene change has ended: the new scene is active.</summary>
    public static event Action? OnNetworkSceneLoaded;

    public int networkPort { get; set; } = 5999;
    public string networkAddress { get; set; } = "127.0.0.1";

    /// <summary>The address that the server listens on; empty for all.</summary>
    public string serverBindAddress { get; set; } = "";

    /// <summary>How many connections the server takes, its own client among them.</summary>
    public int m_MaxConnections
    {
        get => NetworkServer.MaxConnections;
        set => NetworkServer.MaxConnections = value;
    }

    /// <summary>The template of players.</summary>
    public Template? playerPrefab { get; set; }

    /// <summary>Puts a bad line before the next client, for trials.</summary>
    public bool useSimulator { get; set; }

    /// <summary>Milliseconds that each way takes longer.</summary>
    public int simulatedLatency { get; set; }

    public float packetLossPercentage { get; set; }

    /// <summary>The client that the manager has started.</summary>
    public NetworkClient? client { get; protected set; }

    public bool isNetworkActive { get; private set; }

    /// <summary>Opens the server; false when the port or address cannot be had.</summary>
    public bool StartServer()
    {
        if (!IPAddress.TryParse(serverBindAddress, out var address)) address = IPAddress.Any;
        if (!NetworkServer.Listen(address, networkPort))
        {
            WireLog.Error("StartServer listen failed.");
            return false;
        }
        NetworkServer.RegisterHandler(MsgType.Connect, message => OnServerConnect(message.conn));
        NetworkServer.RegisterHandler(MsgType.Disconnect, message => OnServerDisconnect(message.conn));
        NetworkServer.RegisterHandler(MsgType.Ready, message =>
        {
            if (!NetworkServer.PostponeReady(message.conn)) OnServerReady(message.conn);
        });
        isNetworkActive = true;
        if (networkSceneName.Length == 0) networkSceneName = Scenes.Active.Name;
        return true;
    }

    /// <summary>Begins to connect to <see cref="networkAddress"/>.</summary>
    public void StartClient()
    {
        client = new NetworkClient();
        RegisterClientMessages();
        isNetworkActive = true;
        if (Resolve(networkAddress) is not { } address)
        {
            client.Fail();
            return;
        }
        var server = new IPEndPoint(address, networkPort);
        client.Connect(server, useSimulator ? new SimulatedLink(server, simulatedLatency, packetLossPercentage) : null);
    }

    /// <summary>Stops the server, then the client.</summary>
    public void StopHost()
    {
        StopServer();
        StopClient();
    }

    public void StopServer()
    {
        if (!NetworkServer.active) return;
        OnStopServer();
        NetworkServer.Reset();
        LeaveScene();
    }

    public void StopClient()
    {
        if (client is null && !NetworkClient.active) return;
        OnStopClient();
        NetworkClient.ShutdownAll();
        client = null;
        LeaveScene();
    }

    /// <summary>Stops whatever runs.</summary>
    public static void Shutdown()
    {
        if (singleton != null) singleton.StopHost();
    }

    /// <summary>Loads a scene on the server and then on all clients.</summary>
    public void ServerChangeScene(string sceneName)
    {
        if (!IsKnown(sceneName, nameof(ServerChangeScene))) return;
        NetworkServer.SetAllClientsNotReady();
        networkSceneName = sceneName;
        Load(sceneName);
        NetworkServer.SendToAll(MsgType.Scene, new StringMessage(sceneName));
    }

    public virtual void OnServerConnect(NetworkConnection conn) { }
    public virtual void OnServerDisconnect(NetworkConnection conn) { }

    /// <summary>A client has its scene: from now on it sees the spawned objects.</summary>
    public virtual void OnServerReady(NetworkConnection conn) => NetworkServer.SetClientReady(conn);

    public virtual void OnClientConnect(NetworkConnection conn) => ClientScene.Ready(conn);
    public virtual void OnClientDisconnect(NetworkConnection conn) => StopClient();
    public virtual void OnClientSceneChanged(NetworkConnection conn) => ClientScene.Ready(conn);
    public virtual void OnStopClient() { }
    public virtual void OnStopServer() { }
    public virtual void OnLogSyncedMessage(string text) { }

    protected override void OnAttached() => singleton = this;

    // Whoever takes the networking object away ends what runs on it.
    protected override void OnDestroyed()
    {
        if (singleton != this) return;
        singleton = null;
        if (!NetworkServer.active && !NetworkClient.active) return;
        NetworkServer.Reset();
        NetworkClient.ShutdownAll();
        LeaveScene();
    }

    protected override void OnLateFrame()
    {
        NetworkServer.Update();
        NetworkClient.UpdateAll();
        UpdateScene();
        ClientScene.TellReady();
    }

    /// <summary>Gives the manager's client the handlers of the layer and the templates that it must know.</summary>
    protected void RegisterClientMessages()
    {
        if (client is null) return;
        client.RegisterHandler(MsgType.Connect, message => OnClientConnect(message.conn));
        client.RegisterHandler(MsgType.Disconnect, message => OnClientDisconnect(message.conn));
        client.RegisterHandler(MsgType.NotReady, static _ => ClientScene.SetNotReady());
        client.RegisterHandler(MsgType.Scene, message =>
        {
            var name = message.reader.ReadString();
            if (!NetworkServer.active) ClientChangeScene(name);
        });
        if (playerPrefab != null) ClientScene.RegisterPrefab(playerPrefab);
    }

    static IPAddress? Resolve(string name)
    {
        if (IPAddress.TryParse(name, out var address)) return address;
        if (name.Length == 0) return null;
        try
        {
            return Dns.GetHostAddresses(name, AddressFamily.InterNetwork).FirstOrDefault();
        }
        catch (Exception error) when (error is SocketException or ArgumentException)
        {
            return null;
        }
    }

    void ClientChangeScene(string sceneName)
    {
        if (!IsKnown(sceneName, nameof(ClientChangeScene))) return;
        ClientScene.ChangingScene = true;
        networkSceneName = sceneName;
        Load(sceneName);
    }

    /// <summary>Whether a scene can be loaded. If not, everybody stays where they are.</summary>
    static bool IsKnown(string sceneName, string operation)
    {
        if (sceneName.Length == 0) WireLog.Error($"{operation} empty scene name");
        else if (!Scenes.Known(sceneName)) Log.Error($"[SCENELOAD] There is no scene \"{sceneName}\".");
        else return true;
        return false;
    }

    /// <summary>The session has no scene any more. One that is still loading must not take the place of the next.</summary>
    void LeaveScene()
    {
        isNetworkActive = false;
        networkSceneName = "";
        if (LoadSystem is { IsLoading: true } system) system.CompleteLoad();
        plainLoad?.Cancel();
        plainLoad = null;
    }

    static void Load(string sceneName)
    {
        if (LoadSystem is { } system) system.LoadScene(sceneName, LoadMode.Single);
        else plainLoad = Scenes.Load(sceneName);
    }

    void UpdateScene()
    {
        if (LoadSystem is { IsLoading: true } system)
        {
            if (system.IsWaitingActivation)
            {
                FinishLoadScene();
                system.ActivateScene();
            }
            else if (system.IsActivated)
            {
                system.CompleteLoad();
                TellSceneLoaded();
            }
        }
        else if (plainLoad is { Done: true })
        {
            plainLoad = null;
            FinishLoadScene();
            NetworkServer.SpawnObjects();
            TellSceneLoaded();
        }
    }

    void FinishLoadScene()
    {
        if (client?.connection is { Closed: false } connection) OnClientSceneChanged(connection);
    }

    static void TellSceneLoaded()
    {
        Guard.Raise(OnNetworkSceneLoaded);
        ClientScene.ChangingScene = false;
    }

    internal static void ResetStatics()
    {
        singleton = null;
        networkSceneName = "";
        LoadSystem = null;
        OnNetworkSceneLoaded = null;
        plainLoad = null;
    }
}
