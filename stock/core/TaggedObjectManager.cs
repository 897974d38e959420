/*
 * Keeps one static table from game objects to their tags, filled and emptied by the set and remove
 * calls. Both public searches go through one private method, which passes over objects whose
 * target tag is None; grab and damage tags play no part there.
 */
using KZ.Core;

/// <summary>Objects tagged with what they do to others and how they can be held.</summary>
public static class TaggedObjectManager
{
    public enum DamageType { None, Default, Harmful, Deadly }

    public enum GrabType { None, Gripable, Climbable }

    public enum TargetType
    {
        None, PropLowPriority, PropMediumPriority, PropHighPriority, BodyLowPriority, BodyMediumPriority, BodyHighPriority,
    }

    /// <summary>
    /// None comes first in each enum, so a default value of this record carries no tag at all.
    /// </summary>
    readonly record struct Tags(GrabType Grab, TargetType Target, DamageType Damage);

    static readonly TagRegistry<Tags> taggedObjects = new();

    /// <summary>
    /// The record takes its parts in another order than this method does.
    /// </summary>
    public static void SetTaggedObject(GameObject go, DamageType damgeType, GrabType grabType, TargetType targetType) =>
        taggedObjects.Set(go, new Tags(grabType, targetType, damgeType));

    public static void RemoveTaggedObject(GameObject go) => taggedObjects.Remove(go);

    public static GameObject? GetClosestTarget(Vector3 position, out TargetType outType) => Closest(position, out outType);

    public static GameObject? GetClosestTargetInFov(Transform onlooker, float maxFov, out TargetType outType) =>
        Closest(onlooker.Position, out outType, onlooker, maxFov);

    static GameObject? Closest(Vector3 position, out TargetType type, Transform? onlooker = null, float maxFov = 0)
    {
        var closest = taggedObjects.Closest(position, static tags => tags.Target != TargetType.None, out var found, onlooker, maxFov);
        type = found.Target;
        return closest;
    }

    internal static void ResetStatics() => taggedObjects.Clear();
}
