using Audio;
using KZ.Networking.Router;
using Skein.Pooling;
using Skein.StateSync.Routers;
using Skein.StateSync.Triggers;
using Skein.StateSyncs.Syncs;

namespace KZ.Content;

/// <summary>Builds pools of things that a stage throws into play again and again.</summary>
public static class Pools
{
    /// <summary>A pool of plain things that every machine sees; one that falls off the stage comes back by itself.</summary>
    public static Pool Synced(string name, int count, Func<GameObject> build) => Synced<PooledToy>(name, count, build);

    /// <summary>A pool of things that the server moves. Each thing's body is synced while it is in play.</summary>
    /// <param name="build">Makes one thing, with or without its routers and its <typeparamref name="TItem"/>.</param>
    public static Pool Synced<TItem>(string name, int count, Func<GameObject> build) where TItem : PooledSyncItem, new() =>
        Filled<SyncPool, TItem>(name, count, () => SyncedInPlay(build()));

    /// <summary>A pool of things that each machine hands out and moves by itself.</summary>
    public static Pool Local<TItem>(string name, int count, Func<GameObject> build) where TItem : PooledLocalItem, new() =>
        Filled<Pool, TItem>(name, count, build);

    /// <summary>Moves the pool to a place and lets its things appear there while the round runs.</summary>
    /// <param name="delayMin">Seconds between two things; negative for a spawner that only answers calls and triggers.</param>
    /// <param name="spread">The size of the box in which the things appear.</param>
    public static PoolSpawner Spawning(this Pool pool, Vector3 at, float delayMin, float delayMax, Vector3 spread = default)
    {
        pool.Transform.Position = at;
        return pool.GameObject.Add<PoolSpawner>(made =>
        {
            made.DelayMin = delayMin;
            made.DelayMax = delayMax;
            made.RandomSpawnOffset = spread;
        });
    }

    /// <summary>Makes things come more often by a factor, from now on.</summary>
    public static void Hurry(this PoolSpawner spawner, float times) =>
        (spawner.DelayMin, spawner.DelayMax) = (spawner.DelayMin / times, spawner.DelayMax / times);

    static Pool Filled<TPool, TItem>(string name, int count, Func<GameObject> build)
        where TPool : Pool, new() where TItem : Component, IPooledItem, new()
    {
        var pool = new GameObject(name).Add<TPool>();
        for (var i = 0; i < count; i++)
        {
            var thing = build();
            if (thing.Get<TItem>() == null) thing.Add<TItem>();
            thing.Transform.SetParent(pool.Transform, keepWorld: false);
            pool._Pool.Add(thing);
        }
        return pool;
    }

    static GameObject SyncedInPlay(GameObject thing)
    {
        var plain = thing.GetAllInChildren<RigidbodySyncRouter>(inactive: true);
        var triggers = new List<PooledObjectSyncTrigger>();
        foreach (var body in thing.GetAllInChildren<Body>(inactive: true))
        {
            var part = body.GameObject;
            part.Add<PooledObjectSync>();
            triggers.Add(part.Add<PooledObjectSyncTrigger>());
            var router = thing.Add<PooledObjectSyncRouter>(made => made.TargetChild = part);
            if (part.Get<PhysicAudioEmitter>() is { } emitter) emitter.Sync = router;
            if (plain.Find(old => (old.TargetChild.Live() ?? old.GameObject) == part).Live() is not { } replaced) continue;
            (router.CustomSyncRange, router.SyncRange) = (replaced.CustomSyncRange, replaced.SyncRange);
            (router.DeltaThreshold, router.RotationThreshold) = (replaced.DeltaThreshold, replaced.RotationThreshold);
            replaced.Destroy();
        }
        thing.Add<BlitzBufferTrigger>(pause => pause._syncTriggers = [.. triggers]);
        return thing;
    }
}
