namespace Wire;

/// <summary>What the client side of this process knows of the server's objects.</summary>
public static class ClientScene
{
    static readonly Dictionary<uint, NetworkIdentity> Objects = [];
    static readonly Dictionary<uint, NetworkIdentity> Placed = [];
    static readonly Dictionary<NetworkHash128, Template> Templates = [];
    static readonly Dictionary<uint, short> EarlyOwners = [];
    static readonly Dictionary<short, NetworkIdentity> Players = [];

    static bool readyWaits;

    /// <summary>The connection on which this client has said that it is ready.</summary>
    public static NetworkConnection? readyConnection { get; private set; }

    /// <summary>Whether the server may show objects to this client.</summary>
    public static bool ready { get; private set; }

    /// <summary>The players of this process by controller id.</summary>
    public static IReadOnlyDictionary<short, NetworkIdentity> localPlayers => Players;

    /// <summary>All objects that the server has shown, by network id; destroyed ones until they are cleaned up.</summary>
    public static IReadOnlyDictionary<uint, NetworkIdentity> objects => Objects;

    /// <summary>
    /// On a remote client, from the order to change scene until everybody has been told of the new one. What the server shows
    /// meanwhile would stand in the old scene and go with it; it comes again after <see cref="Ready"/>.
    /// </summary>
    internal static bool ChangingScene { get; set; }

    /// <summary>Tells the server that this client has its scene and wants to see the objects.</summary>
    public static bool Ready(NetworkConnection? connection)
    {
        if (connection is null) return false;
        if (ready && readyConnection is not null && readyConnection != connection)
        {
            WireLog.Error("A connection has already been set as ready. There can only be one.");
            return false;
        }
        ready = readyWaits = true;
        readyConnection = connection;
        return true;
    }

    /// <summary>
    /// Passes on to the server what <see cref="Ready"/> has said, at the end of an update: with the word that a connection stands
    /// often comes the order to change scene, and then there is nothing to see yet.
    /// </summary>
    internal static void TellReady()
    {
        if (!readyWaits || ChangingScene) return;
        readyWaits = false;
        readyConnection?.SendByChannel(MsgType.Ready, new EmptyMessage(), Transport.ReliableChannel);
    }

    /// <summary>Makes the host's own client, connected to the server of this process.</summary>
    public static NetworkClient ConnectLocalServer()
    {
        var client = new NetworkClient();
        client.ConnectLocal();
        return client;
    }

    /// <summary>Lets the server's spawn messages make objects from a template.</summary>
    public static void RegisterPrefab(Template template)
    {
        if (template.Specimen?.Get<NetworkIdentity>() is null) Log.Error($"The template \"{template.Name}\" has no NetworkIdentity.");
        else Templates[NetworkIdentity.IdOf(template)] = template;
    }

    public static void UnregisterPrefab(Template template) => Templates.Remove(NetworkIdentity.IdOf(template));

    /// <summary>Collects the objects that the loaded scene has placed, so that the server's messages find them.</summary>
    public static void KZPrepararObjetosEscena()
    {
        Placed.Clear();
        foreach (var identity in NetworkServer.Placed())
            if (!identity.GameObject.Active && !identity.isClient) Placed[identity.sceneId] = identity;
    }

    /// <summary>Forgets the objects that are gone, and answers how many there were.</summary>
    public static int KZLimpiarObjetosDestruidos()
    {
        var before = Objects.Count;
        foreach (var (id, identity) in Objects)
            if (identity == null) Objects.Remove(id);
        return before - Objects.Count;
    }

    /// <summary>The object that the server knows under an id, or none.</summary>
    public static GameObject? FindLocalObject(NetworkInstanceId id) => Find(id)?.GameObject;

    internal static void RegisterHandlers(HandlerTable handlers)
    {
        handlers.Set(MsgType.ObjectSpawn, OnSpawn);
        handlers.Set(MsgType.ObjectSpawnScene, OnSpawnScene);
        handlers.Set(MsgType.SpawnFinished, static _ => { });
        handlers.Set(MsgType.ObjectDestroy, OnDestroy);
        handlers.Set(MsgType.Owner, OnOwner);
        handlers.Set(MsgType.UpdateVars, OnUpdateVars);
        handlers.Set(MsgType.Rpc, OnRpc);
    }

    /// <summary>The server has said that a scene change comes.</summary>
    internal static void SetNotReady() => ready = readyWaits = false;

    internal static void Forget(NetworkConnection connection)
    {
        if (readyConnection != connection) return;
        readyConnection = null;
        SetNotReady();
    }

    /// <summary>Takes away what the server has shown: made objects go, placed ones are switched off again.</summary>
    internal static void Shutdown()
    {
        foreach (var identity in Objects.Values.ToArray())
        {
            if (identity == null) continue;
            identity.StopClient();
            if (identity.sceneId == 0) identity.GameObject.Destroy();
            else identity.GameObject.SetActive(false);
        }
        Objects.Clear();
        Placed.Clear();
        Templates.Clear();
        EarlyOwners.Clear();
        Players.Clear();
        ChangingScene = false;
        SetNotReady();
        readyConnection = null;
    }

    static NetworkIdentity? Find(NetworkInstanceId id) =>
        Objects.TryGetValue(id.Value, out var identity) && identity != null ? identity : null;

    static void OnSpawn(NetworkMessage message)
    {
        var reader = message.reader;
        var (id, asset, position) = (reader.ReadNetworkId(), reader.ReadNetworkHash128(), reader.ReadVector3());
        var state = reader.ReadBytesAndSize();
        var rotation = reader.ReadQuaternion();
        if (IsHere(id, message.conn)) return;
        if (!Templates.TryGetValue(asset, out var template) || template == null)
        {
            WireLog.Error($"Failed to spawn server object, did you forget to add it to the NetworkManager? assetId={asset}");
            return;
        }
        if (template.Instantiate(position, rotation)?.Get<NetworkIdentity>() is { } made) Take(id, made, message.conn, state);
    }

    static void OnSpawnScene(NetworkMessage message)
    {
        var reader = message.reader;
        var (id, sceneId, position) = (reader.ReadNetworkId(), reader.ReadPackedUInt32(), reader.ReadVector3());
        var state = reader.ReadBytesAndSize();
        if (IsHere(id, message.conn)) return;
        if (!Placed.Remove(sceneId, out var placed) || placed == null)
        {
            WireLog.Error($"Spawn scene object not found for {sceneId}");
            return;
        }
        placed.Transform.Position = position;
        placed.GameObject.SetActive(true);
        Take(id, placed, message.conn, state);
    }

    static void OnDestroy(NetworkMessage message)
    {
        var id = message.reader.ReadNetworkId();
        if (!Objects.Remove(id.Value, out var identity) || identity == null || identity.isServer) return;
        identity.TellNetworkDestroy();
        identity.GameObject.Destroy();
    }

    static void OnOwner(NetworkMessage message)
    {
        var (id, controller) = (message.reader.ReadNetworkId(), (short)message.reader.ReadPackedUInt32());
        if (Find(id) is { } identity) Own(identity, controller);
        else EarlyOwners[id.Value] = controller;
    }

    static void OnUpdateVars(NetworkMessage message)
    {
        var id = message.reader.ReadNetworkId();
        if (ChangingScene) return;
        if (Find(id) is not { } identity) WireLog.Warn($"Did not find target for sync message for {id}");
        // The host's own fields are the newer ones, and their hooks have run.
        else if (!identity.isServer) identity.Read(message.reader, initial: false, message.channelId);
    }

    static void OnRpc(NetworkMessage message)
    {
        var hash = (int)message.reader.ReadPackedUInt32();
        var id = message.reader.ReadNetworkId();
        if (Find(id) is { } identity) NetworkCalls.Run(hash, isCommand: false, identity, message.reader);
        else WireLog.Warn($"Could not find target object with netId:{id} for RPC call");
    }

    /// <summary>Whether there is nothing to be made: the scene is about to go, the object is known, or it is the host's own, which both sides share.</summary>
    static bool IsHere(NetworkInstanceId id, NetworkConnection server)
    {
        if (ChangingScene || Find(id) is not null) return true;
        if (NetworkServer.Find(id) is not { } own) return false;
        Take(id, own, server, null);
        return true;
    }

    static void Take(NetworkInstanceId id, NetworkIdentity identity, NetworkConnection server, byte[]? state)
    {
        Objects[id.Value] = identity;
        identity.StartClient(id, server, state is null ? null : new NetworkReader(state));
        if (EarlyOwners.Remove(id.Value, out var controller)) Own(identity, controller);
    }

    static void Own(NetworkIdentity identity, short controller)
    {
        if (Players.TryGetValue(controller, out var before) && before != null && before != identity) before.StopLocalPlayer();
        Players[controller] = identity;
        identity.StartLocalPlayer(controller);
    }

    internal static void ResetStatics() => Shutdown();
}
