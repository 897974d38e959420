namespace Voriz;

/// <summary>Lets a trigger count each bruiser once, although many of its colliders enter.</summary>
public static class BruiserColliders
{
    /// <summary>
    /// The bruiser that has a collider as the given part, or null. When a contact ends, the bruiser may have been destroyed.
    /// </summary>
    public static Actor? BruiserBy(this Collider collider, BodyEnum part)
    {
        var bruiser = collider.GetInParents<Actor>(inactive: true);
        if (ReferenceEquals(bruiser, null)) return null;
        return ReferenceEquals(bruiser.bodyHandeler.EnumToBodyPart(part).PartCollider, collider) ? bruiser : null;
    }
}
