using Wire;

namespace KZ.Stages.Train;

// Network messages to the clients: two RPCs, and no variables.
partial class TrackPool
{
    const int SpawnTrackCall = unchecked((int)0x86C6BA32), SetPropsCall = 0x03AFC250;

    readonly Queue<SpawnQueue> _clientSpawnQueue = [];

    /// <summary>On the server: connections since the round's set-up, which do not know the line yet.</summary>
    readonly List<NetworkConnection> newcomers = [];

    static TrackPool()
    {
        RegisterRpcDelegate<TrackPool>(SpawnTrackCall, static (pool, reader) =>
            pool.Rpc_SpawnTrack((Direction)reader.ReadInt32(), (int)reader.ReadPackedUInt32(), (byte)reader.ReadPackedUInt32()));
        RegisterRpcDelegate<TrackPool>(SetPropsCall, static (pool, reader) =>
            pool.Rpc_SetProps((byte)reader.ReadPackedUInt32(), (int)reader.ReadPackedUInt32()));
    }

    readonly record struct SpawnQueue(Direction direction, int props, byte tag);

    public override bool OnSerialize(NetworkWriter writer, bool initialState) => false;

    public override void OnDeserialize(NetworkReader reader, bool initialState) { }

    public override bool OnCheckObserver(NetworkConnection conn)
    {
        if (_gameStarted && !netIdentity.observers.Contains(conn) && !newcomers.Contains(conn)) newcomers.Add(conn);
        return true;
    }

    void TellNewcomers()
    {
        foreach (var newcomer in newcomers)
        {
            if (!netIdentity.observers.Contains(newcomer)) continue;
            foreach (var piece in activeTrack)
            {
                var call = SpawnCall(piece);
                call.FinishMessage();
                newcomer.SendBytes(call.Written, Transport.ReliableChannel);
            }
        }
        newcomers.Clear();
    }

    NetworkWriter SpawnCall(TrackMover piece)
    {
        var call = StartRpc(SpawnTrackCall);
        call.Write((int)piece.Kind);
        call.WritePackedUInt32((uint)piece.ShownProps);
        call.WritePackedUInt32(piece.SyncTag);
        return call;
    }

    void CallRpc_SetProps(byte tag, int props)
    {
        var call = StartRpc(SetPropsCall);
        call.WritePackedUInt32(tag);
        call.WritePackedUInt32((uint)props);
        SendRPCInternal(call, Transport.ReliableChannel, nameof(Rpc_SetProps));
    }

    void Rpc_SpawnTrack(Direction nextDirection, int props, byte tag)
    {
        // A kind without a pool could never be laid, and would block all later ones.
        if (!NetworkServer.active && PoolOf(nextDirection) != null) _clientSpawnQueue.Enqueue(new(nextDirection, props, tag));
    }

    void Rpc_SetProps(byte tag, int props)
    {
        if (NetworkServer.active) return;
        // The set-up may arrive in the same packets as this object, before it listens to the event.
        LayFirstPieces();
        if (!_gameStarted) GameStarted();
        foreach (var piece in activeTrack)
            if (piece.SyncTag == tag) piece.SetProps(props);
    }

    /// <summary>On a client: lays the next piece that the server has announced, once a piece of that kind is free.</summary>
    void LayAnnounced()
    {
        if (!_clientSpawnQueue.TryPeek(out var next)) return;

        // A complete line at rest needs no piece, so an announcement means that the round is running, and names the pieces in use.
        var joinedLate = !_gameStarted && trackQueue == 0;
        if (joinedLate)
        {
            while (activeTrack.Count > 0) activeTrack[0].Repool();
            GameStarted();
        }
        if (!SpawnTrackLogic(next.direction)) return;
        _clientSpawnQueue.Dequeue();
        LastTrack!.SyncTag = next.tag;
        LastTrack.SetProps(next.props);
        // At the end point the piece would be removed before the sync has sent its position.
        if (joinedLate) LastTrack.CachedRigidbody.Position += Vector3.UnitZ * PieceLength;
    }
}
