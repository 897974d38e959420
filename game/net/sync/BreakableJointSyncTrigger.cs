namespace Skein.StateSync.Triggers;

/// <summary>Syncs once a joint of the object has broken.</summary>
public class BreakableJointSyncTrigger : BaseSyncTrigger
{
    protected override void OnJointBroke(Joint joint, float force) => TriggerStartSync();
}

/// <summary>The same for a joint that can be made again.</summary>
public sealed class BendableJointSyncTrigger : BreakableJointSyncTrigger
{
    /// <summary>The joint holds again: the object rests where it belongs.</summary>
    public void AlertJointRecreated() => TriggerStopSync();
}
