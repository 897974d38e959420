namespace Skein.StateSync.Triggers;

/// <summary>Syncs once a joint of the object has broken.</summary>
public class BreakableJointSyncTrigger : BaseSyncTrigger
{
    protected override void OnJointBroke(Joint joint, float force) => TriggerStartSync();
}
