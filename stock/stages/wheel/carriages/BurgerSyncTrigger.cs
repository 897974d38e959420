using Skein.StateSync.Triggers;

/// <summary>Sync trigger of a carriage. Never starts syncing by itself.</summary>
public sealed class BurgerSyncTrigger : BaseSyncTrigger;
