using Skein.StateSync.States;

namespace KZ.Stages.Train;

/// <summary>Pose of one piece of the railway line at a point in time.</summary>
public sealed class TrackSyncState : TransformState
{
    /// <summary>Network tag of the piece.</summary>
    public byte SyncTarget;

    public void Set(byte tag, double timestamp, Vector3 position, Quaternion rotation, Vector3 scale)
    {
        SyncTarget = tag;
        Set(timestamp, position, rotation, scale);
    }

    public override void Set(TransformState other)
    {
        base.Set(other);
        if (other is TrackSyncState track) SyncTarget = track.SyncTarget;
    }
}
