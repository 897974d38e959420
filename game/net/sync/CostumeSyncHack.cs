using Costumes;
using Skein.StateSync;
using Skein.StateSync.Routers;
using Skein.StateSync.Syncs;
using Wire;

namespace KZ.Networking.Sync;

/// <summary>Gives the loose pieces of a new costume, such as hats, to the bruiser's lazy routers, so that they are synced.</summary>
public sealed class CostumeSyncHack : Component
{
    List<RigidbodySyncRouter> _Routers = [];

    /// <summary>The costume that the pieces belong to. Nothing reads this.</summary>
    public ActorCostume? _costume;

    public void OnCostumeSet()
    {
        foreach (var router in _Routers)
            if (router.SyncTarget != null && !router.SyncTarget.Transform.IsBelow(Transform)) router.KZSoltarSync();
        // Most costumes have no loose piece. Loading would warn of the idle routers then.
        if (!GetAllInChildren<BaseSync>(inactive: true).Exists(static sync => sync.Lazy)) return;
        Get<LazySyncModel>()!.Load();
        foreach (var router in _Routers) router.LoadLazySync();
        KZProtegerRopaEnCliente();
    }

    /// <summary>On a remote client: lets the joints of the pieces correct themselves early, as the host's poses stretch them.</summary>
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
