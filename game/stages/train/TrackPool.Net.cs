using Wire;

namespace KZ.Stages.Train;

// What travels to the clients: two calls, and no variables.
partial class TrackPool
{
    const int SpawnTrackCall = unchecked((int)0x86C6BA32), SetPropsCall = 0x03AFC250;

    readonly Queue<SpawnQueue> _clientSpawnQueue = [];

    /// <summary>On the server: who has come since the round was set up, and does not know the line yet.</summary>
    readonly List<NetworkConnection> newcomers = [];

    static TrackPool()
    {
        NetworkCRC.RegisterBehaviour(nameof(TrackPool), 0);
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
        // A kind that can never be laid would hold up all that follow.
        if (!NetworkServer.active && PoolOf(nextDirection) != null) _clientSpawnQueue.Enqueue(new(nextDirection, props, tag));
    }

    void Rpc_SetProps(byte tag, int props)
    {
        if (NetworkServer.active) return;
        // The set-up can come with the very packets that bring this object, before it has begun to listen.
        LayFirstPieces();
        if (!_gameStarted) GameStarted();
        foreach (var piece in activeTrack)
            if (piece.SyncTag == tag) piece.SetProps(props);
    }

    /// <summary>On a client: lays the next piece that the server has announced, once one of its kind is free.</summary>
    void LayAnnounced()
    {
        if (!_clientSpawnQueue.TryPeek(out var next)) return;

        // A line that is whole and at rest needs no piece: the round is under way, and these are the pieces in play.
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
        // At the end point it would be taken away before the sync has said where it lies.
        if (joinedLate) LastTrack.CachedRigidbody.Position += Vector3.UnitZ * PieceLength;
    }
}
