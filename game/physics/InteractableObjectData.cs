using Voriz;

/// <summary>The interaction record of one object: a prop, a piece of the stage or a part of a bruiser.</summary>
public sealed class InteractableObjectData
{
    /// <summary>The object that the record belongs to.</summary>
    public GameObject gameObject = null!;

    public InteractableObject.Priority priorityModifier = InteractableObject.Priority.Medium;
    public InteractableObject.Damage damageModifier = InteractableObject.Damage.Default;
    public InteractableObject.Grab grabModifier = InteractableObject.Grab.Perminant;

    /// <summary>Bruisers may look at it and reach for it.</summary>
    public bool targetForActors = true;

    /// <summary>Critters may choose it.</summary>
    public bool targetForCritters;

    /// <summary>Holding it tires even who stands on the ground.</summary>
    public bool alwaysDrain;

    /// <summary>Whoever stands and holds it greets its owner.</summary>
    public bool triggerBudBud;

    /// <summary>Carries who runs on it.</summary>
    public bool movingPlatform;

    /// <summary>Belongs to a bruiser's body.</summary>
    public bool partOfRagdoll;

    public Transform cachedTransform { get; private set; } = null!;
    public Body? cachedRigidbody { get; private set; }
    public Collider[] cachedColliders { get; private set; } = [];

    /// <summary>The bruiser that the object is a part of, or null.</summary>
    public Actor? actor { get; private set; }

    /// <summary>The object's own record, else the one that the nearest interaction component above keeps for it, else null.</summary>
    public static InteractableObjectData? GetFromTransform(Transform transform)
    {
        if (transform.Get<InteractableObject>() is { } own) return own.interactableObjectData;
        if (transform.GetInParents<InteractableObject>(inactive: true) is not { } above) return null;
        foreach (var child in above.childInteractableObjectData)
            if (child.gameObject == transform.GameObject) return child;
        return null;
    }

    internal void Cache(GameObject owner)
    {
        gameObject = owner;
        cachedTransform = owner.Transform;
        cachedRigidbody = owner.Get<Body>();
        cachedColliders = [.. owner.GetAll<Collider>()];
        // A body that is put together of parts has its shape below it.
        if (cachedColliders.Length == 0 && cachedRigidbody != null) cachedColliders = [.. owner.GetAllInChildren<Collider>(inactive: true)];
        actor = owner.GetInParents<Actor>(inactive: true);
    }
}
