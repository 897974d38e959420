using System.Diagnostics.CodeAnalysis;

namespace Wire;

/// <summary>
/// The client's view of the server's objects: spawns and destroys them here, and tells the server when the client is ready.
/// </summary>
public static partial class ClientScene
{
    static readonly Dictionary<uint, NetworkIdentity> Objects = [];
    static readonly Dictionary<uint, NetworkIdentity> Placed = [];
    static readonly Dictionary<NetworkHash128, Template> Templates = [];
    static readonly Dictionary<short, NetworkIdentity> Players = [];

    static bool readyWaits, missingReported;

    /// <summary>The connection to the server that <see cref="Ready"/> was called with.</summary>
    public static NetworkConnection? readyConnection { get; private set; }

    /// <summary>Whether the server may show objects to this client.</summary>
    public static bool ready { get; private set; }

    /// <summary>The players of this process by controller id.</summary>
    public static IReadOnlyDictionary<short, NetworkIdentity> localPlayers => Players;

    /// <summary>All objects that the server has shown, by network id; destroyed ones until they are cleaned up.</summary>
    public static IReadOnlyDictionary<uint, NetworkIdentity> objects => Objects;

    /// <summary>
    /// Whether a remote client is changing scene, from the server's order until the new scene is active. Objects spawned meanwhile would be
    /// destroyed with the old scene, so they are ignored; the server spawns them again after <see cref="Ready"/>.
    /// </summary>
    internal static bool ChangingScene { get; set; }

    /// <summary>Whether the server has answered <see cref="Ready"/> by spawning all its objects.</summary>
    internal static bool SpawnFinished { get; private set; }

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
    /// Sends the Ready message, at the end of an update. Often the connect event comes together with the order to change scene, and then
    /// the message has to wait.
    /// </summary>
    internal static void TellReady()
    {
        if (!readyWaits || ChangingScene) return;
        readyWaits = false;
        readyConnection?.SendByChannel(MsgType.Ready, new EmptyMessage(), Transport.ReliableChannel);
    }

    /// <summary>Asks the server for a player object; false when the id has one, or this client is not ready.</summary>
    public static bool AddPlayer(short playerControllerId, MessageBase? extraMessage = null)
    {
        if (!ready || playerControllerId < 0 || Players.GetValueOrDefault(playerControllerId) != null) return false;
        var extra = new NetworkWriter();
        extraMessage?.Serialize(extra);
        var message = new AddPlayerMessage { playerControllerId = playerControllerId, msgData = extra.ToArray() };
        return readyConnection!.SendByChannel(MsgType.AddPlayer, message, Transport.ReliableChannel);
    }

    /// <summary>Asks the server to destroy a player object; false when the id has none.</summary>
    public static bool RemovePlayer(short playerControllerId)
    {
        if (readyConnection is null || !Players.Remove(playerControllerId)) return false;
        var message = new RemovePlayerMessage { playerControllerId = playerControllerId };
        return readyConnection.SendByChannel(MsgType.RemovePlayer, message, Transport.ReliableChannel);
    }

    /// <summary>Creates the host's own client, connected to the server of this process.</summary>
    public static NetworkClient ConnectLocalServer()
    {
        var client = new NetworkClient();
        client.ConnectLocal();
        return client;
    }

    /// <summary>Registers a template for the server's spawn messages.</summary>
    public static void RegisterPrefab(Template template)
    {
        if (template.Specimen == null || template.Specimen.Get<NetworkIdentity>() == null)
            Log.Error($"The template \"{template.Name}\" has no NetworkIdentity.");
        else Templates[NetworkIdentity.IdOf(template)] = template;
    }

    public static void UnregisterPrefab(Template template) => Templates.Remove(NetworkIdentity.IdOf(template));

    /// <summary>Collects the objects that the loaded scene has placed, so that the server's messages find them.</summary>
    public static void KZPrepararObjetosEscena()
    {
        Placed.Clear();
        missingReported = false;
        foreach (var identity in NetworkServer.Placed())
            if (!identity.GameObject.ActiveSelf && !identity.isClient) Placed[identity.sceneId] = identity;
    }

    /// <summary>Forgets the destroyed objects, and returns their number.</summary>
    public static int KZLimpiarObjetosDestruidos()
    {
        var before = Objects.Count;
        foreach (var (id, identity) in Objects)
            if (identity == null) Objects.Remove(id);
        return before - Objects.Count;
    }

    /// <summary>The object with a network id, or null.</summary>
    public static GameObject? FindLocalObject(NetworkInstanceId id) => TryFind(id, out var identity) ? identity.GameObject : null;

    /// <summary>Called when the server announces a scene change: it stops showing objects until the client is ready again.</summary>
    internal static void SetNotReady() => ready = readyWaits = SpawnFinished = false;

    internal static void Forget(NetworkConnection connection)
    {
        if (readyConnection != connection) return;
        readyConnection = null;
        SetNotReady();
    }

    /// <summary>Removes the server's objects: instances are destroyed, those of the scene are deactivated.</summary>
    internal static void Shutdown()
    {
        foreach (var identity in Objects.Values.ToArray())
            if (identity != null) Withdraw(identity);
        Objects.Clear();
        Placed.Clear();
        Templates.Clear();
        Players.Clear();
        ChangingScene = missingReported = false;
        SetNotReady();
        readyConnection = null;
    }

    static bool TryFind(NetworkInstanceId id, [NotNullWhen(true)] out NetworkIdentity? identity) =>
        Objects.TryGetValue(id.Value, out identity) && identity != null;

    internal static void ResetStatics() => Shutdown();
}
