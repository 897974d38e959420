namespace Wire;

// Spawns and destroys objects, and makes them players of connections.
partial class NetworkServer
{
    static readonly Dictionary<uint, NetworkIdentity> Objects = [];
    static readonly List<NetworkIdentity> Spawned = [];

    static uint lastNetId;

    /// <summary>The spawned objects by network id.</summary>
    public static IReadOnlyDictionary<uint, NetworkIdentity> objects => Objects;

    /// <summary>
    /// Spawns an object: gives it a network id, starts it on the server and shows it to its observers. Does nothing if it is spawned.
    /// </summary>
    public static void Spawn(GameObject thing)
    {
        if (!active || thing == null) return;
        var identity = thing.Get<NetworkIdentity>();
        if (identity == null)
        {
            WireLog.Error($"\"{thing.Name}\" cannot be spawned: it has no NetworkIdentity.");
            return;
        }
        if (identity.isServer) return;
        thing.SetActive(true);
        // The object's first callbacks may have destroyed or spawned it.
        if (identity == null || identity.isServer) return;
        var id = new NetworkInstanceId(++lastNetId);
        Objects.Add(id.Value, identity);
        Spawned.Add(identity);
        identity.StartServer(id);
        if (identity != null) identity.RebuildObservers(initialize: true);
    }

    /// <summary>Destroys an object on the server and on all clients.</summary>
    public static void Destroy(GameObject thing)
    {
        if (thing == null) return;
        var identity = thing.Get<NetworkIdentity>();
        if (identity != null && identity.isServer)
        {
            identity.TellNetworkDestroy();
            Forget(identity);
        }
        thing.Destroy();
    }

    /// <summary>Activates and spawns all networked objects of the open scenes.</summary>
    public static void SpawnObjects()
    {
        if (!active) return;
        var waiting = Placed().FindAll(static identity => !identity.isServer);
        // All are activated before the first one starts, as it may look for the others.
        foreach (var identity in waiting) identity.GameObject.SetActive(true);
        foreach (var identity in waiting) Spawn(identity.GameObject);
    }

    /// <summary>Makes an object a connection's player; false when the controller id has one already.</summary>
    public static bool AddPlayerForConnection(NetworkConnection? connection, GameObject thing, short controllerId)
    {
        if (connection is null || thing == null) return false;
        if (connection.playerControllers.TryGetValue(controllerId, out var present) && present != null) return false;
        return ReplacePlayerForConnection(connection, thing, controllerId);
    }

    /// <summary>Makes an object a connection's player, in place of the controller id's previous one.</summary>
    public static bool ReplacePlayerForConnection(NetworkConnection? connection, GameObject thing, short controllerId)
    {
        if (connection is null || thing == null) return false;
        var identity = thing.Get<NetworkIdentity>();
        if (identity == null) return false;
        if (connection.playerControllers.TryGetValue(controllerId, out var before) && before != null) before.Disown();
        identity.Disown();
        connection.playerControllers[controllerId] = identity;
        identity.connectionToClient = connection;
        identity.playerControllerId = controllerId;
        if (!identity.isServer)
        {
            Spawn(thing);
            return true;
        }
        if (identity.localPlayerAuthority) identity.AssignClientAuthority(connection);
        if (identity.Observers.Contains(connection)) ObjectMessages.SendOwnership(connection, identity);
        else if (connection.isReady) identity.Offer(connection);
        return true;
    }

    /// <summary>Destroys a connection's players and the objects over which it has authority.</summary>
    public static void DestroyPlayersForConnection(NetworkConnection connection)
    {
        foreach (var identity in Spawned.FindAll(identity => identity.connectionToClient == connection)) Destroy(identity.GameObject);
        connection.playerControllers.Clear();
    }

    /// <summary>Forgets an object, and destroys it on the clients.</summary>
    internal static void Forget(NetworkIdentity identity)
    {
        if (!Objects.Remove(identity.netId.Value)) return;
        Spawned.Remove(identity);
        identity.connectionToClient?.clientOwnedObjects.Remove(identity.netId);
        foreach (var observer in identity.Observers) ObjectMessages.SendId(observer, MsgType.ObjectDestroy, identity);
        identity.ClearObservers();
    }

    // An object below an inactive one never gets its callbacks, so it doesn't report that it is destroyed.
    static void ForgetDestroyed()
    {
        for (var i = Spawned.Count - 1; i >= 0; i--)
            if (Spawned[i] == null) Forget(Spawned[i]);
    }

    /// <summary>The networked objects that are part of the open scenes, inactive ones included.</summary>
    internal static List<NetworkIdentity> Placed()
    {
        var placed = new List<NetworkIdentity>();
        foreach (var scene in Scenes.All) Toybox.Find.All(scene, placed, inactive: true);
        placed.RemoveAll(static identity => identity.sceneId == 0);
        return placed;
    }

    /// <summary>The spawned object with a network id, or null.</summary>
    internal static NetworkIdentity? Find(NetworkInstanceId id) =>
        Objects.TryGetValue(id.Value, out var identity) && identity != null ? identity : null;
}
