using Skein.StateSync.Routers;
using Wire;

namespace KZ.Networking.Router;

/// <summary>Synchronises a body while all its triggers are syncing, and also sends the state of each trigger, as a bit mask.</summary>
public abstract class TriggerMaskRouter : RigidbodySyncRouter
{
    const int MaxTriggers = 16;

    readonly uint maskBit;
    ushort _triggerSyncs;

    /// <param name="maskBit">The dirty bit of the triggers' states.</param>
    private protected TriggerMaskRouter(uint maskBit) => this.maskBit = maskBit;

    private protected override uint WholeState => base.WholeState | maskBit;

    /// <summary>The number before the triggers' states in a delta. The states follow if its lowest bit is set.</summary>
    private protected abstract uint DeltaHeader { get; }

    /// <summary>The number of triggers that count, from the first on.</summary>
    private protected virtual int TriggerCount => _Triggers.Length;

    /// <summary>Stores the mask, and applies it to the triggers if they are loaded.</summary>
    public void SetTriggerSync(ushort bits)
    {
        SetSyncVar(bits, ref _triggerSyncs, maskBit);
        for (var i = 0; i < Math.Min(TriggerCount, MaxTriggers); i++) _Triggers[i].Live()?.OverrideSync(GetState(i));
    }

    public bool GetState(int index) => index is >= 0 and < MaxTriggers && (_triggerSyncs >> index & 1) != 0;

    /// <summary>Records the state of a trigger, to be sent to the clients.</summary>
    public void UpdateTriggerSync(int index, bool value)
    {
        if (index is < 0 or >= MaxTriggers || GetState(index) == value) return;
        // Not by SetTriggerSync: the mask comes from the host's triggers, and applying it would reset those that are not recorded yet.
        SetSyncVar((ushort)(_triggerSyncs ^ 1 << index), ref _triggerSyncs, maskBit);
        Resends.MajorChange();
    }

    public override bool OnSerialize(NetworkWriter writer, bool forceAll)
    {
        var wrote = base.OnSerialize(writer, forceAll);
        if (!forceAll) writer.WritePackedUInt32(DeltaHeader);
        if (!forceAll && (DeltaHeader & 1) == 0) return wrote;
        writer.WritePackedUInt32(_triggerSyncs);
        return true;
    }

    public override void OnDeserialize(NetworkReader reader, bool initialState)
    {
        base.OnDeserialize(reader, initialState);
        if (initialState) _triggerSyncs = (ushort)reader.ReadPackedUInt32();
        else if ((reader.ReadPackedUInt32() & 1) != 0) SetTriggerSync((ushort)reader.ReadPackedUInt32());
    }

    protected override void OnCreated()
    {
        if (!NetworkServer.active) LoadSyncTrigger();
    }

    protected override void InitSync()
    {
        base.InitSync();
        // A client that joins late learns here which joints have broken before.
        if (!NetworkServer.active) SetTriggerSync(_triggerSyncs);
    }

    protected override void OnStartSync()
    {
        if (!NetworkServer.active || !RecordTriggers() || Syncing) return;
        ForceSync();
        base.OnStartSync();
    }

    protected override void OnStopSync()
    {
        if (NetworkServer.active && !RecordTriggers() && Syncing) base.OnStopSync();
    }

    protected override void LoadSyncTrigger()
    {
        base.LoadSyncTrigger();
        if (NetworkServer.active) RecordTriggers();
        else SetTriggerSync(_triggerSyncs);
    }

    /// <summary>Records the states of all triggers, and returns whether all are syncing.</summary>
    private protected bool RecordTriggers()
    {
        var all = true;
        for (var i = 0; i < TriggerCount; i++)
        {
            UpdateTriggerSync(i, _Triggers[i].Syncing);
            all &= _Triggers[i].Syncing;
        }
        return all;
    }
}
