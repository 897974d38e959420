using Wire;

/// <summary>Numbers the bulb fittings of a stage, and tells all clients which of them has broken.</summary>
public sealed class BulbBreakManager : NetworkBehaviour
{
    const int kRpcRpcBreak = unchecked((int)0x9F533972);

    static BulbBreakManager? _instance;

    public BulbBreakerStopOnJointBreak[] bulbs = [];

    static BulbBreakManager()
    {
        RegisterRpcDelegate<BulbBreakManager>(kRpcRpcBreak, static (relay, reader) =>
        {
            if (relay.CanRunRpc(nameof(RpcBreak))) relay.RpcBreak((int)reader.ReadPackedUInt32());
        });
    }

    /// <summary>Breaks a fitting on all machines. To be called on the server; does nothing on a stage without a manager.</summary>
    public static void Break(int id) => _instance.Live()?.CallRpcBreak(id);

    public static void ResetStatics() => _instance = null;

    /// <summary>Numbers the fittings. A stage's recipe calls it after building them all.</summary>
    /// <param name="below">
    /// Parent of the fittings, needed in a recipe, since a scene can't be searched while it is being built. Leave it out for an open scene.
    /// </param>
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
