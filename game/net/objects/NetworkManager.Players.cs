namespace Wire;

/// <summary>The order in which players get the start positions.</summary>
public enum PlayerSpawnMethod { Random = 0, RoundRobin = 1 }

// The player objects that clients request, and their start positions.
partial class NetworkManager
{
    const int MostPlayersPerConnection = 32;

    static readonly List<Transform> StartPositions = [];
    static int nextStartPosition;

    bool firstPlayerDue;

    public static IReadOnlyList<Transform> startPositions => StartPositions;

    /// <summary>The template of players.</summary>
    public Template? playerPrefab { get; set; }

    /// <summary>Whether a client requests player 0 as soon as it is ready.</summary>
    public bool autoCreatePlayer { get; set; } = true;

    public PlayerSpawnMethod playerSpawnMethod { get; set; }

    public static void RegisterStartPosition(Transform start) => StartPositions.Add(start);
    public static void UnRegisterStartPosition(Transform start) => StartPositions.Remove(start);

    /// <summary>The start position of the next player; null when there is none.</summary>
    public Transform? GetStartPosition()
    {
        StartPositions.RemoveAll(static start => start == null);
        if (StartPositions.Count == 0) return null;
        if (playerSpawnMethod == PlayerSpawnMethod.Random) return Dice.Shared.Pick(StartPositions);
        if (nextStartPosition >= StartPositions.Count) nextStartPosition = 0;
        return StartPositions[nextStartPosition++];
    }

    /// <summary>Called when a client requests a player and sends extra bytes with the request.</summary>
    public virtual void OnServerAddPlayer(NetworkConnection conn, short playerControllerId, NetworkReader extraMessageReader) =>
        OnServerAddPlayer(conn, playerControllerId);

    /// <summary>Called when a client requests a player. It gets an instance of <see cref="playerPrefab"/> at a start position.</summary>
    public virtual void OnServerAddPlayer(NetworkConnection conn, short playerControllerId)
    {
        if (playerPrefab == null || conn.playerControllers.GetValueOrDefault(playerControllerId) != null)
        {
            WireLog.Error($"Cannot add player {playerControllerId}: it exists already, or the manager has no player template.");
            return;
        }
        var start = GetStartPosition();
        var player = start != null ? playerPrefab.Instantiate(start.Position, start.Rotation) : playerPrefab.Instantiate();
        if (player != null && !NetworkServer.AddPlayerForConnection(conn, player, playerControllerId)) player.Destroy();
    }

    /// <summary>Called when a client removes one of its players.</summary>
    public virtual void OnServerRemovePlayer(NetworkConnection conn, NetworkIdentity player)
    {
        conn.playerControllers.Remove(player.playerControllerId);
        NetworkServer.Destroy(player.GameObject);
    }

    protected static void ClearStartPositions()
    {
        StartPositions.Clear();
        nextStartPosition = 0;
    }

    void BecomeReady(NetworkConnection conn) => firstPlayerDue = ClientScene.Ready(conn) && autoCreatePlayer;

    // Not while either side is loading: the player would be destroyed with the old scene.
    void AddFirstPlayerIfDue()
    {
        if (!firstPlayerDue || ChangingScene || !ClientScene.SpawnFinished) return;
        firstPlayerDue = false;
        ClientScene.AddPlayer(0);
    }

    void OnAddPlayerMessage(NetworkMessage message)
    {
        var request = message.ReadMessage<AddPlayerMessage>();
        if (request.playerControllerId is < 0 or >= MostPlayersPerConnection) message.conn.CountFault();
        else if (request.msgData.Length == 0) OnServerAddPlayer(message.conn, request.playerControllerId);
        else OnServerAddPlayer(message.conn, request.playerControllerId, new NetworkReader(request.msgData));
    }

    void OnRemovePlayerMessage(NetworkMessage message)
    {
        var player = message.conn.playerControllers.GetValueOrDefault(message.ReadMessage<RemovePlayerMessage>().playerControllerId);
        if (player != null) OnServerRemovePlayer(message.conn, player);
    }
}
