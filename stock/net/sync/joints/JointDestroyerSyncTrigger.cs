using Skein.StateSync.Triggers;
using Wire;

namespace KZ.Networking.Sync;

/// <summary>Destroys the joints of a piece on clients once the host syncs it.</summary>
public sealed class JointDestroyerSyncTrigger : BaseSyncTrigger
{
    /// <summary>The joints to destroy; if empty, all of the object's.</summary>
    public Joint[] Joints = [];

    /// <summary>Whether the piece is synced from the first frame.</summary>
    public bool instantSync;

    public override void OverrideSync(bool state)
    {
        Syncing = state;
        if (!state || NetworkServer.active) return;
        foreach (var joint in Joints) joint.Live()?.Destroy();
        Joints = [];
    }

    protected override void OnAttached()
    {
        if (Joints.Length == 0) Joints = [.. GetAll<Joint>()];
    }

    protected override void OnStarted()
    {
        if (instantSync) TriggerStartSync();
    }
}
