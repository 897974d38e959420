namespace Skein.StateSync.Triggers;

/// <summary>Syncs the object from the break of a joint until the joint is recreated.</summary>
public sealed class BendableJointSyncTrigger : BreakableJointSyncTrigger
{
    /// <summary>The component that bends the object; set in the first frame.</summary>
    public BendableBreakJoint? _bendBreak { get; private set; }

    /// <summary>Stops syncing, as the recreated joint holds the object still.</summary>
    public void AlertJointRecreated() => TriggerStopSync();

    protected override void OnStarted() => _bendBreak = Get<BendableBreakJoint>();
}
