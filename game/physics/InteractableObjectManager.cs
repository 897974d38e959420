/// <summary>The records that a search considers.</summary>
public enum InteractableObjectSearchType { All, TargetableByActors, Actors, TargetableByCritters, Grabbable, DamageDealing }

/// <summary>The interaction records of a scene.</summary>
public sealed class InteractableObjectManager : BehaviourSingleton<InteractableObjectManager>
{
    public readonly List<InteractableObjectData> _allInteractableObjects = [], _targetsForActors = [], _actors = [], targetsForCritters = [];
    readonly Dictionary<Transform, InteractableObjectData> byTransform = [];

    /// <summary>The record of an object. Null when it has none, or when the search doesn't consider it.</summary>
    public InteractableObjectData? GetInteractableObjectFromTransform(Transform t, InteractableObjectSearchType searchType)
    {
        if (!byTransform.TryGetValue(t, out var record)) return null;
        var counts = searchType switch
        {
            InteractableObjectSearchType.TargetableByActors => record.targetForActors,
            InteractableObjectSearchType.Actors => record.actor != null,
            InteractableObjectSearchType.TargetableByCritters => record.targetForCritters,
            InteractableObjectSearchType.DamageDealing => record.damageModifier != InteractableObject.Damage.Ignore,
            // This includes objects that cannot be grabbed, because only their record says so.
            InteractableObjectSearchType.All or InteractableObjectSearchType.Grabbable => true,
            _ => throw new ArgumentOutOfRangeException(nameof(searchType)),
        };
        return counts ? record : null;
    }

    internal void Add(InteractableObjectData record)
    {
        if (!byTransform.TryAdd(record.cachedTransform, record)) return;
        _allInteractableObjects.Add(record);
        if (record.targetForActors) _targetsForActors.Add(record);
        if (record.actor != null) _actors.Add(record);
        if (record.targetForCritters || record.actor != null) targetsForCritters.Add(record);
    }

    internal void Remove(InteractableObjectData record)
    {
        if (!byTransform.Remove(record.cachedTransform)) return;
        _allInteractableObjects.Remove(record);
        _targetsForActors.Remove(record);
        _actors.Remove(record);
        targetsForCritters.Remove(record);
    }

    protected override void OnEnabled()
    {
        // Registers the objects that were enabled before this manager.
        foreach (var thing in Find.All<InteractableObject>())
            if (thing.Enabled) thing.Register(this);
    }
}
