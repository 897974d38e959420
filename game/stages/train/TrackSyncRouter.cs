using Skein.StateSync.Routers;
using Skein.StateSync.Syncs;
using Wire;

namespace KZ.Stages.Train;

/// <summary>Sends the pose of the line's middle piece, with the tag of that piece.</summary>
public sealed class TrackSyncRouter : RigidbodySyncRouter
{
    /// <summary>The tag shares its bit with the syncing flag.</summary>
    const uint TargetBit = SyncingBit, PositionBits = 2 | 4 | 8;

    const string Signature = "System.Void KZ.Stages.Train.TrackSyncRouter::";

    readonly TrackSyncState xformStageStorage = new();
    TrackSync? _syncTrack;
    byte _targetSync;
    bool awaitsTag;

    public byte TargetSync { get => _targetSync; set => SetSyncVar(value, ref _targetSync, TargetBit); }

    public override bool OnSerialize(NetworkWriter writer, bool forceAll)
    {
        // Packets get lost, and a position without its tag or its other axes would be wrong by the length of a piece.
        if (!forceAll && (syncVarDirtyBits & PositionBits) != 0) SetDirtyBit(TargetBit | PositionBits);

        var wrote = base.OnSerialize(writer, forceAll);
        if (!forceAll) writer.WritePackedUInt32(syncVarDirtyBits);
        if (!forceAll && (syncVarDirtyBits & TargetBit) == 0) return wrote;
        writer.WritePackedUInt32(_targetSync);
        return true;
    }

    public override void OnDeserialize(NetworkReader reader, bool initialState)
    {
        // The base class passes a state on as soon as it has read the syncing flag, but the tag comes later.
        awaitsTag = true;
        base.OnDeserialize(reader, initialState);
        if (initialState || (reader.ReadPackedUInt32() & TargetBit) != 0) _targetSync = (byte)reader.ReadPackedUInt32();
        awaitsTag = false;
    }

    protected override BaseSync? GetSync() => _syncTrack = Get<TrackSync>();

    protected override void UpdateState()
    {
        if (!IsOnClient(Signature + "UpdateState()") || awaitsTag || _syncTrack == null) return;
        xformStageStorage.Set(_targetSync, Clock.RealNow, GetRecontructedPosition(), GetRecontructedRotation(), GetReconstructedScale());
        var state = (TrackSyncState)_syncTrack.GetRefState();
        state.Set(xformStageStorage);
        _syncTrack.AddState(state);
    }

    protected override void CalculateMappings()
    {
        if (!IsOnServer(Signature + "CalculateMappings()")) return;
        var target = _syncTrack.Live()?.PickTarget().Live();
        var (position, rotation) = target.Live()?.CachedRigidbody.Live() is { } body ? (body.Position, body.Rotation) : (Vector3.Zero, Quaternion.Identity);
        TargetSync = target.Live()?.SyncTag ?? 0;
        SamplePose(position, rotation, target.Live()?.Transform.LocalScale ?? Vector3.One);
    }

    protected override void PostSyncSet(bool syncing) { }
}
