using Voriz;

namespace KZ;

/// <summary>The bodies and colliders of a bruiser, collected once.</summary>
public sealed class ActorComponentCache(Actor actor)
{
    public readonly Actor actorRef = actor;
    public readonly Body[] rbComponents = actor.bodyHandeler.GetAllRigidbodies();
    public readonly Collider?[] collComponents = actor.bodyHandeler.GetAllColliders();
}

/// <summary>Finds the bruiser of a collider, for objects that break.</summary>
public static class MasterBreakCache
{
    static readonly List<ActorComponentCache> Cached = [];

    public static void CacheActor(Actor actor)
    {
        if (!Cached.Exists(entry => entry.actorRef == actor)) Cached.Add(new ActorComponentCache(actor));
    }

    public static void UncacheActor(Actor actor) => Cached.RemoveAll(entry => ReferenceEquals(entry.actorRef, actor));

    /// <summary>The bruiser of a collider, or null.</summary>
    public static Actor? LookupBruiser(Collider collider)
    {
        foreach (var entry in Cached)
            if (Array.IndexOf(entry.collComponents, collider) >= 0) return entry.actorRef;
        return null;
    }

    internal static void ResetStatics() => Cached.Clear();
}
