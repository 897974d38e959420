/*
 * Runs a road sign from spawn to repool, with the server in charge of both its movement and its
 * board. Spawning picks a random board and puts the body at the start; each server step then moves
 * it on until it nears the end and goes back to the pool. The board index reaches clients by a
 * reliable RPC, and is kept so that it can be sent again to late joiners.
 */
using Skein.Pooling;
using Wire;

/// <summary>A pooled road sign that the server moves past the stage, showing one of its boards.</summary>
[Needs(typeof(Body))]
public sealed class Sign : PooledSyncItem
{
    const int kRpcRpc_SetActiveBoards = unchecked((int)0x8C719809);
    const float ArrivalDistance = 1;

    static readonly Vector3 BelowTheStage = new(0, -100, 0);

    public Vector3 StartPos, EndPos;

    /// <summary>Speed in metres a second.</summary>
    public float Speed;

    public GameObject[] Boards = [];

    Body _CachedRigidbody = null!;
    /// <summary>
    /// Until a board is chosen, -1 matches no index, so a repeat hides them all.
    /// </summary>
    int shown = -1;

    static Sign()
    {
        RegisterRpcDelegate<Sign>(kRpcRpc_SetActiveBoards, static (sign, reader) =>
        {
            if (sign.CanRunRpc(nameof(Rpc_SetActiveBoards))) sign.Rpc_SetActiveBoards((int)reader.ReadPackedUInt32());
        });
    }

    public override void OnSpawn()
    {
        base.OnSpawn();
        RandomizeBoards();
        _CachedRigidbody.Position = StartPos;
    }

    public void RandomizeBoards()
    {
        if (NetworkServer.active) SetActiveBoards(Dice.Shared.Range(0, Boards.Length));
    }

    /// <summary>On the server: shows one board on every machine; an index outside the boards hides them all.</summary>
    public void SetActiveBoards(int index)
    {
        if (!NetworkServer.active)
        {
            Log.Warning("[Server] function 'System.Void Sign::SetActiveBoards(System.Int32)' called on client", this);
            return;
        }
        // Stored as well as shown, because RepeatBoards reads it later.
        Show(shown = index);
        CallRpc_SetActiveBoards(index);
    }

    public void CallRpc_SetActiveBoards(int index)
    {
        if (!CanSendRpc(nameof(Rpc_SetActiveBoards))) return;
        var writer = StartRpc(kRpcRpc_SetActiveBoards);
        // A negative index survives the casts: -1 travels as 4294967295 and is read back as -1.
        writer.WritePackedUInt32((uint)index);
        SendRPCInternal(writer, Transport.ReliableChannel, nameof(Rpc_SetActiveBoards));
    }

    public void OnLevelReset()
    {
        if (Active) Repool();
    }

    public override bool OnSerialize(NetworkWriter writer, bool initialState)
    {
        // An initial state means that a client has joined, who has missed the RPC.
        if (initialState && Active) Later(RepeatBoards, 0);
        return base.OnSerialize(writer, initialState);
    }

    /// <summary>
    /// Must run before OnSpawn, which already uses the body.
    /// </summary>
    protected override void OnCreated() => _CachedRigidbody = Get<Body>()!;

    protected override void OnStep()
    {
        if (!NetworkServer.active || !Active) return;
        if (Vector3.Distance(Transform.Position, EndPos) > ArrivalDistance)
        {
            // MoveTowards stops at the target, so a fast sign can't overshoot the arrival check:
            // at 50 m/s and a 0.02 s step it moves at most 1 m.
            _CachedRigidbody.MoveTo(Maths.MoveTowards(_CachedRigidbody.Position, EndPos, Speed * Clock.Step));
            return;
        }
        _CachedRigidbody.Position = BelowTheStage;
        Repool();
    }

    void Rpc_SetActiveBoards(int index) => Show(index);
    void RepeatBoards() => CallRpc_SetActiveBoards(shown);

    void Show(int index)
    {
        for (var i = 0; i < Boards.Length; i++) Boards[i].SetActive(i == index);
    }
}
