namespace Skein.StateSync.Triggers;

/// <summary>Tells the router of its object when syncing must begin, and when it may end.</summary>
public abstract class BaseSyncTrigger : Component
{
    public event Action? OnStartSync, OnStopSync;

    public bool Syncing { get; protected set; }

    /// <summary>Whether another trigger has to begin the syncing.</summary>
    internal virtual bool OnlyStops => false;

    public void TriggerStartSync()
    {
        if (Syncing) return;
        Syncing = true;
        SafeCall.Raise(OnStartSync);
    }

    public void TriggerStopSync()
    {
        if (!Syncing) return;
        Syncing = false;
        SafeCall.Raise(OnStopSync);
    }

    /// <summary>Follows what the object's router has decided.</summary>
    public virtual void OverrideSync(bool state) => Syncing = state;
}
