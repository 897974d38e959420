using Costumes;
using Skein.StateSync;
using Skein.StateSync.Routers;
using Skein.StateSync.Syncs;
using Wire;

namespace KZ.Networking.Sync;

/// <summary>Pairs a bruiser's lazy routers with the loose pieces of each new costume.</summary>
public sealed class CostumeSyncHack : Component
{
    List<RigidbodySyncRouter> _Routers = [];

    /// <summary>Whose pieces they are; nothing reads it.</summary>
    public ActorCostume? _costume;

    public void OnCostumeSet()
    {
        foreach (var router in _Routers)
            if (router.SyncTarget != null && !router.SyncTarget.Transform.IsBelow(Transform)) router.KZSoltarSync();
        // Most costumes have no loose piece, and an idle router is nothing to warn of.
        if (!GetAllInChildren<BaseSync>(inactive: true).Exists(static sync => sync.Lazy)) return;
        Get<LazySyncModel>()!.Load();
        foreach (var router in _Routers) router.LoadLazySync();
        KZProtegerRopaEnCliente();
    }

    /// <summary>On a remote client, where the host moves the pieces, their joints are put right before they stretch far.</summary>
    public void KZProtegerRopaEnCliente()
    {
        if (NetworkServer.active || !NetworkClient.active) return;
        foreach (var router in _Routers)
        {
            if (router.SyncTarget == null) continue;
            foreach (var joint in router.SyncTarget.GetAllInChildren<ConfigurableJoint>(inactive: true))
                (joint.ProjectionDistance, joint.ProjectionAngle) = (0.08f, 15);
        }
    }

    protected override void OnCreated()
    {
        _Routers = GetAll<RigidbodySyncRouter>().FindAll(static router => router.Lazy);
        Get<ActorCostume>()!.OnCostumeSet += OnCostumeSet;
    }
}
