using Voriz;

namespace KZ.Content;

/// <summary>
/// Keeps a thing that appears inside a bruiser from colliding with that bruiser until they have parted. Both would be flung away.
/// </summary>
sealed class SpawnOverlap : Component
{
    const float Near = 0.9f;

    List<Actor> inTheWay = [];

    protected override void OnCreated()
    {
        inTheWay = Actor.CachedActors.FindAll(IsNear);
        foreach (var actor in inTheWay) Ignore(actor, true);
    }

    protected override void OnStep()
    {
        for (var i = inTheWay.Count - 1; i >= 0; i--)
        {
            if (inTheWay[i] != null && IsNear(inTheWay[i])) continue;
            if (inTheWay[i] != null) Ignore(inTheWay[i], false);
            inTheWay.RemoveAt(i);
        }
        Enabled = inTheWay.Count > 0;
    }

    bool IsNear(Actor actor) => ((actor.bodyHandeler.Hips.Position - Transform.Position) with { Y = 0 }).Length() < Near;

    void Ignore(Actor actor, bool ignore)
    {
        foreach (var own in GetAll<Collider>())
            foreach (var part in actor.GetAllInChildren<Collider>()) Physics.Ignore(own, part, ignore);
    }
}
