namespace Wire;

// The handlers of the server's messages about objects. A remote server is not trusted.
partial class ClientScene
{
    /// <summary>
    /// The limit of objects in all trees that a remote server spawns: enough for some 150 bruisers, or thousands of toys.
    /// </summary>
    const int MostObjects = 4000;

    /// <summary>The cost of instantiating one object of a tree, in the server's <see cref="MessageBudget"/>.</summary>
    const int ObjectCost = 100;

    /// <summary>The limit of sensible positions. Free pooled items are parked far out, but not as far as this.</summary>
    const float FarthestPosition = 2e6f;

    internal static void RegisterHandlers(HandlerTable handlers)
    {
        handlers.Set(MsgType.ObjectSpawn, OnSpawn);
        handlers.Set(MsgType.ObjectSpawnScene, OnSpawnScene);
        handlers.Set(MsgType.SpawnFinished, static message => SpawnFinished = message.reader.ReadPackedUInt32() == 1);
        handlers.Set(MsgType.ObjectDestroy, OnDestroy);
        handlers.Set(MsgType.ObjectHide, OnHide);
        handlers.Set(MsgType.Owner, OnOwner);
        handlers.Set(MsgType.LocalClientAuthority, OnAuthority);
        handlers.Set(MsgType.UpdateVars, OnUpdateVars);
        handlers.Set(MsgType.Rpc, OnRpc);
        handlers.Set(MsgType.CRC, NetworkCRC.Validate);
    }

    static void OnSpawn(NetworkMessage message)
    {
        var reader = message.reader;
        var server = message.conn;
        var id = reader.ReadNetworkId();
        var asset = reader.ReadNetworkHash128();
        var position = reader.ReadVector3();
        var state = reader.ReadBytesAndSize();
        var rotation = reader.ReadQuaternion();
        if (NeedsNoInstance(id, server) || !CheckPose(position, rotation, server)) return;
        if (!Templates.TryGetValue(asset, out var template) || template == null)
        {
            WireLog.Error($"Failed to spawn server object, did you forget to add it to the NetworkManager? assetId={asset}");
            return;
        }
        var size = CountTree(template.Specimen!.Transform);
        if (CountSpawned() + size > MostObjects) server.Drop(NetworkError.LimitExceeded);
        if (!server.Spend(size * ObjectCost)) return;
        var made = template.Instantiate(position, Quaternion.Normalize(rotation));
        if (made == null) return;
        var identity = made.Get<NetworkIdentity>()!;
        identity.TreeSize = size;
        StartObject(id, identity, server, state);
    }

    static void OnSpawnScene(NetworkMessage message)
    {
        var reader = message.reader;
        var id = reader.ReadNetworkId();
        var sceneId = reader.ReadPackedUInt32();
        var position = reader.ReadVector3();
        var state = reader.ReadBytesAndSize();
        if (NeedsNoInstance(id, message.conn) || !CheckPose(position, Quaternion.Identity, message.conn)) return;
        if (!Placed.Remove(sceneId, out var placed) || placed == null)
        {
            if (!missingReported)
                Log.Error(
                    $"Spawn scene object not found for {sceneId}: the server's \"{Scenes.Active.Name}\" has other networked objects.");
            missingReported = true;
            return;
        }
        placed.Transform.Position = position;
        placed.GameObject.SetActive(true);
        StartObject(id, placed, message.conn, state);
    }

    static void OnDestroy(NetworkMessage message)
    {
        var id = message.reader.ReadNetworkId();
        if (!Objects.Remove(id.Value, out var identity) || identity == null || identity.isServer) return;
        identity.TellNetworkDestroy();
        identity.GameObject.Destroy();
    }

    static void OnHide(NetworkMessage message)
    {
        var id = message.reader.ReadNetworkId();
        if (!Objects.Remove(id.Value, out var identity) || identity == null) return;
        if (identity.isServer)
        {
            identity.TellLocalVisibility(false);
            return;
        }
        identity.TellNetworkDestroy();
        Withdraw(identity);
    }

    static void OnOwner(NetworkMessage message)
    {
        var id = message.reader.ReadNetworkId();
        var controller = (short)message.reader.ReadPackedUInt32();
        if (!TryFind(id, out var identity)) return;
        if (Players.TryGetValue(controller, out var before) && before != null && before != identity) before.StopLocalPlayer();
        Players[controller] = identity;
        identity.StartLocalPlayer(controller);
    }

    static void OnAuthority(NetworkMessage message)
    {
        var id = message.reader.ReadNetworkId();
        var authority = message.reader.ReadBoolean();
        // On a host the server may have given the object to another client while the message waited.
        if (TryFind(id, out var identity) && (!identity.isServer || identity.connectionToClient is LocalConnection))
            identity.SetAuthority(authority);
    }

    static void OnUpdateVars(NetworkMessage message)
    {
        var id = message.reader.ReadNetworkId();
        if (ChangingScene) return;
        if (!TryFind(id, out var identity)) WireLog.Warn($"Did not find target for sync message for {id}");
        // On a host the object is the server's own: its fields are newer, and their hooks have run.
        else if (!identity.isServer) identity.Read(message.reader, initial: false, message.channelId);
    }

    static void OnRpc(NetworkMessage message)
    {
        var hash = (int)message.reader.ReadPackedUInt32();
        var id = message.reader.ReadNetworkId();
        if (TryFind(id, out var identity)) NetworkCalls.Dispatch(hash, NetworkCalls.Kind.ClientRpc, identity, message.reader);
        else WireLog.Warn($"Could not find target object with netId:{id} for RPC call");
    }

    /// <summary>
    /// Whether a spawn message needs no new object: the scene is about to change, the object is known, or this is the host, whose client
    /// shares the server's object.
    /// </summary>
    static bool NeedsNoInstance(NetworkInstanceId id, NetworkConnection server)
    {
        if (ChangingScene || TryFind(id, out _)) return true;
        if (server is not LocalConnection) return false;
        var own = NetworkServer.Find(id);
        if (own == null) return true;
        StartObject(id, own, server, null);
        own.TellLocalVisibility(true);
        return true;
    }

    static bool CheckPose(Vector3 position, Quaternion rotation, NetworkConnection server)
    {
        // NaN fails every comparison, and so this check.
        if (position.Length() < FarthestPosition && rotation.Length() is > 0.5f and < 2) return true;
        server.CountFault();
        return false;
    }

    static void StartObject(NetworkInstanceId id, NetworkIdentity identity, NetworkConnection server, byte[]? state)
    {
        Objects[id.Value] = identity;
        var reader = state is null ? null : new NetworkReader(state);
        try
        {
            identity.StartClient(id, server, reader);
        }
        catch (IndexOutOfRangeException) when (reader is { Overrun: true })
        {
            // The initial state is too short, which is the server's fault. Other exceptions are a component's own, and are logged.
            Objects.Remove(id.Value);
            Withdraw(identity);
            server.CountFault();
        }
    }

    /// <summary>
    /// Removes an object from a remote client. An instance is destroyed; an object of the scene waits to be spawned again.
    /// </summary>
    static void Withdraw(NetworkIdentity identity)
    {
        identity.StopClient();
        if (identity.sceneId == 0)
        {
            identity.GameObject.Destroy();
            return;
        }
        identity.GameObject.SetActive(false);
        Placed[identity.sceneId] = identity;
    }

    static int CountSpawned()
    {
        var count = 0;
        foreach (var identity in Objects.Values) count += identity != null ? identity.TreeSize : 1;
        return count;
    }

    static int CountTree(Transform root)
    {
        var count = 1;
        for (var i = 0; i < root.ChildCount; i++) count += CountTree(root.GetChild(i));
        return count;
    }
}
