using System.Net;

namespace Wire;

/// <summary>A client in this process, of a remote server or of the server in the same process.</summary>
public sealed class NetworkClient
{
    static readonly List<NetworkClient> Clients = [];

    readonly HandlerTable handlers = new();
    Transport? transport;
    SimulatedLink? simulator;
    bool failed;

    internal NetworkClient()
    {
        ClientScene.RegisterHandlers(handlers);
        Clients.Add(this);
    }

    /// <summary>Whether this process has a client.</summary>
    public static bool active => Clients.Count > 0;

    public static IReadOnlyList<NetworkClient> allClients => Clients;

    /// <summary>The connection to the server, once it is established.</summary>
    public NetworkConnection? connection { get; private set; }

    /// <summary>The address of the server; empty for the host's own client.</summary>
    public string serverIp { get; private set; } = "";

    public int serverPort { get; private set; }

    /// <summary>The timing of the connection to a remote server.</summary>
    internal ConnectionConfig Timing { get; private set; } = new();

    internal IReadOnlyDictionary<short, NetworkMessageDelegate> Handlers => handlers.All;

    /// <summary>Installs or replaces the handler for a message type of the server.</summary>
    public void RegisterHandler(short type, NetworkMessageDelegate? handler) => handlers.Register(type, handler);

    /// <summary>The round trip to the server in milliseconds; 0 without a connection.</summary>
    public int GetRTT() => connection is RemoteConnection { Closed: false } remote ? remote.Link.RoundTrip : 0;

    /// <summary>Begins to connect; <see cref="MsgType.Connect"/> or <see cref="MsgType.Disconnect"/> follows.</summary>
    internal void Connect(IPEndPoint server, SimulatedLink? through, ConnectionConfig config)
    {
        serverIp = server.Address.ToString();
        serverPort = server.Port;
        simulator = through;
        Timing = config;
        transport = new Transport(config)
        {
            Connected = link =>
            {
                link.Connection = new RemoteConnection(link.Id, link, handlers, MessageBudget.ForServer(), config.MaxDelay);
                connection = link.Connection;
                connection.Raise(MsgType.Connect);
            },
            Disconnected = (_, error) => TellDisconnected(error),
            Received = static (link, bytes, start, count, channel) => link.Connection?.ReceivePacket(bytes, start, count, channel),
        };
        if (!transport.Connect(through?.Entrance ?? server)) Fail();
    }

    /// <summary>Marks the server as unreachable. The next update reports that like a timeout.</summary>
    internal void Fail() => failed = true;

    /// <summary>Connects to the server of this process.</summary>
    internal void ConnectLocal()
    {
        var (server, client) = LocalConnection.Pair(NetworkServer.Handlers, handlers);
        connection = client;
        NetworkServer.ConnectLocalClient(server);
    }

    /// <summary>Leaves the server and closes the socket.</summary>
    public void Shutdown()
    {
        if (!Clients.Remove(this)) return;
        connection?.Disconnect();
        transport?.Close();
        simulator?.Close();
        if (!active) ClientScene.Shutdown();
    }

    /// <summary>Shuts every client of this process down.</summary>
    public static void ShutdownAll()
    {
        while (Clients.Count > 0) Clients[^1].Shutdown();
    }

    internal static void UpdateAll()
    {
        for (var i = 0; i < Clients.Count; i++) Clients[i].Update();
    }

    void Update()
    {
        (connection as LocalConnection)?.Deliver();
        transport?.Poll();
        if (failed)
        {
            failed = false;
            TellDisconnected(NetworkError.ConnectionFailed);
        }
        if (!Clients.Contains(this)) return;
        (connection as RemoteConnection)?.Flush();
        transport?.Push();
    }

    void TellDisconnected(NetworkError error)
    {
        if (!Clients.Contains(this)) return;
        var ended = connection ?? new FailedConnection(handlers);
        if (!ended.Closed) ended.lastError = error;
        ended.Disconnect();
        ended.RaiseEnd();
    }

    /// <summary>Stands in for a connection that was never established, so that its end can be reported.</summary>
    sealed class FailedConnection(HandlerTable handlers) : NetworkConnection(0, "", handlers)
    {
        internal override bool SendBytes(ReadOnlySpan<byte> message, int channel) => false;
        private protected override void Close() { }
    }

    internal static void ResetStatics() => ShutdownAll();
}
