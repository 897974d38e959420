namespace Wire;

/// <summary>Makes an object known to host and clients under one id. Every networked component lives beside one.</summary>
public sealed class NetworkIdentity : Component
{
    NetworkBehaviour[] behaviours = [];

    /// <summary>The id of the spawned object, counting up from 1 in a server run; empty until it is spawned.</summary>
    public NetworkInstanceId netId { get; private set; }

    /// <summary>The number that the scene's recipe gave the object; 0 for one that was made later.</summary>
    public uint sceneId => (uint)GameObject.PlacementId;

    /// <summary>The template that the object was made from.</summary>
    public NetworkHash128 assetId => GameObject.Template is { } template ? IdOf(template) : default;

    public bool isServer { get; private set; }
    public bool isClient { get; private set; }
    public bool isLocalPlayer { get; private set; }

    /// <summary>On a client the connection to the server.</summary>
    public NetworkConnection? connectionToServer { get; private set; }

    /// <summary>On the server the connection whose player this object is; none for the server's own.</summary>
    public NetworkConnection? connectionToClient { get; internal set; }

    /// <summary>Which player of its connection the object is, or -1.</summary>
    public short playerControllerId { get; internal set; } = -1;

    /// <summary>The networked components in their order, as they were when the object was spawned.</summary>
    internal ReadOnlySpan<NetworkBehaviour> Behaviours => behaviours;

    internal static NetworkHash128 IdOf(Template template) => new(Assets.IdOf(template.Name));

    internal void StartServer(NetworkInstanceId id)
    {
        netId = id;
        isServer = true;
        Gather();
        Tell(static b => b.OnStartServer());
    }

    /// <summary>Makes the object a client's; on a host it is the server's at the same time.</summary>
    internal void StartClient(NetworkInstanceId id, NetworkConnection? server, NetworkReader? state)
    {
        if (isClient) return;
        netId = id;
        isClient = true;
        connectionToServer = server;
        if (!isServer) Gather();
        Tell(static b => b.PreStartClient());
        if (state is not null) Read(state, initial: true, channel: -1);
        Tell(static b => b.OnStartClient());
    }

    internal void StartLocalPlayer(short controllerId)
    {
        playerControllerId = controllerId;
        if (isLocalPlayer) return;
        isLocalPlayer = true;
        Tell(static b => b.OnStartLocalPlayer());
    }

    internal void StopLocalPlayer() => isLocalPlayer = false;

    internal void StopServer()
    {
        isServer = false;
        connectionToClient = null;
        if (!isClient) netId = default;
    }

    internal void StopClient()
    {
        isClient = isLocalPlayer = false;
        connectionToServer = null;
        if (!isServer) netId = default;
    }

    internal void TellNetworkDestroy() => Tell(static b => b.OnNetworkDestroy());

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

    void Tell(Action<NetworkBehaviour> callback)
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
