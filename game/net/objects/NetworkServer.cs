using System.Net;

namespace Wire;

/// <summary>The server of this process: its connections and the objects that it has spawned.</summary>
public static class NetworkServer
{
    /// <summary>How many packets may wait for a remote client: a joiner's first copy of everything passes 100 KB in one frame.</summary>
    const int PendingPackets = 256;

    /// <summary>A client that says it is ready again and again does not get everything again and again.</summary>
    const double ReadyPause = 1;

    const int DefaultMaxConnections = 11;

    internal static readonly HandlerTable Handlers = new();
    static readonly List<NetworkConnection?> Connections = [];
    static readonly List<NetworkConnection> Present = [];
    static readonly Dictionary<uint, NetworkIdentity> Objects = [];
    static readonly List<NetworkIdentity> Spawned = [];
    [KeptOnReset("empty between two sends")] static readonly NetworkWriter Writer = new();
    [KeptOnReset("empty between two sends")] static readonly NetworkWriter State = new();

    static Transport? transport;
    static uint lastNetId;

    /// <summary>How many connections the server takes, its own client among them.</summary>
    internal static int MaxConnections { get; set; } = DefaultMaxConnections;

    /// <summary>Whether this process runs a server.</summary>
    public static bool active { get; private set; }

    /// <summary>Whether the host's own client is connected.</summary>
    public static bool localClientActive => active && Connections is [{ Closed: false }, ..];

    /// <summary>Set before the start: the server opens no socket, only its own process can play.</summary>
    public static bool dontListen { get; set; }

    /// <summary>The connections by their id; gone ones leave an empty place for ever.</summary>
    public static IReadOnlyList<NetworkConnection?> connections => Connections;

    public static IReadOnlyDictionary<short, NetworkMessageDelegate> handlers => Handlers.All;

    public static int numChannels => Transport.ChannelCount;

    /// <summary>Opens the server on a port of all addresses; false when the port cannot be had.</summary>
    public static bool Listen(int port) => Listen(IPAddress.Any, port);

    public static bool Listen(IPAddress address, int port)
    {
        if (active) return false;
        if (!dontListen)
        {
            var opened = new Transport
            {
                Room = static () => MaxConnections - (localClientActive ? 1 : 0),
                Connected = Connect,
                Disconnected = static link => Remove(link.Connection),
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

    /// <summary>Gives an object its network id, starts it as the server's and shows it to all clients. Skips what is spawned.</summary>
    public static void Spawn(GameObject thing)
    {
        if (!active || thing == null) return;
        if (thing.Get<NetworkIdentity>() is not { } identity)
        {
            WireLog.Error($"\"{thing.Name}\" cannot be spawned: it has no NetworkIdentity.");
            return;
        }
        if (identity.isServer) return;
        thing.SetActive(true);
        // Waking up it may have gone again, or have spawned itself.
        if (identity == null || identity.isServer) return;
        var id = new NetworkInstanceId(++lastNetId);
        Objects.Add(id.Value, identity);
        Spawned.Add(identity);
        identity.StartServer(id);
        if (!identity.isServer) return;
        WriteSpawn(identity);
        SendToReady(Writer.Written, Transport.ReliableChannel);
    }

    /// <summary>Takes an object away from everybody.</summary>
    public static void Destroy(GameObject thing)
    {
        if (thing == null) return;
        if (thing.Get<NetworkIdentity>() is { isServer: true } identity)
        {
            identity.TellNetworkDestroy();
            Forget(identity);
        }
        thing.Destroy();
    }

    /// <summary>Activates and spawns every object that the recipes of the open scenes have placed.</summary>
    public static void SpawnObjects()
    {
        if (!active) return;
        foreach (var identity in Placed())
            if (!identity.isServer) Spawn(identity.GameObject);
    }

    /// <summary>Makes an object a connection's player; false when that player has one already.</summary>
    public static bool AddPlayerForConnection(NetworkConnection? connection, GameObject thing, short controllerId)
    {
        if (connection is null || thing == null) return false;
        if (connection.playerControllers.TryGetValue(controllerId, out var present) && present != null) return false;
        return ReplacePlayerForConnection(connection, thing, controllerId);
    }

    /// <summary>Makes an object a connection's player in place of the one before.</summary>
    public static bool ReplacePlayerForConnection(NetworkConnection? connection, GameObject thing, short controllerId)
    {
        if (connection is null || thing == null || thing.Get<NetworkIdentity>() is not { } identity) return false;
        if (connection.playerControllers.TryGetValue(controllerId, out var before) && before != null) before.connectionToClient = null;
        connection.playerControllers[controllerId] = identity;
        identity.connectionToClient = connection;
        identity.playerControllerId = controllerId;
        Spawn(thing);
        SendOwner(connection, identity);
        return true;
    }

    /// <summary>Marks a connection ready and shows it all spawned objects.</summary>
    public static void SetClientReady(NetworkConnection connection)
    {
        connection.isReady = true;
        SendSpawnState(connection, 0);
        for (var i = 0; i < Spawned.Count; i++)
        {
            WriteSpawn(Spawned[i]);
            connection.SendBytes(Writer.Written, Transport.ReliableChannel);
            if (Spawned[i].connectionToClient == connection) SendOwner(connection, Spawned[i]);
        }
        SendSpawnState(connection, 1);
    }

    /// <summary>Stops showing objects to a connection, for a scene change.</summary>
    public static void SetClientNotReady(NetworkConnection connection)
    {
        connection.ReadyWaits = false;
        if (!connection.isReady) return;
        connection.isReady = false;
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
        active = false;
        foreach (var identity in Spawned) identity.StopServer();
        Connections.Clear();
        Present.Clear();
        Objects.Clear();
        Spawned.Clear();
        lastNetId = 0;
    }

    /// <summary>Receives what has come, then sends what has changed.</summary>
    internal static void Update()
    {
        if (!active) return;
        if (Connections is [LocalConnection own, ..])
        {
            own.Collect();
            own.Deliver();
            if (own.Closed) Remove(own);
        }
        transport?.Poll();

        for (var i = 0; i < Present.Count; i++)
        {
            // A dropped one leaves its place when the transport tells of its end.
            var connection = Present[i];
            if (connection is RemoteConnection remote && (remote.Broken || remote.Faults.TooMany)) remote.Disconnect();
            else if (connection.ReadyWaits && Clock.RealNow - connection.ReadySince >= ReadyPause) connection.Raise(MsgType.Ready);
        }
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
        foreach (var connection in Present) (connection as RemoteConnection)?.Flush();
        transport?.Push();
    }

    /// <summary>Whether a connection has said that it is ready too soon after the last time; it is heard later then.</summary>
    internal static bool PostponeReady(NetworkConnection connection)
    {
        connection.ReadyWaits = connection is RemoteConnection && Clock.RealNow - connection.ReadySince < ReadyPause;
        if (!connection.ReadyWaits) connection.ReadySince = Clock.RealNow;
        return connection.ReadyWaits;
    }

    /// <summary>Takes in the host's own client as connection 0 and tells so at once.</summary>
    internal static void ConnectLocalClient(LocalConnection connection)
    {
        if (Connections.Count == 0) Connections.Add(null);
        Remove(Connections[0]);
        Connections[0] = connection;
        Present.Add(connection);
        connection.Raise(MsgType.Connect);
    }

    internal static void SendToReady(ReadOnlySpan<byte> message, int channel)
    {
        foreach (var connection in Present)
            if (connection.isReady) connection.SendBytes(message, channel);
    }

    /// <summary>Takes an object out of the tables and from the clients.</summary>
    internal static void Forget(NetworkIdentity identity)
    {
        if (!Objects.Remove(identity.netId.Value)) return;
        Spawned.Remove(identity);
        Writer.StartMessage(MsgType.ObjectDestroy);
        Writer.Write(identity.netId);
        Writer.FinishMessage();
        SendToReady(Writer.Written, Transport.ReliableChannel);
    }

    /// <summary>The networked objects that scene recipes have placed, switched off ones included.</summary>
    internal static List<NetworkIdentity> Placed()
    {
        var placed = new List<NetworkIdentity>();
        foreach (var scene in Scenes.All) Toybox.Find.All(scene, placed, inactive: true);
        placed.RemoveAll(static identity => identity.sceneId == 0);
        return placed;
    }

    /// <summary>The spawned object with an id, or none.</summary>
    internal static NetworkIdentity? Find(NetworkInstanceId id) =>
        Objects.TryGetValue(id.Value, out var identity) && identity != null ? identity : null;

    static void Connect(TransportLink link)
    {
        if (Connections.Count == 0) Connections.Add(null);
        var connection = new RemoteConnection(Connections.Count, link, Handlers, PendingPackets);
        link.Connection = connection;
        link.Welcome(connection.connectionId);
        Connections.Add(connection);
        Present.Add(connection);
        connection.Raise(MsgType.Connect);
    }

    static void Remove(NetworkConnection? connection)
    {
        if (connection is null || !Present.Remove(connection)) return;
        connection.Disconnect();
        Connections[connection.connectionId] = null;
        connection.Raise(MsgType.Disconnect);
    }

    static void OnCommand(NetworkMessage message)
    {
        var hash = (int)message.reader.ReadPackedUInt32();
        var id = message.reader.ReadNetworkId();
        if (Find(id) is not { } identity) WireLog.Warn($"Instance not found when handling Command message [netId={id}]");
        else if (identity.connectionToClient != message.conn) WireLog.Warn($"Command for object without authority [netId={id}]");
        else NetworkCalls.Run(hash, isCommand: true, identity, message.reader);
    }

    static void WriteSpawn(NetworkIdentity identity)
    {
        State.SeekZero();
        identity.WriteAll(State);
        var placed = identity.sceneId != 0;
        Writer.StartMessage(placed ? MsgType.ObjectSpawnScene : MsgType.ObjectSpawn);
        Writer.Write(identity.netId);
        if (placed) Writer.WritePackedUInt32(identity.sceneId);
        else Writer.Write(identity.assetId);
        Writer.Write(identity.Transform.Position);
        Writer.WriteBytesAndSize(State.Written);
        if (!placed) Writer.Write(identity.Transform.Rotation);
        Writer.FinishMessage();
    }

    static void SendOwner(NetworkConnection connection, NetworkIdentity identity)
    {
        Writer.StartMessage(MsgType.Owner);
        Writer.Write(identity.netId);
        Writer.WritePackedUInt32((uint)identity.playerControllerId);
        Writer.FinishMessage();
        connection.SendBytes(Writer.Written, Transport.ReliableChannel);
    }

    static void SendSpawnState(NetworkConnection connection, uint state)
    {
        Writer.StartMessage(MsgType.SpawnFinished);
        Writer.WritePackedUInt32(state);
        Writer.FinishMessage();
        connection.SendBytes(Writer.Written, Transport.ReliableChannel);
    }

    internal static void ResetStatics()
    {
        Reset();
        Handlers.Clear();
        dontListen = false;
        MaxConnections = DefaultMaxConnections;
    }
}
