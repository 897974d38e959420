using Skein.StateSync.Syncs;

namespace Skein.StateSyncs.Syncs;

/// <summary>Drives the body of a pooled object: on clients it never falls by itself.</summary>
public sealed class PooledObjectSync : RigidbodySync
{
    /// <summary>On a client: the host has said whether the body is in play.</summary>
    public event Action? HostDecided;

    public override void SetSyncing(bool syncing, bool isServer)
    {
        if (isServer) return;
        if (syncing && !Syncing)
        {
            // It appears where it is spawned, and does not travel there from where it was last seen.
            BlitzBuffer();
            _hasRecievedState = false;
        }
        Syncing = syncing;
        if (RigidbodyTest.Live() is { } body) MakeKinematic(body);
        HostDecided?.Invoke();
    }
}
