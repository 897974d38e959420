namespace Voriz;

/// <summary>Helps searches and triggers with the many colliders of a bruiser.</summary>
public static class BruiserColliders
{
    /// <summary>The size of a buffer for a wide search. Eight bruisers have 136 colliders, and none of them may be overlooked.</summary>
    public const int MostInReach = 256;

    /// <summary>
    /// The bruiser that has a collider as the given part, or null: so a trigger counts each bruiser once. When a contact ends, the bruiser
    /// may have been destroyed.
    /// </summary>
    public static Actor? BruiserBy(this Collider collider, BodyEnum part)
    {
        var bruiser = collider.GetInParents<Actor>(inactive: true);
        if (ReferenceEquals(bruiser, null)) return null;
        return ReferenceEquals(bruiser.bodyHandeler.EnumToBodyPart(part).PartCollider, collider) ? bruiser : null;
    }
}
