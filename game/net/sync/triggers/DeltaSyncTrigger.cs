/*
 * Compares the object's world pose in each frame with the one stored at its start, and starts the
 * syncing once either limit is reached. While it syncs, the check is skipped.
 */
namespace Skein.StateSync.Triggers;

/// <summary>Syncs the object once it has moved or turned away from its first pose by a threshold.</summary>
public sealed class DeltaSyncTrigger : BaseSyncTrigger
{
    public float PositionThreshold = 1, RotationThreshold = 5;

    Vector3 _InitPosition;
    Quaternion _InitRotation;

    protected override void OnStarted()
    {
        _InitPosition = Transform.Position;
        _InitRotation = Transform.Rotation;
    }

    protected override void OnFrame()
    {
        if (Syncing) return;
        // Measured from the start pose, not from the last frame, so slow drift adds up: four steps
        // of 0.25 reach a threshold of 1.
        var way = Transform.Position - _InitPosition;
        var angle = Maths.Angle(Transform.Rotation, _InitRotation);
        if (way.Length() >= PositionThreshold) LogLV.LogFormatI("[DeltaSyncTrigger] Sync triggered by transform movement ({0})", way);
        else if (angle >= RotationThreshold) LogLV.LogFormatI("[DeltaSyncTrigger] Sync triggered by transform rotation ({0})", angle);
        else return;
        TriggerStartSync();
    }
}
