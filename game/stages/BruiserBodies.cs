using Voriz;

namespace KZ.Stages;

/// <summary>The bodies of each bruiser, looked up once, for machinery that pushes whole bruisers in every step.</summary>
public sealed class BruiserBodies
{
    readonly Dictionary<Actor, Body[]> known = [];

    /// <summary>Position of the hips; null for a bruiser who is dead, gone or has no body yet.</summary>
    public static Vector3? PlaceOfLiving(Actor actor) =>
        actor != null && actor.actorState != Actor.ActorState.Dead && actor.bodyHandeler.Live()?.Hips is { } hips && hips.PartTransform != null
            ? hips.Position
            : null;

    /// <summary>Pushes each body that is not kinematic.</summary>
    public void Push(Actor actor, Vector3 amount, PushKind kind)
    {
        if (!known.TryGetValue(actor, out var bodies)) known[actor] = bodies = [.. actor.GetAllInChildren<Body>()];
        foreach (var body in bodies)
            if (body != null && !body.Kinematic) body.Push(amount, kind);
    }

    /// <summary>Forgets the bruisers that have been destroyed.</summary>
    public void Sweep()
    {
        foreach (var (actor, _) in known)
            if (actor == null) known.Remove(actor!);
    }
}
