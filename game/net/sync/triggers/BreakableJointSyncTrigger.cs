namespace Skein.StateSync.Triggers;

/// <summary>Syncs the object once one of its joints has broken.</summary>
public class BreakableJointSyncTrigger : BaseSyncTrigger
{
    protected override void OnJointBroke(Joint joint, float force) => TriggerStartSync();
}
