using Skein.StateSync.Parameters;
using Skein.StateSync.Routers.Mappings;
using Skein.StateSync.Syncs;
using Skein.StateSync.Triggers;
using Wire;

namespace Skein.StateSync.Routers;

/// <summary>
/// The networked half of state synchronisation. On the host it samples a thing's pose into 16-bit channels, of which only the
/// changed ones are sent; on a remote client it hands what has come to the thing's sync.
/// </summary>
public abstract class BaseSyncRouter : NetworkBehaviour
{
    const uint SyncingBit = 1;

    /// <summary>After a change of the syncing flag, and after the last movement: when everything is sent again.</summary>
    static ReadOnlySpan<double> FlagResends => [0.1, 0.5, 2];
    static ReadOnlySpan<double> RestResends => [0.6, 1.4, 2.4];

    /// <summary>Even what never rests is sent whole now and then: a lost channel may not change again for long.</summary>
    const double LongestPartial = 2.4;

    readonly short[] channels;
    readonly float[] sampled, measured;
    bool _Syncing, _SyncImmediately;
    BaseSyncTrigger[] _Triggers = [];
    double nextSample, flagChanged, moved, sentWhole;
    bool changed;
    int flagResends = FlagResends.Length, restResends = RestResends.Length;

    /// <param name="channelCount">How many quantities the router carries.</param>
    protected BaseSyncRouter(int channelCount)
    {
        channels = new short[channelCount];
        sampled = new float[channelCount];
        measured = new float[channelCount];
    }

    /// <summary>The sync comes later, lent by the object's <see cref="LazySyncModel"/>.</summary>
    public bool Lazy;

    /// <summary>The object whose sync this router drives; its own when none is given.</summary>
    public GameObject? TargetChild;

    /// <summary>The least change of a quantity that is worth sending.</summary>
    public float DeltaThreshold = 0.05f;

    /// <summary>The position's range, in place of 100 units.</summary>
    public bool CustomSyncRange;
    public float SyncRange;

    /// <summary>Not on the network yet.</summary>
    public bool _Lock { get; private set; } = true;

    /// <summary>Whether the thing is synced now.</summary>
    public bool Syncing => _Syncing;

    public BaseSync? SyncTarget { get; private set; }

    /// <summary>The paired sync, if it is one that has a pose.</summary>
    protected TransformSync? Pose => SyncTarget != null ? SyncTarget as TransformSync : null;

    protected SyncMapping PositionMapping => new(CustomSyncRange ? SyncRange : 100);

    public override int GetNetworkChannel() => Transport.StateChannel;
    public override float GetNetworkSendInterval() => 0;

    /// <summary>Samples now, outside of the raster.</summary>
    public void ForceSync()
    {
        if (OnServer(nameof(ForceSync))) CalculateMappings();
    }

    /// <summary>Lets the sync go.</summary>
    public void KZSoltarSync() => SyncTarget = null;

    /// <summary>Begins to sync on the server; false when it cannot or does already.</summary>
    public bool KZForzarSyncServidor()
    {
        if (!NetworkServer.active || SyncTarget == null || _Lock || _Syncing) return false;
        SetSyncing(true);
        return _Syncing;
    }

    /// <summary>Sends everything again as it is now.</summary>
    public void KZReenviarEstado()
    {
        if (!NetworkServer.active) return;
        CacheCurrentTransform();
        SetDirtyBit((2u << channels.Length) - 1);
        sentWhole = Clock.RealNow;
        changed = false;
    }

    /// <summary>Pairs with the next sync that the object lends.</summary>
    public void LoadLazySync()
    {
        LoadSync();
        InitSync();
    }

    public override void OnStartServer()
    {
        _Lock = false;
        InitSync();
    }

    public override void OnStartClient()
    {
        _Lock = false;
        InitSync();
    }

    public override bool OnSerialize(NetworkWriter writer, bool forceAll)
    {
        var dirty = forceAll ? uint.MaxValue : syncVarDirtyBits;
        if (!forceAll) writer.WritePackedUInt32(dirty);
        if ((dirty & SyncingBit) != 0) writer.Write(_Syncing);
        if (!forceAll) writer.WritePackedUInt32(dirty);
        for (var i = 0; i < channels.Length; i++)
            if ((dirty & Bit(i)) != 0) writer.WritePackedUInt32((uint)channels[i]);
        return dirty != 0;
    }

    public override void OnDeserialize(NetworkReader reader, bool initialState)
    {
        var dirty = initialState ? uint.MaxValue : reader.ReadPackedUInt32();
        var syncing = (dirty & SyncingBit) != 0 ? reader.ReadBoolean() : _Syncing;
        if (!initialState) dirty = reader.ReadPackedUInt32();
        for (var i = 0; i < channels.Length; i++)
            if ((dirty & Bit(i)) != 0) channels[i] = (short)reader.ReadPackedUInt32();
        if (initialState) _Syncing = syncing;
        else if ((dirty & SyncingBit) != 0) SetSyncing(syncing);
    }

    /// <summary>Samples on the server, hands over on a client.</summary>
    internal void Sync()
    {
        if (SyncTarget == null) return;
        if (isServer) TryCalculateMappings();
        else UpdateState();
    }

    /// <summary>Whether the thing's state was due to be sent again, and has been marked for it.</summary>
    internal bool ResendIfDue()
    {
        var now = Clock.RealNow;
        var due = false;
        if (flagResends < FlagResends.Length && now - flagChanged >= FlagResends[flagResends])
        {
            flagResends++;
            due = true;
        }
        if (_Syncing && restResends < RestResends.Length && now - moved >= RestResends[restResends])
        {
            restResends++;
            due = true;
        }
        due |= _Syncing && changed && now - sentWhole >= LongestPartial;
        if (due) KZReenviarEstado();
        return due;
    }

    /// <summary>The sync that this router drives.</summary>
    protected abstract BaseSync? GetSync();

    /// <summary>Reads all quantities of the thing.</summary>
    protected abstract void Measure(TransformSync sync, Span<float> into);

    /// <summary>How a quantity is mapped.</summary>
    protected abstract SyncMapping MappingOf(int channel);

    /// <summary>Hands what has come to the sync.</summary>
    protected abstract void UpdateState();

    /// <summary>A quantity as it was received.</summary>
    protected float Received(int channel) => MappingOf(channel).Upcast(channels[channel]);

    protected Vector3 ReceivedVector(int channel) => new(Received(channel), Received(channel + 1), Received(channel + 2));

    protected T? GetSyncOfType<T>() where T : BaseSync, new()
    {
        if (Lazy) return Get<LazySyncModel>()!.GetNext<T>();
        if (TargetChild == null) TargetChild = GameObject;
        if (TargetChild.Get<T>() is not { } sync) return TargetChild.Add<T>();
        if (!sync.Lazy) return sync;
        LogLV.LogFormatE("[Skein | StateSync] Cannot preset a lazy Sync on this Router ({0})", Name);
        return null;
    }

    protected virtual void OnStartSync() => FollowTriggers(true);
    protected virtual void OnStopSync() => FollowTriggers(false);

    protected override void OnAttached()
    {
        if (!Lazy) LoadSync();
        else if (Get<LazySyncModel>() == null) GameObject.Add<LazySyncModel>();
    }

    protected override void OnEnabled() => SyncManager.AddBaseSyncRouter(this);
    protected override void OnDisabled() => SyncManager.RemoveBaseSyncRouter(this);
    protected override void OnDestroyed() => ReleaseTriggers();

    void SetSyncing(bool syncing)
    {
        if (syncing != _Syncing)
        {
            flagChanged = Clock.RealNow;
            flagResends = 0;
        }
        SetSyncVar(syncing, ref _Syncing, SyncingBit);
        CacheCurrentTransform();
        if (SyncTarget != null)
        {
            SyncTarget.SetSyncing(_Syncing, NetworkServer.active);
            Sync();
        }
        else
        {
            _SyncImmediately = syncing;
        }
    }

    void LoadSync()
    {
        if (SyncTarget != null) Log.Info("[Skein] Trying to set already inititalized Sync");
        else SyncTarget = GetSync();
    }

    void InitSync()
    {
        if (NetworkServer.active && SyncTarget != null)
        {
            LoadSyncTrigger();
            SyncTarget._routerFootprint = this;
            SetSyncing(_SyncImmediately || _Syncing);
            return;
        }
        if (SyncTarget != null) SyncTarget.Init();
        SetSyncing(_Syncing);
    }

    /// <summary>Listens to the triggers of the synced object. One without any is synced from the start.</summary>
    void LoadSyncTrigger()
    {
        ReleaseTriggers();
        var triggers = SyncTarget!.GetAll<BaseSyncTrigger>();
        if (triggers.TrueForAll(static trigger => trigger.OnlyStops)) triggers.Insert(0, SyncTarget.GameObject.Add<ImmediateSyncTrigger>());
        _Triggers = [.. triggers];
        foreach (var trigger in _Triggers)
        {
            trigger.OnStartSync += OnStartSync;
            trigger.OnStopSync += OnStopSync;
        }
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

    // On a fixed raster: measured from the last sample, frames would make the gaps uneven.
    void TryCalculateMappings()
    {
        if (Clock.RealNow < nextSample) return;
        nextSample = (Math.Floor(Clock.RealNow / SyncParams.SyncUpdateRate + 1e-6) + 1) * SyncParams.SyncUpdateRate;
        CalculateMappings();
    }

    void CalculateMappings()
    {
        if (Pose.Live() is not { } sync) return;
        Measure(sync, measured);
        for (var i = 0; i < channels.Length; i++)
        {
            if (MathF.Abs(measured[i] - sampled[i]) < DeltaThreshold) continue;
            sampled[i] = measured[i];
            if (!SetChannel(i)) continue;
            moved = Clock.RealNow;
            restResends = 0;
            changed = true;
        }
    }

    // A client keeps what it has received: its own pose is no news.
    void CacheCurrentTransform()
    {
        if (!NetworkServer.active || Pose.Live() is not { } sync) return;
        Measure(sync, sampled);
        for (var i = 0; i < channels.Length; i++) SetChannel(i);
    }

    bool SetChannel(int channel)
    {
        var value = MappingOf(channel).Downcast(sampled[channel]);
        if (channels[channel] == value) return false;
        channels[channel] = value;
        SetDirtyBit(Bit(channel));
        return true;
    }

    bool OnServer(string operation)
    {
        if (NetworkServer.active) return true;
        Log.Warning($"[Server] function 'System.Void {GetType().FullName}::{operation}()' called on client", this);
        return false;
    }

    static uint Bit(int channel) => 2u << channel;
}
