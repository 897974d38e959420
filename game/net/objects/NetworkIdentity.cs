namespace Wire;

/// <summary>Gives an object a network id, by which host and clients know it. Every networked component needs one beside it.</summary>
public sealed partial class NetworkIdentity : Component, IPlaced
{
    NetworkBehaviour[] behaviours = [];

    /// <summary>The id of the spawned object, counting up from 1 in a server run; empty until it is spawned.</summary>
    public NetworkInstanceId netId { get; private set; }

    /// <summary>The object's number among the networked objects of its scene; 0 for one that was made later.</summary>
    public uint sceneId => (uint)GameObject.PlacementId;

    /// <summary>The template that the object was made from.</summary>
    public NetworkHash128 assetId => GameObject.Template.Live() is { } template ? IdOf(template) : default;

    /// <summary>Whether the object exists on the server only, and is never spawned on clients.</summary>
    public bool serverOnly { get; set; }

    /// <summary>Whether the client that owns the object gets authority over it.</summary>
    public bool localPlayerAuthority { get; set; }

    /// <summary>Whether this process has authority over the object. The server has, unless it gave it to a client.</summary>
    public bool hasAuthority { get; private set; }

    public bool isServer { get; private set; }
    public bool isClient { get; private set; }
    public bool isLocalPlayer { get; private set; }

    /// <summary>On a client the connection to the server.</summary>
    public NetworkConnection? connectionToServer { get; private set; }

    /// <summary>On the server the connection that owns this object; null for the server's own.</summary>
    public NetworkConnection? connectionToClient { get; internal set; }

    /// <summary>The controller id, if the object is a player of its connection; otherwise -1.</summary>
    public short playerControllerId { get; internal set; } = -1;

    /// <summary>The networked components in their order, as they were when the object was spawned.</summary>
    internal ReadOnlySpan<NetworkBehaviour> Behaviours => behaviours;

    /// <summary>On a remote client: the number of objects in the spawned tree.</summary>
    internal int TreeSize { get; set; }

    /// <summary>
    /// On the server: gives a client authority over the object, so that it may send its commands. False when that is not possible.
    /// </summary>
    public bool AssignClientAuthority(NetworkConnection conn)
    {
        if (!isServer || !localPlayerAuthority || (connectionToClient is not null && connectionToClient != conn))
        {
            WireLog.Error($"AssignClientAuthority needs a spawned object with localPlayerAuthority and no other owner [netId={netId}]");
            return false;
        }
        connectionToClient = conn;
        conn.clientOwnedObjects.Add(netId);
        SetAuthority(false);
        if (Observers.Contains(conn)) ObjectMessages.SendAuthority(conn, this, true);
        return true;
    }

    /// <summary>On the server: takes authority back from the object's owner. Not possible for a player.</summary>
    public bool RemoveClientAuthority(NetworkConnection conn)
    {
        if (!isServer || connectionToClient != conn || playerControllerId >= 0)
        {
            WireLog.Error($"RemoveClientAuthority needs the owner of a spawned object that is no player [netId={netId}]");
            return false;
        }
        Disown();
        return true;
    }

    // In a session, networked objects of a scene stay inactive until the server spawns them, on every machine.
    void IPlaced.OnPlaced()
    {
        if (NetworkServer.active || NetworkClient.active) GameObject.SetActive(false);
    }

    /// <summary>Makes the object the server's own again.</summary>
    internal void Disown()
    {
        var owner = connectionToClient;
        connectionToClient = null;
        if (owner is null || !owner.clientOwnedObjects.Remove(netId)) return;
        // The host's own client shares this flag with the server.
        if (owner is RemoteConnection && Observers.Contains(owner)) ObjectMessages.SendAuthority(owner, this, false);
        SetAuthority(true);
    }

    internal void SetAuthority(bool authority)
    {
        if (hasAuthority == authority) return;
        hasAuthority = authority;
        if (authority) CallAll(static b => b.OnStartAuthority());
        else CallAll(static b => b.OnStopAuthority());
    }

    internal static NetworkHash128 IdOf(Template template) => new(Assets.IdOf(template.Name));

    internal void StartServer(NetworkInstanceId id)
    {
        netId = id;
        isServer = true;
        Gather();
        CallAll(static b => b.OnStartServer());
        if (!isServer) return;
        if (!localPlayerAuthority || connectionToClient is null) SetAuthority(true);
        else connectionToClient.clientOwnedObjects.Add(id);
    }

    /// <summary>Starts the object on a client. On a host it is the server's object at the same time.</summary>
    internal void StartClient(NetworkInstanceId id, NetworkConnection? server, NetworkReader? state)
    {
        if (isClient) return;
        netId = id;
        isClient = true;
        connectionToServer = server;
        if (!isServer) Gather();
        CallAll(static b => b.PreStartClient());
        if (state is not null) Read(state, initial: true, channel: -1);
        CallAll(static b => b.OnStartClient());
    }

    internal void StartLocalPlayer(short controllerId)
    {
        playerControllerId = controllerId;
        if (isLocalPlayer) return;
        isLocalPlayer = true;
        CallAll(static b => b.OnStartLocalPlayer());
    }

    internal void StopLocalPlayer() => isLocalPlayer = false;

    internal void StopServer()
    {
        isServer = hasAuthority = false;
        connectionToClient = null;
        if (!isClient) netId = default;
    }

    internal void StopClient()
    {
        isClient = isLocalPlayer = false;
        connectionToServer = null;
        if (!isServer) (netId, hasAuthority) = (default, false);
    }

    internal void TellNetworkDestroy() => CallAll(static b => b.OnNetworkDestroy());

    internal void TellLocalVisibility(bool visible)
    {
        if (visible) CallAll(static b => b.OnSetLocalVisibility(true));
        else CallAll(static b => b.OnSetLocalVisibility(false));
    }

    internal void WriteAll(NetworkWriter writer)
    {
        foreach (var behaviour in behaviours) behaviour.OnSerialize(writer, true);
    }

    /// <summary>Reads the components of one channel, or all for the initial state.</summary>
    internal void Read(NetworkReader reader, bool initial, int channel)
    {
        foreach (var behaviour in behaviours)
            if (initial || behaviour.GetNetworkChannel() == channel) behaviour.OnDeserialize(reader, initial);
    }

    protected override void OnDestroyed()
    {
        if (isServer) NetworkServer.Forget(this);
    }

    void Gather() => behaviours = [.. GameObject.GetAll<NetworkBehaviour>()];

    void CallAll(Action<NetworkBehaviour> callback)
    {
        foreach (var behaviour in behaviours)
        {
            try
            {
                callback(behaviour);
            }
            catch (Exception error)
            {
                Log.Exception(error, behaviour);
            }
        }
    }
}
