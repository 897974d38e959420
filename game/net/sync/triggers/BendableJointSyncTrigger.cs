namespace Skein.StateSync.Triggers;

/// <summary>Syncs from the break of a joint until it is recreated.</summary>
public sealed class BendableJointSyncTrigger : BreakableJointSyncTrigger
{
    /// <summary>The joint holds again: the object rests where it belongs.</summary>
    public void AlertJointRecreated() => TriggerStopSync();
}
