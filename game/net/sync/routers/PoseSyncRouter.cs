using Skein.StateSync.Routers.Mappings;
using Skein.StateSync.States;
using Skein.StateSync.Syncs;
using Wire;

namespace Skein.StateSync.Routers;

/// <summary>Carries position, rotation and scale as 16-bit channels, in this order. Only the changed ones are sent.</summary>
public abstract class PoseSyncRouter : BaseSyncRouter
{
    public const float DefaultSyncRange = 100;

    private protected const int Position = 0, Rotation = 3;

    /// <summary>Metres between two samples that nothing flies.</summary>
    const float Jump = 2;

    /// <summary>With this range no angle of a turn takes more than two bytes.</summary>
    const float ThriftyRange = 5160;

    /// <summary>So many resends carry a scale that has changed; later ones leave it out, since hardly anything ever changes its own.</summary>
    const int ScaleResends = 4;

    /// <summary>Uses <see cref="SyncRange"/> for position and scale in place of <see cref="DefaultSyncRange"/>.</summary>
    public bool CustomSyncRange;
    public float SyncRange;

    /// <summary>
    /// The least change of a rotation channel that is worth sending; null for <see cref="BaseSyncRouter.DeltaThreshold"/>.
    /// </summary>
    public float? RotationThreshold;

    /// <summary>
    /// For the many parts of a figure: rotations in steps of 0.16 degrees, whose channels take fewer bytes, and whose threshold is the
    /// true angle of a turn. What stands steeply changes two channels a lot while it hardly turns, and one without the other shows another turn.
    /// </summary>
    public bool ThriftyTurns;

    readonly short[] channels;

    /// <summary>The values that the channels were last quantised from.</summary>
    readonly float[] previous;

    readonly float rotationRange;
    readonly Signatures signatures;
    bool ignoreThresholds;
    int scaleResends;

    /// <summary>The rotation that was last sampled, with <see cref="ThriftyTurns"/>.</summary>
    Quaternion turned;

    /// <summary>Where the object was when it last moved notably, or was sent whole.</summary>
    (Vector3 Position, Quaternion Rotation) noted;
    double notedAt;

    private protected PoseSyncRouter(int rotationChannels, float rotationRange, Signatures signatures)
    {
        channels = new short[6 + rotationChannels];
        previous = new float[channels.Length];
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

    /// <summary>The dirty bits of all that the router carries.</summary>
    private protected virtual uint WholeState => Bit(channels.Length) - 1;

    int Scale => channels.Length - 3;

    /// <summary>A channel; a new value marks it dirty.</summary>
    private protected short this[int channel]
    {
        get => channels[channel];
        set => SetSyncVar(value, ref channels[channel], Bit(channel));
    }

    /// <summary>Samples now, without waiting for the next sample's time.</summary>
    public void ForceSync()
    {
        if (IsOnServer(signatures.ForceSync)) CalculateMappings();
    }

    /// <summary>On the server: sends the flag and all channels again, as the object is now.</summary>
    public void KZReenviarEstado() => Resend(WholeState);

    protected override void InitMappings()
    {
        _PositionMapping = _ScaleMapping = new SyncMapping(CustomSyncRange ? SyncRange : DefaultSyncRange);
        _RotationMapping = new SyncMapping(ThriftyTurns ? ThriftyRange : rotationRange);
    }

    protected override BaseSync? GetSync() => GetSyncOfType<TransformSync>();

    protected override void InitSync()
    {
        base.InitSync();
        CacheCurrentTransform();
    }

    protected override void PostSyncSet(bool syncing) => CacheCurrentTransform();

    protected override void CalculateMappings()
    {
        var sync = _syncCache;
        if (!IsOnServer(signatures.CalculateMappings) || sync == null) return;
        CalculatePositionMappings(sync.CurrentPosition);
        if (!ThriftyTurns || ignoreThresholds) CalculateRotationMappings(turned = sync.CurrentRotation);
        else if (Maths.Angle(sync.CurrentRotation, turned) >= (RotationThreshold ?? DeltaThreshold))
        {
            CalculateRotationMappings(turned = sync.CurrentRotation);
            SetDirtyBit(Bit(Rotation) | Bit(Rotation + 1) | Bit(Rotation + 2));
        }
        CalculateScaleMappings(sync.CurrentScale);
        NoticeMovement(sync.CurrentPosition, sync.CurrentRotation);
    }

    protected override void UpdateState()
    {
        if (!IsOnClient(signatures.UpdateState)) return;
        var state = SyncTarget!.GetRefState();
        if (state is TransformState pose)
            pose.Set(Clock.RealNow, GetRecontructedPosition(), GetRecontructedRotation(), GetReconstructedScale());
        SyncTarget.AddState(state);
    }

    protected virtual void CalculatePositionMappings(Vector3 position) => Sample(Position, position, _PositionMapping, DeltaThreshold);
    protected abstract void CalculateRotationMappings(Quaternion rotation);
    protected void CalculateScaleMappings(Vector3 scale) => Sample(Scale, scale, _ScaleMapping, DeltaThreshold);

    protected virtual Vector3 GetRecontructedPosition() => Upcast(Position, _PositionMapping);
    protected virtual Vector3 GetReconstructedScale() => Upcast(Scale, _PositionMapping);
    protected abstract Quaternion GetRecontructedRotation();

    /// <summary>On the server: samples all channels, however little they have changed. A client keeps what it has received.</summary>
    protected void CacheCurrentTransform()
    {
        if (!NetworkServer.active || !syncValid) return;
        ignoreThresholds = true;
        try
        {
            CalculateMappings();
        }
        finally
        {
            ignoreThresholds = false;
        }
    }

    internal override bool ResendIfDue()
    {
        if (!Resends.TakeDue(Syncing)) return false;
        Resend(scaleResends-- > 0 ? WholeState : WholeState & ~(Bit(channels.Length) - Bit(Scale)));
        return true;
    }

    private protected override void OnSyncingChanged() => Resends.FlagChanged();

    /// <summary>A channel has crossed its threshold.</summary>
    private protected virtual void OnChannelMoved(int channel) { }

    private protected override bool WriteChannels(NetworkWriter writer, bool all)
    {
        var dirty = all ? uint.MaxValue : syncVarDirtyBits;
        if (!all) writer.WritePackedUInt32(dirty);
        var wrote = false;
        for (var i = 0; i < channels.Length; i++)
        {
            if ((dirty & Bit(i)) == 0) continue;
            writer.WritePackedUInt32((uint)channels[i]);
            wrote = true;
        }
        return wrote;
    }

    private protected override void ReadChannels(NetworkReader reader, bool all)
    {
        var dirty = all ? uint.MaxValue : reader.ReadPackedUInt32();
        for (var i = 0; i < channels.Length; i++)
            if ((dirty & Bit(i)) != 0) channels[i] = (short)reader.ReadPackedUInt32();
    }

    private protected void Sample(int first, Vector3 value, SyncMapping mapping, float threshold)
    {
        for (var i = 0; i < 3; i++) Sample(first + i, value[i], mapping, threshold);
    }

    private protected void Sample(int channel, float value, SyncMapping mapping, float threshold)
    {
        // Were a jump lost, the thing would stand half way until it has come to rest.
        var way = MathF.Abs(value - previous[channel]);
        if (channel < Rotation && way > Jump) Resends.FlagChanged();
        var next = Quantise(channels[channel], value, ref previous[channel], mapping, ignoreThresholds ? 0 : threshold);
        if (next == channels[channel]) return;
        this[channel] = next;
        if (channel >= Scale) scaleResends = ScaleResends;
        if (ignoreThresholds) return;
        if (channel >= Scale) Resends.Moved(slowly: false);
        else Resends.Changed();
        OnChannelMoved(channel);
    }

    private protected Vector3 Upcast(int first, SyncMapping mapping) =>
        new(mapping.Upcast(channels[first]), mapping.Upcast(channels[first + 1]), mapping.Upcast(channels[first + 2]));

    void Resend(uint channels)
    {
        if (!NetworkServer.active) return;
        // As a sample first: what has moved since the last one must be repeated too.
        CalculateMappings();
        CacheCurrentTransform();
        SetDirtyBit(channels);
        Resends.SentWhole();
    }

    /// <summary>After a sample: has the state sent again when the object rests.</summary>
    /// <remarks>
    /// It goes by the pose, not by the channels. What creeps below their thresholds would stay wrong on clients for as long as it lies
    /// there, and an angle that trembles about 0 degrees changes its channel all the time: such a thing would never seem to rest.
    /// </remarks>
    private protected void NoticeMovement(Vector3 position, Quaternion rotation)
    {
        var moved = Vector3.Distance(position, noted.Position) > 0.015f || Maths.Angle(rotation, noted.Rotation) > 0.35f;
        if (!moved && !ignoreThresholds) return;
        if (!ignoreThresholds) Resends.Moved(slowly: Clock.RealNow - notedAt > 0.15);
        (noted, notedAt) = ((position, rotation), Clock.RealNow);
    }

    static uint Bit(int channel) => 2u << channel;

    /// <summary>How a router class names its one-sided operations in warnings.</summary>
    private protected sealed class Signatures(Type router)
    {
        public readonly string CalculateMappings = Of(router, nameof(CalculateMappings));
        public readonly string ForceSync = Of(router, nameof(ForceSync));
        public readonly string UpdateState = Of(router, nameof(UpdateState));

        static string Of(Type router, string operation) => $"System.Void {router.FullName}::{operation}()";
    }
}
