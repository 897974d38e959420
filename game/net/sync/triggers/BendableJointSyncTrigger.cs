namespace Skein.StateSync.Triggers;

/// <summary>Syncs from the break of a joint until it is recreated.</summary>
public sealed class BendableJointSyncTrigger : BreakableJointSyncTrigger
{
    /// <summary>What bends the object, from the first frame on.</summary>
    public BendableBreakJoint? _bendBreak { get; private set; }

    /// <summary>The joint holds again: the object rests where it belongs.</summary>
    public void AlertJointRecreated() => TriggerStopSync();

    protected override void OnStarted() => _bendBreak = Get<BendableBreakJoint>();
}
