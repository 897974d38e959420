using Skein.Components;
using Skein.Pooling;
using Wire;

namespace KZ.Stages.Train;

/// <summary>
/// An endless railway line under a train that stays near the origin: pieces slide back, return to their pools, and are laid again ahead.
/// </summary>
/// <remarks>The server chooses each piece and tells the clients. Each machine moves and recycles its own pieces.</remarks>
public sealed partial class TrackPool : NetworkBehaviour
{
    /// <summary>Kinds of piece. Left leads towards -x.</summary>
    public enum Direction { Straight, Left, Right, EscalationStart, EscalationEnd }

    public const float PieceLength = 100;

    public int activeTrackPieces = 5;
    public float trackMovementSpeed = 12;

    /// <summary>Distance to the side within which the line wanders freely, and from which it must turn back.</summary>
    public float maxWonderArea = 70, forceReturnArea = 80;

    public Pool? trackPoolStright, trackPoolLeft, trackPoolRight, trackEscalationStart, trackEscalationEnd;

    /// <summary>The pieces in use, oldest first.</summary>
    public readonly List<TrackMover> activeTrack = [];

    public Direction nextTrack;

    /// <summary>Network tag of the next piece. Wraps after 255.</summary>
    public byte _trackTag;

    int trackQueue;
    bool _gameStarted, firstPiecesLaid;
    Vector3 trackEndPoint;
    NetRoundOrganiser? organiser;
    RepoolHandler? onRepool;

    /// <summary>The newest piece.</summary>
    public TrackMover? LastTrack { get; private set; }

    /// <summary>The oldest piece in use with this tag, or null.</summary>
    public TrackMover? GetTrack(byte tag)
    {
        foreach (var piece in activeTrack)
            if (piece.SyncTag == tag) return piece;
        return null;
    }

    protected override void OnStarted()
    {
        LayFirstPieces();
        organiser = NetRoundOrganiser.Instance;
        if (organiser != null) organiser.OnGameSetup += GameStarted;
        if (NetworkServer.active) DrawEscalationTimes();
    }

    protected override void OnFrame()
    {
        if (!NetworkServer.active)
        {
            LayAnnounced();
            return;
        }
        TellNewcomers();
        if (trackQueue >= 1) SpawnTrack(_gameStarted ? nextTrack : Direction.Straight);
        if (_gameStarted) Escalate();
    }

    protected override void OnDestroyed() => StopListening();

    void LayFirstPieces()
    {
        if (firstPiecesLaid) return;
        firstPiecesLaid = true;
        trackQueue = activeTrackPieces;
        trackEndPoint = -Vector3.UnitZ * (activeTrackPieces * 0.5f * PieceLength);
        while (trackQueue > 0 && trackPoolStright.Live() is { FreeItems: > 0 }) SpawnTrackLogic(Direction.Straight);
    }

    void GameStarted()
    {
        StopListening();
        _gameStarted = true;
        foreach (var piece in activeTrack)
        {
            piece.GameStarted = true;
            if (NetworkServer.active) CallRpc_SetProps(piece.SyncTag, piece.RandomizeProps());
        }
    }

    void StopListening()
    {
        if (organiser != null) organiser.OnGameSetup -= GameStarted;
    }

    /// <summary>On the server: lays a piece, of another kind if necessary, and announces it to the clients.</summary>
    void SpawnTrack(Direction kind)
    {
        if (!IsOnServer(nameof(SpawnTrack)) || !SpawnTrackLogic(kind) && !FallbackSpawn()) return;
        LastTrack!.RandomizeProps();
        SendRPCInternal(SpawnCall(LastTrack), Transport.ReliableChannel, nameof(Rpc_SpawnTrack));
    }

    bool FallbackSpawn()
    {
        if (!IsOnServer(nameof(FallbackSpawn))) return false;
        if (!_gameStarted)
        {
            if (SpawnTrackLogic(Direction.Straight)) return true;
            Log.Info("FallbackSpawn: Skipped as not started");
        }
        if (trackQueue > 0 && LastTrack != null)
        {
            Log.Info("FallbackSpawn: Large queu dry pool type regen");
            if (SpawnTrackLogic(LastTrack.GetNextSpawnDirection(avoid: nextTrack))) return true;
        }
        if (activeTrackPieces / 2 >= trackQueue)
        {
            Log.Info("FallbackSpawn: skipped as low value");
            return false;
        }
        Log.Warning("FallbackSpawn: RUNNING OUT PANIC SPAWN");
        if (SpawnTrackLogic(Direction.Straight) || SpawnTrackLogic(Direction.Left) || SpawnTrackLogic(Direction.Right)) return true;
        Log.Error("FallbackSpawn: THE END IS UPON US");
        return false;
    }

    /// <summary>Lays a piece of the given kind after the newest one. Returns false when none is free.</summary>
    bool SpawnTrackLogic(Direction kind)
    {
        if (PoolOf(kind).Live()?.GetNext() is not TrackMover piece)
        {
            Log.Info(Enum.IsDefined(kind) ? $"SpawnTrack: No free {kind}" : "SpawnTrack: Unkown Direction");
            return false;
        }
        startEscalationTriggered |= kind == Direction.EscalationStart;
        endEscalationTriggered |= kind == Direction.EscalationEnd;

        piece.CachedRigidbody.Position = LastTrack != null ? LastTrack.CachedRigidbody.Position + LastTrack.trackSectionOffset : trackEndPoint;
        piece.Kind = kind;
        piece.movementSpeed = trackMovementSpeed;
        piece.endPoint = trackEndPoint;
        piece.OnRepool += onRepool ??= TakeBack;
        LastTrack.Live()?.ConnectTracks(piece);
        (LastTrack, nextTrack) = (piece, ChooseAfter(piece));

        trackQueue--;
        piece.SyncTag = _trackTag++;
        piece.GameStarted = _gameStarted;
        activeTrack.Add(piece);
        return true;
    }

    Pool? PoolOf(Direction kind) => kind switch
    {
        Direction.Straight => trackPoolStright,
        Direction.Left => trackPoolLeft,
        Direction.Right => trackPoolRight,
        Direction.EscalationStart => trackEscalationStart,
        Direction.EscalationEnd => trackEscalationEnd,
        _ => null,
    };

    Direction ChooseAfter(TrackMover piece)
    {
        var x = (piece.LastConnection != null ? piece.LastConnection.TargetLoc : piece.Transform).Position.X;
        if (MathF.Abs(x) < maxWonderArea) return piece.GetNextSpawnDirection();
        if (x == 0) return Direction.Straight;
        var (outwards, back) = x > 0 ? (Direction.Right, Direction.Left) : (Direction.Left, Direction.Right);
        return MathF.Abs(x) < forceReturnArea ? piece.GetNextSpawnDirection(avoid: outwards) : back;
    }

    void TakeBack(IPooledItem item)
    {
        var piece = (TrackMover)item;
        piece.GameStarted = false;
        piece.OnRepool -= onRepool;
        activeTrack.Remove(piece);
        trackQueue = Math.Clamp(trackQueue + 1, 0, activeTrackPieces);
        // Without this, a client that has heard nothing for long would lay the next piece beside a parked one.
        if (piece == LastTrack) LastTrack = null;
    }

    bool IsOnServer(string operation)
    {
        if (!NetworkServer.active) Log.Warning($"[Server] function '{nameof(TrackPool)}.{operation}' called on client", this);
        return NetworkServer.active;
    }
}
