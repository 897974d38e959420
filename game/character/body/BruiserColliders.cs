namespace Voriz;

/// <summary>Lets a trigger count a bruiser once, by one of its many colliders.</summary>
public static class BruiserColliders
{
    /// <summary>The bruiser whose given part this collider is, or null. When a contact ends it may be a destroyed one.</summary>
    public static Actor? BruiserBy(this Collider collider, BodyEnum part)
    {
        var bruiser = collider.GetInParents<Actor>(inactive: true);
        if (ReferenceEquals(bruiser, null)) return null;
        return ReferenceEquals(bruiser.bodyHandeler.EnumToBodyPart(part).PartCollider, collider) ? bruiser : null;
    }
}
