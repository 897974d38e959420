using Skein.StateSync.Syncs;

namespace Skein.StateSyncs.Syncs;

/// <summary>Plays back the pose of a pooled object's body, which on clients is always kinematic.</summary>
public sealed class PooledObjectSync : RigidbodySync
{
    /// <summary>Raised on a client when the host has said whether the body is in play.</summary>
    public event Action? HostDecided;

    public override void SetSyncing(bool syncing, bool isServer)
    {
        if (isServer) return;
        if (syncing && !Syncing)
        {
            // The body appears at its spawn point. Interpolation would move it there from where it was last seen.
            BlitzBuffer();
            _hasRecievedState = false;
        }
        Syncing = syncing;
        if (RigidbodyTest.Live() is { } body) MakeKinematic(body);
        HostDecided?.Invoke();
    }
}
