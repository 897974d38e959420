using Skein.StateSync.Parameters;
using Skein.StateSync.Routers.Mappings;
using Skein.StateSync.Syncs;
using Skein.StateSync.Triggers;
using Wire;

namespace Skein.StateSync.Routers;

/// <summary>
/// The networked half of state synchronisation. On the host its triggers say when an object is synced, and it samples the object
/// meanwhile; on a remote client it hands what has arrived to the object's sync.
/// </summary>
public abstract class BaseSyncRouter : NetworkBehaviour
{
    protected const uint SyncingBit = 1;

    /// <summary>The sync comes later, lent by the object's <see cref="LazySyncModel"/>.</summary>
    public bool Lazy;

    /// <summary>The object whose sync this router drives; null for its own.</summary>
    public GameObject? TargetChild;

    /// <summary>The least change of a quantity that is worth sending.</summary>
    public float DeltaThreshold = 0.05f;

    bool _Syncing, _SyncImmediately;
    double nextSample;

    /// <summary>Not on the network yet.</summary>
    public bool _Lock { get; private set; } = true;

    /// <summary>Whether the object is synced now.</summary>
    public bool Syncing => _Syncing;

    public BaseSync? SyncTarget => _Sync;

    /// <summary>The paired sync, or null.</summary>
    protected BaseSync? _Sync { get; set; }

    protected bool syncValid => _Sync != null;

    /// <summary>The triggers that <see cref="LoadSyncTrigger"/> has subscribed to.</summary>
    protected BaseSyncTrigger[] _Triggers { get; private set; } = [];

    public override int GetNetworkChannel() => Transport.StateChannel;
    public override float GetNetworkSendInterval() => 0;

    /// <summary>Unpairs the sync.</summary>
    public void KZSoltarSync() => _Sync = null;

    /// <summary>Begins to sync on the server; false when it cannot or does already.</summary>
    public bool KZForzarSyncServidor()
    {
        if (!NetworkServer.active || !syncValid || _Lock || _Syncing) return false;
        SetSyncing(true);
        return _Syncing;
    }

    /// <summary>Pairs with the next sync that the object lends.</summary>
    public void LoadLazySync()
    {
        LoadSync();
        InitSync();
    }

    public bool DeltaOverThreshold(float current, float prev) => DeltaThreshold <= MathF.Abs(current - prev);

    /// <summary>One frame's work, while the router is on the network and syncing.</summary>
    public void UpdateImpl()
    {
        if (!_Lock && _Syncing) Sync();
    }

    /// <summary>Samples on the server when it is time; hands the received state to the sync on a client.</summary>
    public void Sync()
    {
        if (!syncValid) return;
        if (isServer) TryCalculateMappings();
        else UpdateState();
    }

    public override void OnStartServer() => Unlock();
    public override void OnStartClient() => Unlock();

    public override bool OnSerialize(NetworkWriter writer, bool forceAll)
    {
        if (!forceAll) writer.WritePackedUInt32(syncVarDirtyBits);
        var wrote = forceAll || (syncVarDirtyBits & SyncingBit) != 0;
        if (wrote) writer.Write(_Syncing);
        return WriteChannels(writer, forceAll) || wrote;
    }

    public override void OnDeserialize(NetworkReader reader, bool initialState)
    {
        var flagSent = initialState || (reader.ReadPackedUInt32() & SyncingBit) != 0;
        var syncing = flagSent ? reader.ReadBoolean() : _Syncing;
        // The channels first: a sync that starts must not be handed the pose from before.
        ReadChannels(reader, initialState);
        if (initialState) _Syncing = syncing;
        else if (flagSent) SetSyncing(syncing);
    }

    protected override void OnAttached()
    {
        InitMappings();
        if (!Lazy) LoadSync();
        else if (Get<LazySyncModel>() == null) GameObject.Add<LazySyncModel>();
    }

    protected override void OnEnabled() => SyncManager.AddBaseSyncRouter(this);
    protected override void OnDisabled() => SyncManager.RemoveBaseSyncRouter(this);
    protected override void OnDestroyed() => ReleaseTriggers();

    /// <summary>The router is on the network, or has been given another sync.</summary>
    protected virtual void InitSync()
    {
        if (NetworkServer.active && _Sync != null)
        {
            SetupServerSync(_Sync);
            return;
        }
        if (_Sync != null) _Sync.Init();
        SetSyncing(_Syncing);
    }

    /// <summary>A trigger has started.</summary>
    protected virtual void OnStartSync() => FollowTriggers(true);

    /// <summary>A trigger has stopped.</summary>
    protected virtual void OnStopSync() => FollowTriggers(false);

    protected abstract void InitMappings();

    /// <summary>Finds the sync that this router drives.</summary>
    protected abstract BaseSync? GetSync();

    /// <summary>On a client: hands what has arrived to the sync.</summary>
    protected abstract void UpdateState();

    /// <summary>On the server: samples the object into the channels.</summary>
    protected abstract void CalculateMappings();

    /// <summary>The syncing flag has been set; the sync is told next.</summary>
    protected virtual void PostSyncSet(bool syncing) { }

    /// <summary>Subscribes to the triggers of the synced object. One without any is synced from its first frame.</summary>
    protected virtual void LoadSyncTrigger()
    {
        ReleaseTriggers();
        if (_Sync == null) return;
        var triggers = _Sync.GetAll<BaseSyncTrigger>();
        if (triggers.TrueForAll(static trigger => trigger.OnlyStops)) triggers.Insert(0, _Sync.GameObject.Add<ImmediateSyncTrigger>());
        _Triggers = [.. triggers];
        foreach (var trigger in _Triggers)
        {
            trigger.OnStartSync += OnStartSync;
            trigger.OnStopSync += OnStopSync;
        }
        // At once, so that the spawn message says it: later news travels on a channel on which it could overtake that message and be lost.
        foreach (var trigger in _Triggers)
            if (trigger is ImmediateSyncTrigger) trigger.TriggerStartSync();
    }

    protected void SetSyncing(bool syncing)
    {
        if (syncing != _Syncing) OnSyncingChanged();
        SetSyncVar(syncing, ref _Syncing, SyncingBit);
        PostSyncSet(syncing);
        if (_Sync == null)
        {
            _SyncImmediately = syncing;
            return;
        }
        _Sync.SetSyncing(_Syncing, NetworkServer.active);
        Sync();
    }

    protected T? GetSyncOfType<T>() where T : BaseSync, new() => Lazy ? GetLazySync<T>() : GetPredefinedSync<T>();

    protected T? GetLazySync<T>() where T : BaseSync => Get<LazySyncModel>()!.GetNext<T>();

    /// <summary>The sync on <see cref="TargetChild"/>, added when there is none.</summary>
    protected T? GetPredefinedSync<T>() where T : BaseSync, new()
    {
        if (TargetChild == null) TargetChild = GameObject;
        if (TargetChild.Get<T>() is not { } sync) return TargetChild.Add<T>();
        if (!sync.Lazy) return sync;
        LogLV.LogFormatE("[Skein | StateSync] Cannot preset a lazy Sync on this Router ({0})", Name);
        return null;
    }

    /// <summary>A channel's next value: the old one, unless its quantity has moved from <paramref name="prev"/> by the threshold.</summary>
    protected short CalculateMapping(short channel, float current, ref float prev, SyncMapping mapping) =>
        IsOnServer("System.Int16 Skein.StateSync.Routers.BaseSyncRouter::CalculateMapping"
            + "(System.Int16,System.Single,System.Single&,Skein.StateSync.Routers.Mappings.SyncMapping)")
            ? Quantise(channel, current, ref prev, mapping, DeltaThreshold)
            : (short)0;

    private protected static short Quantise(short channel, float current, ref float prev, SyncMapping mapping, float threshold) =>
        threshold <= MathF.Abs(current - prev) ? mapping.Downcast(prev = current) : channel;

    private protected virtual bool WriteChannels(NetworkWriter writer, bool all) => false;
    private protected virtual void ReadChannels(NetworkReader reader, bool all) { }
    private protected virtual void OnSyncingChanged() { }

    /// <summary>Marks the whole state to be sent again when that is due, and answers whether it was.</summary>
    internal virtual bool ResendIfDue() => false;

    /// <summary>Guards a server-only operation; warns on a client.</summary>
    protected bool IsOnServer(string signature)
    {
        if (!NetworkServer.active) Log.Warning($"[Server] function '{signature}' called on client", this);
        return NetworkServer.active;
    }

    /// <summary>Guards a client-only operation; warns where no client runs.</summary>
    protected bool IsOnClient(string signature)
    {
        if (!NetworkClient.active) Log.Warning($"[Client] function '{signature}' called on server", this);
        return NetworkClient.active;
    }

    void Unlock()
    {
        _Lock = false;
        InitSync();
    }

    void SetupServerSync(BaseSync sync)
    {
        LoadSyncTrigger();
        SetSyncing(_SyncImmediately || _Syncing);
        sync._routerFootprint = this;
    }

    void LoadSync()
    {
        if (syncValid) Log.Info("[Skein] Trying to set already inititalized Sync");
        else _Sync = GetSync();
    }

    void ReleaseTriggers()
    {
        foreach (var trigger in _Triggers)
        {
            trigger.OnStartSync -= OnStartSync;
            trigger.OnStopSync -= OnStopSync;
        }
        _Triggers = [];
    }

    void FollowTriggers(bool syncing)
    {
        if (!NetworkServer.active) return;
        SetSyncing(syncing);
        foreach (var trigger in _Triggers) trigger.OverrideSync(syncing);
    }

    void TryCalculateMappings()
    {
        if (Clock.RealNow < nextSample || !IsOnServer("System.Void Skein.StateSync.Routers.BaseSyncRouter::TryCalculateMappings()")) return;
        nextSample = SyncParams.NextSampleTime(Clock.RealNow);
        CalculateMappings();
    }
}
