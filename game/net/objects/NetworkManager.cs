using System.Net;
using System.Net.Sockets;

namespace Wire;

/// <summary>
/// Starts and stops the server and client of this process, updates them once a frame, and changes scenes on all machines.
/// </summary>
public partial class NetworkManager : Component
{
    SimulatedLink? simulator;

    /// <summary>The one manager.</summary>
    public static NetworkManager? singleton { get; private set; }

    public int networkPort { get; set; } = 5999;
    public string networkAddress { get; set; } = "127.0.0.1";

    /// <summary>The address that the server listens on; empty for all.</summary>
    public string serverBindAddress { get; set; } = "";

    public ConnectionConfig connectionConfig { get; set; } = new();

    /// <summary>The limit of the server's connections, its own client included.</summary>
    public int m_MaxConnections
    {
        get => NetworkServer.MaxConnections;
        set => NetworkServer.MaxConnections = value;
    }

    /// <summary>Whether the server sends its <see cref="NetworkCRC"/> table to each new client.</summary>
    public bool scriptCRCCheck { get; set; }

    /// <summary>Puts simulated latency and packet loss between the next client and its server.</summary>
    public bool useSimulator { get; set; }

    /// <summary>The latency that is added in each direction, in milliseconds.</summary>
    public int simulatedLatency { get; set; }

    public float packetLossPercentage { get; set; }

    /// <summary>Whether the simulated latency is measured by the game's clock, not the wall clock.</summary>
    public bool simulateByGameClock { get; set; }

    /// <summary>The bytes that the server has sent through the simulator.</summary>
    public long simulatedBytes => simulator?.BytesFromServer ?? 0;

    /// <summary>The client that the manager has started.</summary>
    public NetworkClient? client { get; protected set; }

    public bool isNetworkActive { get; private set; }

    /// <summary>Opens the server; false when it cannot bind to the address and port.</summary>
    public bool StartServer()
    {
        var address = IPAddress.Any;
        if ((serverBindAddress.Length > 0 && (address = Resolve(serverBindAddress)) is null)
            || !NetworkServer.Listen(address, networkPort, connectionConfig))
        {
            WireLog.Error("StartServer listen failed.");
            return false;
        }
        RegisterServerMessages();
        isNetworkActive = true;
        if (networkSceneName.Length == 0) networkSceneName = Scenes.Active.Name;
        OnStartServer();
        if (NeedsOnlineScene) ServerChangeScene(onlineScene);
        return true;
    }

    /// <summary>Begins to connect to <see cref="networkAddress"/>.</summary>
    /// <param name="timing">The timing of this one connection, if not <see cref="connectionConfig"/>.</param>
    public NetworkClient StartClient(ConnectionConfig? timing = null)
    {
        var started = client = new NetworkClient();
        RegisterClientMessages();
        isNetworkActive = true;
        if (Resolve(networkAddress) is { } address)
        {
            var server = new IPEndPoint(address, networkPort);
            simulator = useSimulator ? new SimulatedLink(server, simulatedLatency, packetLossPercentage, simulateByGameClock) : null;
            started.Connect(server, simulator, timing ?? connectionConfig);
        }
        else
        {
            started.Fail();
        }
        OnStartClient(started);
        return started;
    }

    public virtual NetworkClient? StartHost(ConnectionConfig config, int maxConnections)
    {
        connectionConfig = config;
        m_MaxConnections = maxConnections;
        return StartHost();
    }

    /// <summary>Opens the server and connects its own client at once; null when the server cannot be opened.</summary>
    public virtual NetworkClient? StartHost()
    {
        OnStartHost();
        if (!StartServer()) return null;
        var started = client = ClientScene.ConnectLocalServer();
        RegisterClientMessages();
        OnStartClient(started);
        started.connection!.Raise(MsgType.Connect);
        return started;
    }

    /// <summary>Stops the server, then the client.</summary>
    public void StopHost()
    {
        OnStopHost();
        StopServer();
        StopClient();
    }

    public void StopServer()
    {
        if (!NetworkServer.active) return;
        OnStopServer();
        NetworkServer.Reset();
        LeaveSession();
    }

    public void StopClient()
    {
        if (client is null && !NetworkClient.active) return;
        OnStopClient();
        NetworkClient.ShutdownAll();
        client = null;
        LeaveSession();
    }

    /// <summary>Stops server and client.</summary>
    public static void Shutdown()
    {
        if (singleton == null) return;
        ClearStartPositions();
        waitingForScene = null;
        singleton.StopHost();
    }

    public virtual void OnLogSyncedMessage(string text) { }
    public virtual void OnServerConnect(NetworkConnection conn) { }
    public virtual void OnServerDisconnect(NetworkConnection conn) => NetworkServer.DestroyPlayersForConnection(conn);

    /// <summary>Called when client and server have loaded the scene. From now on the client is shown the spawned objects.</summary>
    public virtual void OnServerReady(NetworkConnection conn)
    {
        if (conn.playerControllers.Count == 0) WireLog.Developer("Ready with no player object");
        NetworkServer.SetClientReady(conn);
    }

    /// <summary>
    /// Called when a client's connection ends with a <see cref="NetworkError"/>; <see cref="OnServerDisconnect"/> follows.
    /// </summary>
    public virtual void OnServerError(NetworkConnection conn, int errorCode) { }

    public virtual void OnClientConnect(NetworkConnection conn)
    {
        if (!clientLoadedScene) BecomeReady(conn);
    }

    public virtual void OnClientDisconnect(NetworkConnection conn) => StopClient();

    /// <summary>Called when the connection ends with a <see cref="NetworkError"/>; <see cref="OnClientDisconnect"/> follows.</summary>
    public virtual void OnClientError(NetworkConnection conn, int errorCode) { }

    /// <summary>Called when the server stops showing objects, before a scene change.</summary>
    public virtual void OnClientNotReady(NetworkConnection conn) { }

    public virtual void OnStartHost() { }
    public virtual void OnStartServer() { }
    public virtual void OnStartClient(NetworkClient client) { }
    public virtual void OnStopServer() { }
    public virtual void OnStopClient() { }
    public virtual void OnStopHost() { }

    protected override void OnAttached() => singleton = this;

    // The session ends with the networking object.
    protected override void OnDestroyed()
    {
        if (singleton != this) return;
        singleton = null;
        if (!NetworkServer.active && !NetworkClient.active) return;
        NetworkServer.Reset();
        NetworkClient.ShutdownAll();
        CancelSceneChange();
    }

    protected override void OnLateFrame()
    {
        NetworkServer.Update();
        NetworkClient.UpdateAll();
        UpdateScene();
        ClientScene.TellReady();
        AddFirstPlayerIfDue();
    }

    /// <summary>Installs the layer's message handlers in the client, and registers the player's template.</summary>
    protected void RegisterClientMessages()
    {
        if (client is null) return;
        client.RegisterHandler(MsgType.Connect, message => ClientConnected(message.conn));
        client.RegisterHandler(MsgType.Disconnect, message => OnClientDisconnect(message.conn));
        client.RegisterHandler(MsgType.Error, message => OnClientError(message.conn, (int)message.conn.lastError));
        client.RegisterHandler(MsgType.NotReady, message =>
        {
            ClientScene.SetNotReady();
            OnClientNotReady(message.conn);
        });
        client.RegisterHandler(MsgType.Scene, message =>
        {
            var name = message.reader.ReadString();
            if (!NetworkServer.active && message.conn.Spend(SceneChangeCost)) ClientChangeScene(name, forceReload: true);
        });
        if (playerPrefab != null) ClientScene.RegisterPrefab(playerPrefab);
    }

    void RegisterServerMessages()
    {
        NetworkServer.RegisterHandler(MsgType.Connect, message =>
        {
            if (scriptCRCCheck) NetworkCRC.SendTo(message.conn);
            OnServerConnect(message.conn);
        });
        NetworkServer.RegisterHandler(MsgType.Disconnect, message => OnServerDisconnect(message.conn));
        NetworkServer.RegisterHandler(MsgType.Error, message => OnServerError(message.conn, (int)message.conn.lastError));
        NetworkServer.RegisterHandler(MsgType.AddPlayer, OnAddPlayerMessage);
        NetworkServer.RegisterHandler(MsgType.RemovePlayer, OnRemovePlayerMessage);
        NetworkServer.RegisterHandler(MsgType.Ready, message =>
        {
            if (!NetworkServer.PostponeReady(message.conn)) OnServerReady(message.conn);
        });
    }

    void LeaveSession()
    {
        isNetworkActive = clientLoadedScene = firstPlayerDue = false;
        CancelSceneChange();
        // A host stops its server first and its client second. Only then it is offline.
        if (offlineScene.Length > 0 && !NetworkServer.active && !NetworkClient.active) Load(offlineScene);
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

    internal static void ResetStatics()
    {
        singleton = null;
        networkSceneName = "";
        LoadSystem = null;
        OnNetworkSceneLoaded = null;
        plainLoad = null;
        waitingForScene = null;
        ClearStartPositions();
    }
}
