using Skein.StateSync.Syncs;

namespace Skein.StateSyncs.Syncs;

/// <summary>Drives the body of a pooled object: on clients it never falls by itself.</summary>
public sealed class PooledObjectSync : RigidbodySync
{
    public override void SetSyncing(bool syncing, bool isServer)
    {
        if (isServer) return;
        Syncing = syncing;
        if (RigidbodyTest.Live() is { } body) MakeKinematic(body);
    }
}
