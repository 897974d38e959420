using Skein.StateSync.States;

namespace KZ.Stages.Train;

/// <summary>The pose of one piece of track at a time.</summary>
public sealed class TrackSyncState : TransformState
{
    /// <summary>The tag of that piece.</summary>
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
