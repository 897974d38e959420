using Skein.StateSync.Routers.Mappings;
using Skein.StateSync.States;
using Skein.StateSync.Syncs;
using Wire;

namespace Skein.StateSync.Routers;

/// <summary>
/// Synchronises position, rotation and scale, quantised into 16-bit channels in this order. Deltas carry the dirty ones only.
/// </summary>
/// <remarks>
/// The server samples the object (<see cref="CalculateMappings"/>), and each channel that passes its threshold becomes dirty. A client
/// hands the received pose to its sync for interpolation (<see cref="UpdateState"/>). <see cref="ResendSchedule"/> makes up for lost
/// packets.
/// </remarks>
public abstract class PoseSyncRouter : BaseSyncRouter
{
    public const float DefaultSyncRange = 100;

    private protected const int Position = 0, Rotation = 3;

    /// <summary>The least metres along an axis between two samples that count as a teleport.</summary>
    const float TeleportDistance = 2;

    /// <summary>Uses <see cref="SyncRange"/> for position and scale in place of <see cref="DefaultSyncRange"/>.</summary>
    public bool CustomSyncRange;
    public float SyncRange;

    /// <summary>The threshold for the rotation to be sent; null for <see cref="BaseSyncRouter.DeltaThreshold"/>.</summary>
    public float? RotationThreshold;

    readonly short[] channels;

    /// <summary>The values that the channels were last quantised from. Thresholds are measured against these.</summary>
    readonly float[] sampled;

    readonly float rotationRange;
    readonly Signatures signatures;

    private protected PoseSyncRouter(int rotationChannels, float rotationRange, Signatures signatures)
    {
        channels = new short[6 + rotationChannels];
        sampled = new float[channels.Length];
        this.rotationRange = rotationRange;
        this.signatures = signatures;
    }

    public short PositionX { get => this[Position]; set => this[Position] = value; }
    public short PositionY { get => this[Position + 1]; set => this[Position + 1] = value; }
    public short PositionZ { get => this[Position + 2]; set => this[Position + 2] = value; }
    public short RotationX { get => this[Rotation]; set => this[Rotation] = value; }
    public short RotationY { get => this[Rotation + 1]; set => this[Rotation + 1] = value; }
    public short RotationZ { get => this[Rotation + 2]; set => this[Rotation + 2] = value; }
    public short ScaleX { get => this[Scale]; set => this[Scale] = value; }
    public short ScaleY { get => this[Scale + 1]; set => this[Scale + 1] = value; }
    public short ScaleZ { get => this[Scale + 2]; set => this[Scale + 2] = value; }

    protected SyncMapping _PositionMapping { get; set; } = null!;
    protected SyncMapping _RotationMapping { get; set; } = null!;
    protected SyncMapping _ScaleMapping { get; set; } = null!;

    /// <summary>The paired sync, if it is one that has a pose.</summary>
    protected TransformSync? _syncCache => SyncTarget as TransformSync;

    internal ResendSchedule Resends { get; } = new();

    /// <summary>Whether the present sample ignores all thresholds. Its changes do not count as movement.</summary>
    private protected bool SamplesExactly { get; private set; }

    /// <summary>The dirty bits of all that the router carries.</summary>
    private protected virtual uint WholeState => SyncingBit | Bits(0, channels.Length);

    int Scale => channels.Length - 3;

    /// <summary>A channel; a new value marks it dirty.</summary>
    private protected short this[int channel]
    {
        get => channels[channel];
        set => SetSyncVar(value, ref channels[channel], Bits(channel, 1));
    }

    /// <summary>Samples now, without waiting for the next sample's time.</summary>
    public void ForceSync()
    {
        if (IsOnServer(signatures.ForceSync)) CalculateMappings();
    }

    /// <summary>On the server: sends the flag and all channels again, as the object is now.</summary>
    public void KZReenviarEstado() => Resend(WholeState);

    internal override bool ResendIfDue()
    {
        if (!Resends.TakeDue(Syncing)) return false;
        Resend(Resends.TakeScale() ? WholeState : WholeState & ~Bits(Scale, 3));
        return true;
    }

    protected override void InitMappings()
    {
        _PositionMapping = _ScaleMapping = new SyncMapping(CustomSyncRange ? SyncRange : DefaultSyncRange);
        _RotationMapping = new SyncMapping(rotationRange);
    }

    protected override BaseSync? GetSync() => GetSyncOfType<TransformSync>();

    protected override void InitSync()
    {
        base.InitSync();
        CacheCurrentTransform();
    }

    protected override void PostSyncSet(bool syncing) => CacheCurrentTransform();

    private protected override void OnSyncingChanged() => Resends.MajorChange();

    protected override void CalculateMappings()
    {
        if (IsOnServer(signatures.CalculateMappings) && _syncCache.Live() is { } sync)
            SamplePose(sync.CurrentPosition, sync.CurrentRotation, sync.CurrentScale);
    }

    /// <summary>On the server: samples all channels, however little they have changed. A client keeps what it has received.</summary>
    protected void CacheCurrentTransform()
    {
        if (!NetworkServer.active || !syncValid) return;
        SamplesExactly = true;
        try
        {
            CalculateMappings();
        }
        finally
        {
            SamplesExactly = false;
        }
    }

    private protected void SamplePose(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        CalculatePositionMappings(position);
        CalculateRotationMappings(rotation);
        CalculateScaleMappings(scale);
        Resends.Sampled(position, rotation, SamplesExactly);
    }

    protected virtual void CalculatePositionMappings(Vector3 position) => Sample(Position, position, _PositionMapping, DeltaThreshold);
    protected abstract void CalculateRotationMappings(Quaternion rotation);
    protected void CalculateScaleMappings(Vector3 scale) => Sample(Scale, scale, _ScaleMapping, DeltaThreshold);

    private protected void Sample(int first, Vector3 value, SyncMapping mapping, float threshold)
    {
        for (var i = 0; i < 3; i++) Sample(first + i, value[i], mapping, threshold);
    }

    private protected void Sample(int channel, float value, SyncMapping mapping, float threshold)
    {
        // If the news of a teleport got lost, the thing would stand halfway until it has come to rest.
        if (channel < Rotation && MathF.Abs(value - sampled[channel]) > TeleportDistance) Resends.MajorChange();
        var next = Quantise(channels[channel], value, ref sampled[channel], mapping, SamplesExactly ? 0 : threshold);
        if (next == channels[channel]) return;
        this[channel] = next;
        if (channel >= Scale) Resends.ScaleChanged();
        if (SamplesExactly) return;
        if (channel >= Scale) Resends.Moved();
        else Resends.Changed();
        OnChannelMoved(channel);
    }

    /// <summary>A channel has crossed its threshold.</summary>
    private protected virtual void OnChannelMoved(int channel) { }

    protected override void UpdateState()
    {
        if (!IsOnClient(signatures.UpdateState)) return;
        var state = SyncTarget!.GetRefState();
        if (state is TransformState pose)
            pose.Set(Clock.RealNow, GetRecontructedPosition(), GetRecontructedRotation(), GetReconstructedScale());
        SyncTarget.AddState(state);
    }

    protected virtual Vector3 GetRecontructedPosition() => Upcast(Position, _PositionMapping);
    protected virtual Vector3 GetReconstructedScale() => Upcast(Scale, _PositionMapping);
    protected abstract Quaternion GetRecontructedRotation();

    private protected Vector3 Upcast(int first, SyncMapping mapping) =>
        new(mapping.Upcast(channels[first]), mapping.Upcast(channels[first + 1]), mapping.Upcast(channels[first + 2]));

    private protected override bool WriteChannels(NetworkWriter writer, bool all)
    {
        var dirty = all ? uint.MaxValue : syncVarDirtyBits;
        if (!all) writer.WritePackedUInt32(dirty);
        var wrote = false;
        for (var i = 0; i < channels.Length; i++)
        {
            if ((dirty & Bits(i, 1)) == 0) continue;
            writer.WritePackedUInt32((uint)channels[i]);
            wrote = true;
        }
        return wrote;
    }

    private protected override void ReadChannels(NetworkReader reader, bool all)
    {
        var dirty = all ? uint.MaxValue : reader.ReadPackedUInt32();
        for (var i = 0; i < channels.Length; i++)
            if ((dirty & Bits(i, 1)) != 0) channels[i] = (short)reader.ReadPackedUInt32();
    }

    /// <summary>The dirty bits of some channels. The lowest bit of all is the syncing flag's.</summary>
    private protected static uint Bits(int first, int count) => ((1u << count) - 1) << (first + 1);

    void Resend(uint dirtyBits)
    {
        if (!NetworkServer.active) return;
        // An ordinary sample first, as it notices movement since the last one, which must be repeated too.
        CalculateMappings();
        CacheCurrentTransform();
        SetDirtyBit(dirtyBits);
        Resends.SentWhole();
    }

    /// <summary>The names of a router class's server-only and client-only operations, for warnings.</summary>
    private protected sealed class Signatures(Type router)
    {
        public readonly string CalculateMappings = Of(router, nameof(CalculateMappings));
        public readonly string ForceSync = Of(router, nameof(ForceSync));
        public readonly string UpdateState = Of(router, nameof(UpdateState));

        static string Of(Type router, string operation) => $"System.Void {router.FullName}::{operation}()";
    }
}
