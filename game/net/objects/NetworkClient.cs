using System.Net;

namespace Wire;

/// <summary>A client of this process: of a remote server, or the host's own.</summary>
public sealed class NetworkClient
{
    const int PendingPackets = 16;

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

    /// <summary>The connection to the server, once it stands.</summary>
    public NetworkConnection? connection { get; private set; }

    internal IReadOnlyDictionary<short, NetworkMessageDelegate> Handlers => handlers.All;

    /// <summary>Installs or replaces the handler for a message type of the server.</summary>
    public void RegisterHandler(short type, NetworkMessageDelegate? handler) => handlers.Register(type, handler);

    /// <summary>The round trip to the server in milliseconds; 0 without a connection.</summary>
    public int GetRTT() => connection is RemoteConnection { Closed: false } remote ? remote.Link.RoundTrip : 0;

    /// <summary>Begins to connect. The handlers of <see cref="MsgType.Connect"/> or <see cref="MsgType.Disconnect"/> tell how it went.</summary>
    internal void Connect(IPEndPoint server, SimulatedLink? through)
    {
        simulator = through;
        transport = new Transport
        {
            Connected = link =>
            {
                link.Connection = new RemoteConnection(link.Id, link, handlers, PendingPackets);
                connection = link.Connection;
                connection.Raise(MsgType.Connect);
            },
            Disconnected = _ => TellDisconnected(),
            Received = static (link, bytes, start, count, channel) => link.Connection?.ReceivePacket(bytes, start, count, channel),
        };
        if (!transport.Connect(through?.Entrance ?? server)) Fail();
    }

    /// <summary>There is no way to the server; it is told with the next update, like an answer that never came.</summary>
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
            TellDisconnected();
        }
        if (!Clients.Contains(this)) return;
        if (connection is RemoteConnection remote)
        {
            if (remote.Broken) remote.Disconnect();
            remote.Flush();
        }
        transport?.Push();
    }

    void TellDisconnected()
    {
        if (!Clients.Contains(this)) return;
        var ended = connection ?? new UnmadeConnection(handlers);
        ended.Disconnect();
        ended.Raise(MsgType.Disconnect);
    }

    /// <summary>Stands for the connection that a server never answered.</summary>
    sealed class UnmadeConnection(HandlerTable handlers) : NetworkConnection(0, "", handlers)
    {
        internal override bool SendBytes(ReadOnlySpan<byte> message, int channel) => false;
        private protected override void Close() { }
    }

    internal static void ResetStatics() => ShutdownAll();
}
