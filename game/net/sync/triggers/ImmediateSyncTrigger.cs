namespace Skein.StateSync.Triggers;

/// <summary>Syncs the object from the first frame.</summary>
public sealed class ImmediateSyncTrigger : BaseSyncTrigger
{
    protected override void OnStarted() => TriggerStartSync();
}
