namespace Skein.StateSync.Triggers;

/// <summary>Tells the router of an object when to start and stop syncing it, so that things at rest cost no traffic.</summary>
public abstract class BaseSyncTrigger : Component
{
    public event Action? OnStartSync, OnStopSync;

    public bool Syncing { get; protected set; }

    /// <summary>Whether the trigger can start the syncing. An object without any such trigger is synced from its first frame.</summary>
    internal virtual bool Starts => true;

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

    /// <summary>Takes over the router's state, without an event.</summary>
    public virtual void OverrideSync(bool state) => Syncing = state;
}
