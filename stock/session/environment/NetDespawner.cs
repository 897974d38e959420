using Skein.StateSync.Routers;
using Wire;

namespace KZ.Networking.Environment;

/// <summary>Varies a stage: when it starts, the server removes some of its children by chance, or its own object.</summary>
public sealed class NetDespawner : Component
{
    public List<DespawningChild> ChildrenToDespawn = [];

    /// <summary>Rolls once for the whole object instead of once for each child.</summary>
    public bool DespawnAll;
    public float DespawnAllChance;

    bool _Initialised;

    /// <summary>For recipes: lists a child, and gives the own object a router that syncs it.</summary>
    public void AddDespawningChild(Component childRouter, float chance)
    {
        var child = childRouter.GameObject;
        BaseSyncRouter router = child.Get<Body>() != null
            ? GameObject.Add<RigidbodySyncRouter>(made => made.TargetChild = child)
            : GameObject.Add<TransformSyncRouter>(made => made.TargetChild = child);
        ChildrenToDespawn.Add(new DespawningChild(child, chance) { ChildRouter = router });
    }

    /// <summary>For recipes: forgets the children and destroys their routers.</summary>
    public void ClearAllChildren()
    {
        foreach (var child in ChildrenToDespawn) child.ChildRouter.Live()?.Destroy();
        ChildrenToDespawn = [];
    }

    protected override void OnStarted()
    {
        if (!NetworkServer.active || _Initialised) return;
        _Initialised = true;
        if (!DespawnAll) ChildrenToDespawn.ForEach(static child => child.Draw());
        else if (Dice.Shared.Unit() < DespawnAllChance) NetworkServer.Destroy(GameObject);
    }
}
