using Skein.StateSync.Parameters;
using Skein.StateSync.Routers.Mappings;
using Skein.StateSync.Syncs;
using Skein.StateSync.Triggers;
using Wire;

namespace Skein.StateSync.Routers;

/// <summary>
/// The networked half of state synchronisation, paired with a <see cref="BaseSync"/>. On the host it samples the object for as long as
/// the object's triggers want it synced. On a remote client it hands the received state to the sync.
/// </summary>
public abstract class BaseSyncRouter : NetworkBehaviour
{
    protected const uint SyncingBit = 1;

    /// <summary>Whether the sync comes later, from the object's <see cref="LazySyncModel"/>.</summary>
    public bool Lazy;

    /// <summary>The object whose sync is paired with this router; null for the router's own object.</summary>
    public GameObject? TargetChild;

    /// <summary>The threshold for a change of a quantity to be sent.</summary>
    public float DeltaThreshold = 0.05f;

    bool _Syncing, _SyncImmediately;
    double nextSample;

    /// <summary>Whether the object is not spawned on the network yet.</summary>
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

    /// <summary>Unpairs the router from its sync.</summary>
    public void KZSoltarSync() => _Sync = null;

    /// <summary>
    /// On the server: starts syncing without a trigger. False when that is not possible, or the object is synced already.
    /// </summary>
    public bool KZForzarSyncServidor()
    {
        if (!NetworkServer.active || !syncValid || _Lock || _Syncing) return false;
        SetSyncing(true);
        return _Syncing;
    }

    /// <summary>Pairs the router with the next sync of the object's <see cref="LazySyncModel"/>.</summary>
    public void LoadLazySync()
    {
        LoadSync();
        InitSync();
    }

    public bool DeltaOverThreshold(float current, float prev) => DeltaThreshold <= MathF.Abs(current - prev);

    /// <summary>Updates the router, once a frame.</summary>
    public void UpdateImpl()
    {
        if (!_Lock && _Syncing) Sync();
    }

    /// <summary>On the server: samples the object, if a sample is due. On a client: hands the received state to the sync.</summary>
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
        // The channels are read first, so that a sync that starts gets the new pose and not the old one.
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

    /// <summary>Prepares the sync, when the router comes onto the network or gets another sync.</summary>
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

    /// <summary>Called when a trigger starts.</summary>
    protected virtual void OnStartSync() => FollowTriggers(true);

    /// <summary>Called when a trigger stops.</summary>
    protected virtual void OnStopSync() => FollowTriggers(false);

    protected abstract void InitMappings();

    /// <summary>Finds the sync to pair with.</summary>
    protected abstract BaseSync? GetSync();

    /// <summary>On a client: hands the received state to the sync.</summary>
    protected abstract void UpdateState();

    /// <summary>On the server: samples the object into the channels.</summary>
    protected abstract void CalculateMappings();

    /// <summary>Called when the syncing flag has been set, before the sync learns of it.</summary>
    protected virtual void PostSyncSet(bool syncing) { }

    /// <summary>Subscribes to the triggers of the synced object. An object without any is synced from its first frame.</summary>
    protected virtual void LoadSyncTrigger()
    {
        ReleaseTriggers();
        if (_Sync == null) return;
        var triggers = _Sync.GetAll<BaseSyncTrigger>();
        if (!triggers.Exists(static trigger => trigger.Starts)) triggers.Insert(0, _Sync.GameObject.Add<ImmediateSyncTrigger>());
        _Triggers = [.. triggers];
        foreach (var trigger in _Triggers)
        {
            trigger.OnStartSync += OnStartSync;
            trigger.OnStopSync += OnStopSync;
        }
        // Triggered at once, so that the spawn message has the flag. A later update travels unreliably, and may even overtake that message.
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

    /// <summary>
    /// Quantises a channel's next value. It stays the old one until the quantity differs from <paramref name="prev"/> by the threshold.
    /// </summary>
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

    /// <summary>Sends the whole state again if a resend is due, and returns whether it was.</summary>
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
