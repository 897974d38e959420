/*
 * Sends the fan's timing and speed to clients by SyncVars, and its flips, starts and stops by
 * RPCs. Each Network setter hands SetSyncVar a value, its field, its dirty bit and a hook;
 * OnDeserialize passes later updates to the same hooks. The move and stop hooks set no animation
 * trigger: they clear the _localTriggered flags, on which CheckAnimTriggers acts when it is
 * called. The speed share, which Spin computes from the server's timer, ends as the pitch of the
 * sound loop.
 */
using Wire;

namespace KZ.Stages.Vents;

// Network state for the clients: four SyncVars and four RPCs.
partial class FanController
{
    const uint MoveBit = 1, StopBit = 2, AnimationBit = 4, SpeedBit = 8;
    const int CWFlipCall = unchecked((int)0xE4F964DF), ACFlipCall = unchecked((int)0xE075DD8D);
    const int StartedCall = 0x44885E31, StoppedCall = 0x454CAF7D;

    bool _shouldTriggerFanMove, _shouldTriggerFanStop = true;
    float _animationSpeed = 1, speedShare;
    Action<float>? speedHook;

    /// <summary>
    /// Each id must be the one that the matching CallRpc method sends, as the id selects the
    /// handler.
    /// </summary>
    static FanController()
    {
        RegisterCall(CWFlipCall, "Rpc_TriggerCWFlip", static fan => fan.CWFlip());
        RegisterCall(ACFlipCall, "Rpc_TriggerACFlip", static fan => fan.ACFlip());
        RegisterCall(StartedCall, nameof(Rpc_NotifyFanStarted), static fan => fan.Rpc_NotifyFanStarted());
        RegisterCall(StoppedCall, nameof(Rpc_NotifyFanStopped), static fan => fan.Rpc_NotifyFanStopped());
    }

    /// <summary>Current speed as a share of the full speed; close to 0 during a rest.</summary>
    public float FanSpeedTValue => speedShare;

    bool Network_shouldTriggerFanMove { set => SetSyncVar(value, ref _shouldTriggerFanMove, MoveBit, OnShouldMove); }
    bool Network_shouldTriggerFanStop { set => SetSyncVar(value, ref _shouldTriggerFanStop, StopBit, OnShouldStop); }
    float Network_animationSpeed { set => SetSyncVar(value, ref _animationSpeed, AnimationBit, OnAnimationSpeed); }
    /// <summary>
    /// The hook is kept in a field because Spin sets the share in each physics step, and a new
    /// delegate each time would be garbage.
    /// </summary>
    float NetworkFanSpeedTValue { set => SetSyncVar(value, ref speedShare, SpeedBit, speedHook ??= SetPitch); }

    public void CallRpc_TriggerCWFlip() => Call(CWFlipCall, "Rpc_TriggerCWFlip");
    public void CallRpc_TriggerACFlip() => Call(ACFlipCall, "Rpc_TriggerACFlip");
    public void CallRpc_NotifyFanStarted() => Call(StartedCall, nameof(Rpc_NotifyFanStarted));
    public void CallRpc_NotifyFanStopped() => Call(StoppedCall, nameof(Rpc_NotifyFanStopped));

    /// <summary>
    /// A full state has no mask; an update starts with one, even if it is 0. Values follow in
    /// ascending bit order, so mask 9 means the move flag, then the share. OnDeserialize must read
    /// in that order.
    /// </summary>
    public override bool OnSerialize(NetworkWriter writer, bool initialState)
    {
        var bits = initialState ? MoveBit | StopBit | AnimationBit | SpeedBit : syncVarDirtyBits;
        if (!initialState) writer.WritePackedUInt32(bits);
        if ((bits & MoveBit) != 0) writer.Write(_shouldTriggerFanMove);
        if ((bits & StopBit) != 0) writer.Write(_shouldTriggerFanStop);
        if ((bits & AnimationBit) != 0) writer.Write(_animationSpeed);
        if ((bits & SpeedBit) != 0) writer.Write(speedShare);
        return bits != 0;
    }

    public override void OnDeserialize(NetworkReader reader, bool initialState)
    {
        // Stored without hooks, so a joining client does not replay an old start or stop;
        // OnStarted begins the loop from the share instead.
        if (initialState)
        {
            (_shouldTriggerFanMove, _shouldTriggerFanStop) = (reader.ReadBoolean(), reader.ReadBoolean());
            (_animationSpeed, speedShare) = (reader.ReadSingle(), ReadShare(reader));
            return;
        }
        var bits = reader.ReadPackedUInt32();
        if ((bits & MoveBit) != 0) OnShouldMove(reader.ReadBoolean());
        if ((bits & StopBit) != 0) OnShouldStop(reader.ReadBoolean());
        if ((bits & AnimationBit) != 0) OnAnimationSpeed(reader.ReadSingle());
        if ((bits & SpeedBit) != 0) SetPitch(speedShare = ReadShare(reader));
    }

    /// <summary>
    /// NaN fails the comparison and gives 0, as negative values do; 1.7 gives 1.
    /// </summary>
    static float ReadShare(NetworkReader reader) => reader.ReadSingle() is > 0 and var share ? Math.Min(share, 1) : 0;

    static void RegisterCall(int id, string name, Action<FanController> run) => RegisterRpcDelegate<FanController>(id, (fan, _) =>
    {
        if (fan.CanRunRpc(name)) run(fan);
    });

    void Call(int id, string name)
    {
        if (CanSendRpc(name)) SendRPCInternal(StartRpc(id), Transport.ReliableChannel, name);
    }

    void SendFlip(bool clockwise)
    {
        if (clockwise) CallRpc_TriggerCWFlip();
        else CallRpc_TriggerACFlip();
    }

    /// <summary>
    /// False is ignored. True also sets the animation speed to 0, until Settle puts it back to 1 a
    /// second after a flip is entered.
    /// </summary>
    void OnShouldMove(bool should)
    {
        if (!should) return;
        _localTriggeredFanMove = false;
        Network_animationSpeed = 0;
    }

    void OnShouldStop(bool should)
    {
        if (should) _localTriggeredFanStop = false;
    }

    void OnAnimationSpeed(float speed)
    {
        // Null until OnStarted has run, or when the fan has no animator.
        if (_animatorRef != null) _animatorRef.Speed = speed;
        SetPitch(speed);
    }
}
