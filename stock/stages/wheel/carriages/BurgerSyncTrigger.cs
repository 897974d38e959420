using Skein.StateSync.Triggers;

/// <summary>The sync trigger of a carriage. It never starts the syncing by itself.</summary>
public sealed class BurgerSyncTrigger : BaseSyncTrigger;
