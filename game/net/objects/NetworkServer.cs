using System.Net;

namespace Wire;

/// <summary>The server of this process, with its connections and spawned objects.</summary>
public static partial class NetworkServer
{
    /// <summary>The least seconds between two Ready messages of a client that are answered. Each answer spawns all objects anew.</summary>
    const double ReadyPause = 1;

    const int DefaultMaxConnections = 11;

    internal static readonly HandlerTable Handlers = new();

    /// <summary>The connections without the gaps of <see cref="connections"/>.</summary>
    internal static readonly List<NetworkConnection> Present = [];

    static readonly List<NetworkConnection?> Connections = [];

    static Transport? transport;

    /// <summary>The limit of connections, the host's own client included.</summary>
    internal static int MaxConnections { get; set; } = DefaultMaxConnections;

    /// <summary>Whether the server is changing scene. Until the new one is active, clients that are ready have to wait.</summary>
    internal static bool ChangingScene { get; set; }

    /// <summary>Whether this process runs a server.</summary>
    public static bool active { get; private set; }

    /// <summary>Whether the host's own client is connected.</summary>
    public static bool localClientActive => active && Connections is [{ Closed: false }, ..];

    /// <summary>Starts the next server without a socket, so that only this process can play.</summary>
    public static bool dontListen { get; set; }

    /// <summary>
    /// Decides which clients may see objects; null for all. A Ready message waits until it holds. Reset when the server ends.
    /// </summary>
    public static Predicate<NetworkConnection>? MayObserve { get; set; }

    /// <summary>
    /// Decides which connections may be dropped for newcomers when the server is full; null for none. Reset when the server ends.
    /// </summary>
    internal static Predicate<NetworkConnection>? IsIdle { get; set; }

    /// <summary>The connections by id; null for closed ones.</summary>
    public static IReadOnlyList<NetworkConnection?> connections => Connections;

    public static IReadOnlyDictionary<short, NetworkMessageDelegate> handlers => Handlers.All;

    public static int numChannels => Transport.ChannelCount;

    /// <summary>The bytes of messages that fit into one packet.</summary>
    public static int maxPacketSize => ChannelBuffer.Capacity;

    /// <summary>Opens the server on a port of all addresses; false when it cannot bind.</summary>
    public static bool Listen(int port) => Listen(IPAddress.Any, port, new ConnectionConfig());

    public static bool Listen(IPAddress address, int port, ConnectionConfig config)
    {
        if (active) return false;
        if (!dontListen)
        {
            var opened = new Transport(config)
            {
                HasRoom = static address => Present.Count < MaxConnections || FindIdle(address) is not null,
                Connected = link => Connect(link, config),
                Disconnected = static (link, error) => Remove(link.Connection, error),
                Received = static (link, bytes, start, count, channel) => link.Connection?.ReceivePacket(bytes, start, count, channel),
            };
            if (!opened.Listen(address, port)) return false;
            transport = opened;
        }
        active = true;
        Handlers.Set(MsgType.Command, OnCommand);
        return true;
    }

    /// <summary>Installs or replaces the handler for a message type on every present and future connection.</summary>
    public static void RegisterHandler(short type, NetworkMessageDelegate? handler) => Handlers.Register(type, handler);

    /// <summary>Removes all handlers, the layer's own too.</summary>
    public static void ClearHandlers() => Handlers.Clear();

    /// <summary>Marks a client as ready, and shows it all spawned objects that it may see.</summary>
    public static void SetClientReady(NetworkConnection connection)
    {
        if (connection.Closed) return;
        connection.isReady = true;
        // A client that is ready once more has loaded a scene meanwhile, and ignored all spawn messages.
        connection.StopObserving();
        ObjectMessages.SendSpawnBurst(connection, finished: false);
        for (var i = 0; i < Spawned.Count; i++) Spawned[i].Offer(connection);
        ObjectMessages.SendSpawnBurst(connection, finished: true);
    }

    /// <summary>Stops showing objects to a client, for a scene change.</summary>
    public static void SetClientNotReady(NetworkConnection connection)
    {
        connection.ReadyWaits = false;
        if (!connection.isReady) return;
        connection.isReady = false;
        connection.StopObserving();
        connection.SendByChannel(MsgType.NotReady, new EmptyMessage(), Transport.ReliableChannel);
    }

    public static void SetAllClientsNotReady()
    {
        foreach (var connection in Present) SetClientNotReady(connection);
    }

    public static void SendToAll(short type, MessageBase message)
    {
        foreach (var connection in Present) connection.SendByChannel(type, message, Transport.ReliableChannel);
    }

    /// <summary>Ends the server and closes its socket.</summary>
    public static void Reset()
    {
        foreach (var connection in Present) connection.Disconnect();
        transport?.Close();
        transport = null;
        active = ChangingScene = false;
        MayObserve = null;
        IsIdle = null;
        foreach (var identity in Spawned) identity.StopServer();
        Connections.Clear();
        Present.Clear();
        Objects.Clear();
        Spawned.Clear();
        lastNetId = 0;
    }

    /// <summary>Handles the received messages, then sends the changed variables.</summary>
    internal static void Update()
    {
        if (!active) return;
        if (Connections is [LocalConnection own, ..])
        {
            own.Collect();
            own.Deliver();
            if (own.Closed) Remove(own);
        }
        ForgetDestroyed();
        transport?.Poll();
        for (var i = 0; i < Present.Count; i++)
            if (Present[i].ReadyWaits && MayBecomeReady(Present[i])) Present[i].Raise(MsgType.Ready);
        if (!active) return;

        for (var i = 0; i < Spawned.Count; i++)
        {
            try
            {
                VariableUpdate.Send(Spawned[i]);
            }
            catch (Exception error)
            {
                Log.Exception(error, Spawned[i]);
            }
        }
        // A dropped connection leaves this list only when the transport reports its end.
        foreach (var connection in Present) (connection as RemoteConnection)?.Flush();
        transport?.Push();
    }

    /// <summary>Whether a client's Ready message has to wait. The message is raised again later.</summary>
    internal static bool PostponeReady(NetworkConnection connection)
    {
        connection.ReadyWaits = !MayBecomeReady(connection);
        if (!connection.ReadyWaits) connection.ReadySince = Clock.RealNow;
        return connection.ReadyWaits;
    }

    /// <summary>Adds the host's own client as connection 0 and raises its connect event at once.</summary>
    internal static void ConnectLocalClient(LocalConnection connection)
    {
        if (Connections.Count == 0) Connections.Add(null);
        Remove(Connections[0]);
        Connections[0] = connection;
        Present.Add(connection);
        connection.Raise(MsgType.Connect);
    }

    static bool MayBecomeReady(NetworkConnection connection) =>
        !ChangingScene
        && (connection is LocalConnection || Clock.RealNow - connection.ReadySince >= ReadyPause)
        && (MayObserve is null || MayObserve(connection));

    /// <summary>The id of the next remote connection; 0 is kept for the host's own client.</summary>
    internal static int NextConnectionId => Math.Max(1, Connections.Count);

    /// <summary>Adds a remote connection that was made with <see cref="NextConnectionId"/>, and raises its connect event.</summary>
    internal static void Accept(NetworkConnection connection)
    {
        if (Connections.Count == 0) Connections.Add(null);
        Connections.Add(connection);
        Present.Add(connection);
        connection.Raise(MsgType.Connect);
    }

    static NetworkConnection? FindIdle(string newcomer) => IsIdle is not { } isIdle ? null
        : Eviction.Choose(Present.Where(connection => connection is RemoteConnection && isIdle(connection)), static connection => connection.address, newcomer);

    static void Connect(TransportLink link, ConnectionConfig config)
    {
        if (Present.Count >= MaxConnections) Remove(FindIdle(link.Address), NetworkError.NoResources);
        link.Connection = new RemoteConnection(NextConnectionId, link, Handlers, MessageBudget.ForClient(), config.MaxDelay);
        link.Welcome(link.Connection.connectionId);
        Accept(link.Connection);
    }

    internal static void Remove(NetworkConnection? connection, NetworkError error = NetworkError.Ok)
    {
        if (connection is null || !Present.Remove(connection)) return;
        if (!connection.Closed) connection.lastError = error;
        connection.Disconnect();
        Connections[connection.connectionId] = null;
        connection.RaiseEnd();
    }

    static void OnCommand(NetworkMessage message)
    {
        var hash = (int)message.reader.ReadPackedUInt32();
        var id = message.reader.ReadNetworkId();
        var identity = Find(id);
        if (identity == null) WireLog.Warn($"Instance not found when handling Command message [netId={id}]");
        else if (identity.connectionToClient != message.conn) WireLog.Warn($"Command for object without authority [netId={id}]");
        else NetworkCalls.Dispatch(hash, NetworkCalls.Kind.Command, identity, message.reader);
    }

    internal static void ResetStatics()
    {
        Reset();
        Handlers.Clear();
        dontListen = false;
        MaxConnections = DefaultMaxConnections;
    }
}
