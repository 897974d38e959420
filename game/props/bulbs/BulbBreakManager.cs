using Wire;

/// <summary>Numbers the bulb fittings of a stage, and tells all clients which one has broken.</summary>
public sealed class BulbBreakManager : NetworkBehaviour
{
    const int kRpcRpcBreak = unchecked((int)0x9F533972);

    static BulbBreakManager? _instance;

    public BulbBreakerStopOnJointBreak[] bulbs = [];

    static BulbBreakManager()
    {
        NetworkCRC.RegisterBehaviour(nameof(BulbBreakManager), 0);
        RegisterRpcDelegate<BulbBreakManager>(kRpcRpcBreak, static (relay, reader) =>
        {
            if (relay.CanRunRpc(nameof(RpcBreak))) relay.RpcBreak((int)reader.ReadPackedUInt32());
        });
    }

    /// <summary>For the server. On a stage without a relay it does nothing.</summary>
    public static void Break(int id) => _instance.Live()?.CallRpcBreak(id);

    public static void ResetStatics() => _instance = null;

    /// <summary>For the recipe of a stage, once it has built all its fittings.</summary>
    /// <param name="below">Where they are. A scene can't be searched while it is being built; for an open one leave it out.</param>
    public void FetchAllBulbBreaks(GameObject? below = null)
    {
        bulbs = below != null
            ? [.. below.GetAllInChildren<BulbBreakerStopOnJointBreak>(inactive: true)]
            : [.. Find.All<BulbBreakerStopOnJointBreak>(inactive: true)];
        foreach (var (id, fitting) in bulbs.Index()) fitting._id = id;
    }

    public void CallRpcBreak(int id)
    {
        if (!CanSendRpc(nameof(RpcBreak))) return;
        var call = StartRpc(kRpcRpcBreak);
        call.WritePackedUInt32((uint)id);
        SendRPCInternal(call, Transport.ReliableChannel, nameof(RpcBreak));
    }

    public override bool OnSerialize(NetworkWriter writer, bool initialState) => false;

    public override void OnDeserialize(NetworkReader reader, bool initialState) { }

    protected override void OnAttached()
    {
        if (_instance == null) _instance = this;
    }

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(_instance, this)) _instance = null;
    }

    void RpcBreak(int id) => bulbs.ElementAtOrDefault(id).Live()?.Break();
}
