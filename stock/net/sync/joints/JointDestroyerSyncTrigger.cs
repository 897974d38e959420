using Skein.StateSync.Triggers;
using Wire;

namespace KZ.Networking.Sync;

/// <summary>On a client, takes the joints off a piece once the host moves it.</summary>
public sealed class JointDestroyerSyncTrigger : BaseSyncTrigger
{
    /// <summary>All of the object's, when it is left empty.</summary>
    public Joint[] Joints = [];

    /// <summary>Syncs from the first frame.</summary>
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
